using Harbinet.Analytics;

namespace Harbinet.Account;

/// <summary>Knows the event collector's address.</summary>
public abstract class AbstractEndpointGetter
{
    public abstract string GetEndpointUrl();
}

/// <summary>Where the migration's events go.</summary>
public sealed class AnalyticsOptions
{
    public string endpointUrl = "";

    /// <summary>Takes the fixed address's place.</summary>
    public AbstractEndpointGetter? endpointUrlGetter = new ZivazoAnalyticsEndpointProvider();

    public bool logEventsToConsole;
}

// The moves have a collector's client of their own: they happen before the game knows who its player is.
public sealed partial class SorvelMigrationService
{
    public AnalyticsOptions analyticsOptions = new();

    readonly HashSet<Type> globalContexts = [];
    HarbinetAnalytics? client;

    HarbinetAnalytics analytics => client ??= new(
        analyticsOptions.endpointUrlGetter?.GetEndpointUrl() ?? analyticsOptions.endpointUrl,
        static () => (DateTime.UtcNow, false),
        new()
        {
            logEventsToConsole = analyticsOptions.logEventsToConsole,
            // The game's own queue, so that what this client can't send any more goes off with the rest.
            persistence = new TavrinAnalyticsPersistence(ChosenServer.PreferenceKey(AnalyticsPreferencesPersistence.DefaultRoot)),
        });

    public override void TearDown()
    {
        client?.Dispose();
        client = null;
        base.TearDown();
    }

    public void RegisterAnalyticsContext<T>(Func<T?> getContext) where T : AnalyticsContext
    {
        analytics.RegisterContext(getContext);
        globalContexts.Add(typeof(T));
        analytics.SetGlobalContexts([.. globalContexts]);
    }

    public void UnregisterAnalyticsContext<T>() where T : AnalyticsContext
    {
        analytics.UnregisterContext<T>();
        globalContexts.Remove(typeof(T));
        analytics.SetGlobalContexts([.. globalContexts]);
    }

    public void SendEvent<T>(T analyticsEvent) where T : AnalyticsEvent => analytics.SendEvent(analyticsEvent);

    public void SendEvent<T>(CurrentMigration run, T analyticsEvent) where T : AnalyticsEvent =>
        analytics.SendEvent(analyticsEvent, run.ToCtx());
}
