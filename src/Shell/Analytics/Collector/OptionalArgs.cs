namespace Harbinet.Analytics;

/// <summary>The settings of the collector's client.</summary>
public sealed class OptionalArgs
{
    public string? timestampFormat = "O";
    public bool logEventsToConsole;
    public double waitSecondsBeforeSendBatch;
    public int maxBatchLength = 10;
    public string? contentType;

    /// <summary>In milliseconds, like the two that follow. The first wait is a second at least.</summary>
    public int minRetryDelay = 500;
    public int maxRetryDelay = 300_000;
    public int requestTimeout = 60_000;

    public IAnalyticsPersistence? persistence;
}

public interface ISafeTimeProvider
{
    /// <summary>Universal time, and whether it comes from the trusted clock.</summary>
    (DateTime UtcNow, bool Safe) GetUtcNow();
}

public interface IConfigureAnalytics
{
    /// <summary>The contexts that go with every event, in this order.</summary>
    void SetGlobalContexts(params Type[] contextTypes);

    /// <summary>The further contexts of events that are sent as <typeparamref name="TEvent"/>.</summary>
    void SetContextsFor<TEvent>(params Type[] contextTypes) where TEvent : AnalyticsEvent;

    void RegisterContext<T>(Func<T?> getContext) where T : AnalyticsContext;

    bool UnregisterContext<T>() where T : AnalyticsContext;
}
