namespace Harbinet.Analytics;

/// <summary>Takes every event of the game.</summary>
public interface IAnalytics
{
    void SendEvent<T>(T analyticsEvent, params AnalyticsContext?[]? contexts) where T : AnalyticsEvent;

    /// <summary>The current value of a context whose source is registered.</summary>
    T? GetContext<T>() where T : AnalyticsContext => null;
}

/// <summary>For features that add a context of their own to every event for a while.</summary>
public interface ICrossAnalytics
{
    /// <summary>The client of the event collector.</summary>
    IAnalytics? DefaultClient { get; }

    void RegisterContext<T>(Func<T?> getContext) where T : AnalyticsContext;

    bool UnregisterContext<T>() where T : AnalyticsContext;

    void SendEvent<T>(IAnalytics? client, T analyticsEvent, params AnalyticsContext?[]? contexts) where T : AnalyticsEvent;
}
