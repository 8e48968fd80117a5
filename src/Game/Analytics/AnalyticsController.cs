using Harbinet.Account;
using Harbinet.Ads;
using Harbinet.Analytics.Events;
using Harbinet.Economy;
using R3;

namespace Harbinet.Analytics;

/// <summary>Takes every event of the game, and knows which contexts go with it. Until the player is known it holds them back.</summary>
public sealed class AnalyticsController : ICrossAnalytics, IAnalytics, IDisposable
{
    const string AdvertisingIdKey = "advctx_id", TrackingKey = "advctx_track";

    readonly List<(AnalyticsEvent Event, AnalyticsContext?[]? Contexts)> _initializationCache = [];
    readonly CompositeDisposable _subscriptions = [];
    HarbinetAnalytics? _harbinetAnalytics;
    AudienceCtx? _audienceCtx;

    public AnalyticsController()
    {
        if (Services.GetIfRegistered<SorvelMigrationService>() is not { } migration)
            return;
        migration.RegisterAnalyticsContext(App);
        migration.RegisterAnalyticsContext(Device);
    }

    public IAnalytics? DefaultClient => _harbinetAnalytics;

    public void Initialize(RuzuraDeze user, IReadOnlyDictionary<string, string>? abTests, string[]? audiences)
    {
        if (CollectorClient() is not { } client)
            return;
        var attribution = Services.Get<IAttributionService>();
        _audienceCtx = AudienceCtx.GetWith(audiences ?? []);
        FollowAudiences();

        client.RegisterContext(App);
        client.RegisterContext(user.GetUserCtx);
        client.RegisterContext(Device);
        client.RegisterContext(() => TestingCtx.GetWith([.. abTests?.Select(test => new TestingCtx_Tests(test.Key, test.Value)) ?? []]));
        // A desktop has no advertising id to ask for, so the stored one is all there is.
        client.RegisterContext(() => AdvCtx.GetWith(
            Preferences.GetString(AdvertisingIdKey, AttributionManager.NOT_FOUND_VALUE), attribution.LatestAcquisitionCampaign,
            attribution.LatestAcquisitionChannel, Preferences.GetInt(TrackingKey) != 0));
        client.RegisterContext(() => _audienceCtx);
        client.SetGlobalContexts(typeof(AppCtx), typeof(DeviceCtx), typeof(UserCtx), typeof(TestingCtx), typeof(AdvCtx),
            typeof(AudienceCtx), typeof(PlinkoCtx));
        AddMatchContexts(client);
        _harbinetAnalytics = client;
    }

    public void SendEvent<T>(T analyticsEvent, params AnalyticsContext?[]? contexts) where T : AnalyticsEvent
    {
        if (_harbinetAnalytics is null)
        {
            // A context can still be filled after the call, so copies are held back.
            _initializationCache.Add(
                (analyticsEvent, contexts?.Select(static context => context is null ? null : context with { }).ToArray()));
            return;
        }

        foreach (var (held, itsContexts) in _initializationCache)
            _harbinetAnalytics.SendEvent(held, itsContexts);
        _initializationCache.Clear();
        _harbinetAnalytics.SendEvent(analyticsEvent, contexts);
    }

    public void SendEvent<T>(IAnalytics? client, T analyticsEvent, params AnalyticsContext?[]? contexts) where T : AnalyticsEvent =>
        SendEvent(analyticsEvent, contexts);

    public void RegisterContext<T>(Func<T?> getContext) where T : AnalyticsContext => _harbinetAnalytics?.RegisterContext(getContext);

    public bool UnregisterContext<T>() where T : AnalyticsContext => _harbinetAnalytics?.UnregisterContext<T>() ?? false;

    public T? GetContext<T>() where T : AnalyticsContext => _harbinetAnalytics?.GetContext<T>();

    public void Dispose() => _subscriptions.Dispose();

    static AppCtx App() => AppCtx.GetWith(Application.Identifier, Application.Version);

    static DeviceCtx Device() =>
        DeviceCtx.GetWith(Application.DeviceId, Application.Language.ToString(), Application.DeviceModel, DeviceCtx_OsName.Android,
            PlatformHelper.GetOSVersion());

    static NetworkCtx Network() => NetworkCtx.GetWith((NetworkCtx_ConnType)Application.NetworkReachability);

    static HarbinetAnalytics? CollectorClient()
    {
        var address = new ZivazoAnalyticsEndpointProvider().GetEndpointUrl();
        Log.Info("[Analytics] Analytics URL " + address);
        try
        {
            return Services.Get<HarbinetAnalytics>();
        }
        catch (UriFormatException error)
        {
            ExceptionHandler.HandleException(new UriFormatException($"Url is: {address}. {error.Message}"));
            return null;
        }
    }

    static void AddMatchContexts(HarbinetAnalytics client)
    {
        Action<Type[]>[] gameplayEvents =
        [
            client.SetContextsFor<GameplayContinuematch>, client.SetContextsFor<GameplayEndmatch>,
            client.SetContextsFor<GameplayLeavematch>, client.SetContextsFor<GameplayRematch>, client.SetContextsFor<GameplayStartmatch>,
            client.SetContextsFor<GameplayEndgame>, client.SetContextsFor<GameplayContractchoice>,
            client.SetContextsFor<GameplayContractoutcome>, client.SetContextsFor<GameplayAddbot>, client.SetContextsFor<GameplayRemovebot>,
            client.SetContextsFor<GameplayUnlocktable>, client.SetContextsFor<GameplayShowbotpopup>,
            client.SetContextsFor<GameplayKickedout>, client.SetContextsFor<GameplayAutoplayunavailable>,
            client.SetContextsFor<GameplayStartautoplay>, client.SetContextsFor<GameplayStopautoplay>,
            client.SetContextsFor<GameplayRecovermatch>,
        ];
        foreach (var setContexts in gameplayEvents)
            setContexts([typeof(GameCtx), typeof(NetworkCtx)]);
        client.RegisterContext(static () => ServiceLocator.GameContext.Get());
        client.RegisterContext(Network);
    }

    // Nothing happens until both lists have changed once.
    void FollowAudiences()
    {
        var userdata = Services.Get<ISorvelUserdata>();
        userdata.ObserveUserdataValueUpdated<string>("audiencesIds", false)
            .CombineLatest(userdata.ObserveUserdataValueUpdated<string>("fakeAudiencesIds", false), static (real, fake) => $"{real},{fake}")
            .Subscribe(ids => _audienceCtx = AudienceCtx.GetWith([.. ids.Split(',', StringSplitOptions.RemoveEmptyEntries).Distinct()]))
            .AddTo(_subscriptions);
    }
}
