namespace Harbinet.App;

/// <summary>What a day's star mission asks, and what it brings.</summary>
public sealed class MissionStarConfig
{
    public string _id = "";
    public string info = "";
    public float weight;
    public int points;
    public string vgPrize = "";
    public string text = "";
    public string type = "";
    public int target;
    public string category = "";
    public int suit;
    public string ticket = "";
    public string floor = "";
    public int index;

    public string Id => _id;
    public string Info => info;
    public float Weight => weight;
    public int Points => points;
    public string VGPrize => vgPrize;
    public string LocKey => text;
    public string Type => type;
    public int Target => target;
    public string Category => category;
    public int Suit => suit;
    public string Ticket => ticket;
    public string Floor => floor;
    public int Index => index;
}
