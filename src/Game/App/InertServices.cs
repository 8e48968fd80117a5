/*
 * An IAnalytics whose SendEvent has an empty body, so callers can send without a check.
 */
using Harbinet.Analytics;

namespace Zivazo;

/// <summary>Drops every event.</summary>
sealed class SilentAnalytics : IAnalytics
{
    public void SendEvent<T>(T analyticsEvent, params AnalyticsContext?[]? contexts) where T : AnalyticsEvent { }
}
