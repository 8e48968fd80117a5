namespace Zivazo;

/// <summary>Who sits in a seat, as the table shows it.</summary>
public sealed class PlayerInfo(
    string id,
    string name,
    int level,
    int division,
    SocialNetworkId? socialId,
    string? goldPassPurchased,
    string? ultraPassPurchased,
    string? avatarId,
    int grade)
{
    const string LongAgo = "1990-01-01";

    public string id { get; } = id;
    public string name { get; } = name;
    public int level { get; } = level;
    public int division { get; } = division;
    public SocialNetworkId? socialId { get; } = socialId;

    /// <summary>The player's own picture; without one it is fetched by the ids.</summary>
    public Texture? Pic { get; init; }

    /// <summary>Nobody sits there but the computer.</summary>
    public bool IsComputer { get; init; }

    public string? AvatarId { get; } = avatarId;

    /// <summary>When the monthly pass ends, as a date.</summary>
    public string? GoldPassPurchased { get; } = goldPassPurchased;

    /// <summary>When the extra monthly pass ends, as a date.</summary>
    public string? UltraPassPurchased { get; } = ultraPassPurchased;

    public int Grade { get; } = grade;

    /// <summary>A computer player: no social network, no avatar, and passes that ended long ago.</summary>
    public static PlayerInfo Fake(string id, string name, int level, int division, Texture? pic, int grade) =>
        new(id, name, level, division, null, LongAgo, LongAgo, null, grade) { Pic = pic, IsComputer = true };

    public static implicit operator PlayerInfo(RuzuraDeze user) => new(
        user.UserId, user.Username, user.Level, user.Division, SocialNetworkId.From(user.SocialNetwork, user.SocialNetworkId),
        user.MonthlyPassEndDate, user.ExtraMonthlyPassEndDate, user.AvatarId, user.Grade);

    public override string ToString() => $"[PlayerInfo: {id} {name}, level {level}, division {division}, grade {Grade}]";
}

/// <summary>Where a player is known outside the game.</summary>
public sealed record SocialNetworkId(SocialNetwork Network, string Id)
{
    public static SocialNetworkId? From(SocialNetwork? network, string? id) =>
        network is null || string.IsNullOrEmpty(id) ? null : new(network.Value, id);
}
