namespace Zivazo;

public enum BanType
{
    PlayWithFriend = 1,
}

/// <summary>What the player may not do at present, and until when.</summary>
public sealed class BanSystemDataModel
{
    public Dictionary<BanType, DateTime> EndDates { get; } = [];
}

public static class BanSystemDataExtension
{
    public static bool IsBanned(this BanSystemDataModel bans, BanType type) =>
        bans.EndDates.TryGetValue(type, out var end) && end > ServiceLocator.NowProvider.UtcNow;
}
