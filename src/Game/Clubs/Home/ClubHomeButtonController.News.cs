namespace Harbinet.Club;

// What waits in the club.
public sealed partial class ClubHomeButtonController
{
    /// <summary>The chest and the daily message.</summary>
    public long NotificationCount => 0;

    /// <summary>The entries in the list of news.</summary>
    static Task<long> CountNews() => Task.FromResult(0L);
}
