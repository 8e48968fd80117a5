using System.Globalization;
using Harbinet.Account;
using Harbinet.ApiClient;
using Harbinet.Foundation;

namespace Harbinet.Analytics;

/// <summary>
/// The event collector's client: it writes each event with its contexts as a line, and hands that to its <see cref="BatchSender"/>.
/// </summary>
public sealed class HarbinetAnalytics : IAnalytics, IConfigureAnalytics, IDisposable
{
    readonly Dictionary<Type, Type[]> EventContexts = [];
    readonly Dictionary<Type, Func<AnalyticsContext?>> ContextFactories = [];
    readonly Func<(DateTime UtcNow, bool Safe)> timeProvider;
    readonly OptionalArgs args;
    readonly BatchSender sender;
    Type[] GlobalContexts = [];

    public HarbinetAnalytics(string endpointUrl, ISafeTimeProvider? getNow, OptionalArgs? args = null)
        : this(endpointUrl, getNow is null ? null : getNow.GetUtcNow, args) { }

    public HarbinetAnalytics(string endpointUrl, Func<(DateTime UtcNow, bool Safe)>? getNow, OptionalArgs? args = null)
    {
        if (string.IsNullOrEmpty(endpointUrl))
            throw new ArgumentException(nameof(endpointUrl));
        this.args = args ?? new();
        sender = new(WebAddress.Parse(endpointUrl), this.args);
        UsageStatistics.Forbidden += sender.Forget;
        timeProvider = getNow ?? throw new ArgumentNullException(nameof(getNow));
        if (this.args.logEventsToConsole)
            Log.Info($"[Analytics] Initialized with Session Id = {SessionId}");
    }

    public string SessionId { get; } = Guid.NewGuid().ToString();

    /// <summary>Never throws: an event that can't be written is logged and dropped.</summary>
    public void SendEvent<T>(T analyticsEvent, params AnalyticsContext?[]? contexts) where T : AnalyticsEvent
    {
        if (UsageStatistics.IsAllowed == false)
            return;
        try
        {
            var attached = GlobalContexts.Union(EventContexts.GetValueOrDefault(typeof(T), [])).Select(Current).Concat(contexts ?? []);
            string[] texts = [.. attached.OfType<AnalyticsContext>().Select(static context => context.ToJson())];
            var (now, isSafe) = timeProvider();
            var stamp = now.ToString(string.IsNullOrEmpty(args.timestampFormat) ? "O" : args.timestampFormat, CultureInfo.InvariantCulture);
            var full = new FullEvent(analyticsEvent.ToJson(), texts, Guid.NewGuid().ToString(), SessionId, stamp, isSafe);
            if (args.logEventsToConsole)
                Describe(full);
            sender.Enqueue(full.eid, RecordJson.Write(full));
        }
        catch (Exception error)
        {
            Log.Exception(error, "[Analytics] An event is dropped");
        }
    }

    public T? GetContext<T>() where T : AnalyticsContext => (T?)Current(typeof(T));

    public void SetGlobalContexts(params Type[] contextTypes) => GlobalContexts = contextTypes;

    public void SetContextsFor<TEvent>(params Type[] contextTypes) where TEvent : AnalyticsEvent =>
        EventContexts[typeof(TEvent)] = contextTypes;

    public void RegisterContext<T>(Func<T?> getContext) where T : AnalyticsContext =>
        ContextFactories[typeof(T)] = getContext ?? throw new ArgumentNullException(nameof(getContext));

    public bool UnregisterContext<T>() where T : AnalyticsContext => ContextFactories.Remove(typeof(T));

    /// <summary>Posts no more; what is stored waits for the next client.</summary>
    public void Dispose()
    {
        UsageStatistics.Forbidden -= sender.Forget;
        sender.Stop();
    }

    static void Describe(FullEvent full)
    {
        Log.Info($"[Analytics] Event: id = {full.eid}, data = {full.data}");
        foreach (var context in full.contexts)
            Log.Info($"[Analytics] - Context: {context}");
        Log.Info($"[Analytics] Timestamp: {full.tstamp}, Safe: {full.tstamp_is_safe}");
    }

    AnalyticsContext? Current(Type type) => ContextFactories.GetValueOrDefault(type)?.Invoke();
}
