using Harbinet.Analytics;

namespace Harbinet.Tests.Match;

/// <summary>Keeps the analytics events instead of sending them.</summary>
sealed class SentEvents : List<AnalyticsEvent>, IAnalytics
{
    public void SendEvent<T>(T analyticsEvent, params AnalyticsContext?[]? contexts) where T : AnalyticsEvent => Add(analyticsEvent);
}
