using Harbinet.Analytics;

namespace Zivazo;

/// <summary>Drops every event.</summary>
sealed class SilentAnalytics : IAnalytics
{
    public void SendEvent<T>(T analyticsEvent, params AnalyticsContext[] contexts) where T : AnalyticsEvent { }
}

/// <summary>Goes nowhere.</summary>
sealed class NoNavigation : INavigationSystem
{
    public void EnqueueNavigation(string scene, object? context) { }

    public void NavigateBackImmediate() { }
}

/// <summary>Nobody has a rank.</summary>
sealed class NoRankings : IRankingsConfig
{
    public IRankConfig? GetRank(int rankId) => null;

    public IRankingGraphic? GetRankingGraphics(int rank) => null;
}
