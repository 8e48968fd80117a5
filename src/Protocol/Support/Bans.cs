using Harbinet.Foundation;
using Harbinet.Home;

namespace Harbinet.Support;

/// <summary>What a player can be kept from. Travels as its name.</summary>
public enum BanType
{
    Chat = 0,

    /// <summary>Matches against other people.</summary>
    PlayWithFriend = 1,

    /// <summary>Writing to the help desk.</summary>
    HelpDeskMuted = 2,
}

/// <summary>The bans and warnings of a player.</summary>
public sealed class BanSystemData
{
    [Stored("warnings")] public NewsData[] Warnings { get; set; } = [];
    [Stored("bans")] public Ban[] Bans { get; set; } = [];
}

public sealed class Ban
{
    /// <summary>One that ends later than this from now is for ever.</summary>
    public static readonly TimeSpan LongestTemporary = TimeSpan.FromDays(99 * 365);

    public string banType = "";

    /// <summary>Universal time, in ISO 8601.</summary>
    public string endDate = "";

    public NewsData news = new();

    /// <summary>Nothing when this version knows no such ban.</summary>
    public BanType? BanType => Enum.GetValues<BanType>().Cast<BanType?>()
        .FirstOrDefault(type => string.Equals(type.ToString(), banType, StringComparison.OrdinalIgnoreCase));
}

/// <summary>Tells the player of a ban or a warning among the home's news. The texts are keys of the game's own.</summary>
public sealed class NewsData
{
    [Stored("imageId")] public string ImageId { get; set; } = "";
    [Stored("titleKey")] public string TitleKey { get; set; } = "";

    /// <summary>A ban's text is given the hours that are left.</summary>
    [Stored("descriptionKey")] public string DescriptionKey { get; set; } = "";

    [Stored("id")] public string Id { get; set; } = "";
    [Stored("schedule")] public NewsSchedule Schedule { get; set; } = new();
}

public sealed class BanDataRequest
{
    /// <summary>The caller's own data without it.</summary>
    public string? forUser;
}
