namespace Harbinet.Players;

/// <summary>An older form of <see cref="Trophy"/>.</summary>
public sealed class PlayerTrophy
{
    public string id = "";
    public int times, stars;
    public string date = "";

    public string Id => id;
    public int Times => times;
    public int Stars => stars;
    public string Date => date;
}

/// <summary>A medal as it lies in the inventory.</summary>
public sealed class PlayerMedalItem
{
    public string id = "", type = "";
    public long expiration;
    public MedalItemProperty properties = new();

    public string ID => id;
    public string Type => type;
    public long Expiration => expiration;
    public MedalItemProperty Properties => properties;
}
