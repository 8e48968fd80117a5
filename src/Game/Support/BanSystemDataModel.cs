using Harbinet.Home;
using Harbinet.Analytics.Events;
using Harbinet.Players;

namespace Zivazo;

public enum BanType
{
    PlayWithFriend = 1,
}

/// <summary>What the player may not do at present, and until when.</summary>
public sealed class BanSystemDataModel
{
    public Dictionary<BanType, DateTime> EndDates { get; } = [];

    /// <summary>The player's bans and warnings as news.</summary>
    public IEnumerable<News> GetNews() => [];

    public async Task<ReportResponse> ReportUser(string reportedId, ReportType type)
    {
        var answer = await ServerEventHandler.CallEventAsync<ReportRequest, ReportResponse>(new() { reportedId = reportedId, reason = type.ToString() });
        if (answer.result)
            ServiceLocator.Analytics.SendEvent(SocialReport.GetWith(reportedId, type.ToString()));
        return answer;
    }
}

public static class BanSystemDataExtension
{
    public static bool IsBanned(this BanSystemDataModel bans, BanType type) =>
        bans.EndDates.TryGetValue(type, out var end) && end > ServiceLocator.NowProvider.UtcNow;
}
