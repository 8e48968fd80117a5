/*
 * Gives the game its entry points for rewarded videos and interstitials, and raises events for
 * what becomes of them. Requests go through IAdMediationService, while outcomes come straight from
 * the platform: Hear moves each notification to the UI thread, and React updates the state and
 * raises the events. The placement for a video is chosen beforehand with
 * SetRewardedVideoPlacementName and stays in force until it is changed. OnEnable must have run
 * before SetAdMediationSegmentation, because it sets the platform field.
 */
using Harbinet.Analytics;
using Harbinet.Analytics.Events;

namespace Harbinet.Ads;

/// <summary>
/// What the game asks for a rewarded video or an interstitial. The outcome of a video comes by its events, never by a task.
/// </summary>
public sealed class ZivazoAdController : Component
{
    /// <summary>In megabytes. A device with less gets no advertisement.</summary>
    public const int MinMemoryForAds = 1536;

    /// <summary>
    /// Equals the name that AdMediationService.ShowAd builds for a rewarded video without a
    /// placement.
    /// </summary>
    const string DefaultPlacement = "DefaultRewardedVideo";

    /// <summary>
    /// Serves both as placement names and as item types in revenue reports. The Interstitial entry
    /// must stay, because it is read by indexer and a missing key would throw. Other types without
    /// an entry fall back to a default.
    /// </summary>
    static readonly Dictionary<VideoType, string> VideoTypeMap = new()
    {
        [VideoType.Chest] = "ReduceChestTime",
        [VideoType.ReloadTickets] = "ChangeTickets",
        [VideoType.FoodPalaceReduceTime] = "FPReducePreparation",
        [VideoType.FoodPalaceChangeRecipe] = "FPChangeRecipe",
        [VideoType.Bankrupt] = "BankruptHelper",
        [VideoType.DoubleMatchCoins] = "DoubleMatchCoins",
        [VideoType.Interstitial] = nameof(AdMediationAdUnit.Interstitial),
        [VideoType.CouponFactoryReduceTime] = "CouponFactory",
        [VideoType.AdventureChangeMission] = "Adventure",
        [VideoType.TelevisionWatch] = TelevisionPurchasables.Placement,
        [VideoType.MonthlyPassUnblockFreeChest] = "MPunlockreward",
        [VideoType.FPExtraCoins] = "FPExtraCoins",
        [VideoType.PlinkoChangeReward] = "plinko_changereward",
    };

    IAdMediationPlatform platform = null!;
    /// <summary>
    /// Starts out completed, so that ShowVideo can await it even when no load was ever asked for.
    /// </summary>
    Task _loadAd = Task.CompletedTask;
    /// <summary>
    /// Tells SendAnalytics which item type to credit, and lets SetRewardedVideoPlacementName skip a
    /// repeated type.
    /// </summary>
    VideoType _lastRequestedAd = VideoType.MissingItemType;
    string _placementName = DefaultPlacement;
    bool _interstitialPlaying;

    public event Action<AdMediationError?>? OnAdFailedToLoad;
    public event Action<AdMediationError?, AdMediationAdInfo?>? OnAdFailedToShow;
    public event Action? OnAdOpening;
    public event Action? OnAdClosed;
    public event Action<AdMediationPlacement?, AdMediationAdInfo?>? OnUserEarnedReward;

    public static bool HasEnoughMemory => Application.SystemMemoryMegabytes >= MinMemoryForAds;

    /// <summary>
    /// Becomes true when a load succeeds. It is cleared when a new load starts and when an
    /// interstitial closes or reports its impression.
    /// </summary>
    public bool IsInterstitialsReady { get; set; }

    /// <summary>When the last interstitial was asked for.</summary>
    public DateTime LastShown { get; private set; }

    /// <summary>
    /// Needs both the platform's Opened notification and an interstitial as the last request, so
    /// choosing a video placement meanwhile turns it false.
    /// </summary>
    public bool InterstitialPlaying => _lastRequestedAd == VideoType.Interstitial && _interstitialPlaying;

    static IAdMediationService Service => Services.Get<IAdMediationService>();

    static Serialization_VideoRewardsConfig Config => ServiceLocator.MainConfig.videoRewards;

    public static string GetRewardedVideoPlacementNameFromType(VideoType type) => VideoTypeMap.GetValueOrDefault(type, DefaultPlacement);

    public void SetRewardedVideoPlacementName(VideoType type)
    {
        // Chest sets "ReduceChestTime", and a second Chest in a row changes and logs nothing.
        if (type != _lastRequestedAd)
            SetPlacement(type, GetRewardedVideoPlacementNameFromType(type));
    }

    /// <summary>
    /// Recorded as Custom, so a later call with a listed type differs from the last one and takes
    /// effect. Null or empty gives the default placement.
    /// </summary>
    public void SetRewardedVideoPlacementName(string? placementName) =>
        SetPlacement(VideoType.Custom, string.IsNullOrEmpty(placementName) ? DefaultPlacement : placementName);

    public Task LoadRewardedVideo()
    {
        if (Config.rvLoadingCheck && _loadAd.IsCompletedSuccessfully)
            return _loadAd;
        Log.Info("[ADV] [REWARDED VIDEO] Loading Rewarded Video");
        return _loadAd = Service.LoadAd(AdMediationAdUnit.RewardedVideo);
    }

    /// <param name="refused">Hears when another advertisement is still showing. That is no event, since it must not end the other.</param>
    public async Task ShowVideo(Action<AdMediationError>? refused = null)
    {
        // Copied before the first await, because the field may be changed for another video while
        // this one is still loading.
        var placement = _placementName;
        Log.Info("[ADV] [REWARDED VIDEO] Show Rewarded Video");
        ServiceLocator.Analytics.SendEvent(AdvRequest.GetWith(AdvRequest_AdvFormat.rewarded, placement));
        ServiceLocator.AnalyticsWrapper.RewardedAdvWatch();
        // Only waits for a load under way. Its result is ignored, since ShowAd loads again if
        // nothing is ready.
        await _loadAd;
        await Show(AdMediationAdUnit.RewardedVideo, placement, refused);
        // Prepares the next video once this one has ended, failed or been refused. Forget keeps
        // the caller from waiting for it.
        if (Config.rvAutoLoad)
            LoadRewardedVideo().Forget();
    }

    public void LoadInterstitial()
    {
        Log.Info("[ADV] [INTERSTITIAL] Loading Interstitials");
        ServiceLocator.Analytics.SendEvent(AdvRequest.GetWith(AdvRequest_AdvFormat.interstitial, VideoTypeMap[VideoType.Interstitial]));
        // Cleared at once, so that the flag doesn't vouch for an earlier interstitial while the
        // new load runs.
        IsInterstitialsReady = false;
        Load().Forget();

        async Task Load()
        {
            IsInterstitialsReady = await Service.LoadAd(AdMediationAdUnit.Interstitial);
            Log.Info($"[ADV] [INTERSTITIAL] Interstitials Loaded {IsInterstitialsReady}");
        }
    }

    public Task ShowInterstitial()
    {
        // The request and its time are recorded before the outcome is known, so LastShown moves on
        // even when the show fails or is refused.
        Log.Info("[ADV] [INTERSTITIALS] Show Interstitials");
        (_lastRequestedAd, LastShown) = (VideoType.Interstitial, ServiceLocator.NowProvider.UtcNow);
        return Show(AdMediationAdUnit.Interstitial, VideoTypeMap[VideoType.Interstitial], null);
    }

    public void SetAdMediationSegmentation(RuzuraDeze user) => platform.SetUser(user.UserId, AdSegments.Of(user));

    protected override void OnWakeUp()
    {
        // While an advertisement runs, its player ducks the music.
        OnAdClosed += ResumeMusic;
        // These handlers hang on the controller's own events, so OnDisable has nothing to undo for
        // them.
        OnAdFailedToLoad += static _ => ResumeMusic();
        OnAdFailedToShow += static (_, _) => ResumeMusic();
        OnUserEarnedReward += static (_, _) => ResumeMusic();
    }

    /// <summary>
    /// The platform is kept in a field so that OnDisable unsubscribes from the very object
    /// subscribed to here.
    /// </summary>
    protected override void OnEnable() => (platform = ServiceLocator.AdPlatform).Notified += Hear;

    protected override void OnDisable() => platform.Notified -= Hear;

    static void ResumeMusic() => MusicController.Instance?.ResumeAfterAdvertisement();

    static async Task Show(AdMediationAdUnit unit, string placement, Action<AdMediationError>? refused)
    {
        try
        {
            // The result is dropped, because outcomes reach the game through React. Other failures
            // are logged by the service and come back as false, so the catch below is for the
            // refusal of a second show.
            await Service.ShowAd(unit, placement);
        }
        catch (InvalidOperationException error)
        {
            ExceptionHandler.HandleException(error);
            refused?.Invoke(new(AdMediationError.AlreadyShowing, error.Message));
        }
    }

    static void Report(string what, AdMediationError? error)
    {
        var text = $"{what}. Code: {error?.code} Description: {error?.description}";
        // A daily cap or a missing connection is expected and only gives a warning. Any other
        // code, or no error at all, goes to the exception handler: code 1 warns, code 3 or null
        // does not.
        if (error?.code is AdMediationError.Capped or AdMediationError.NoConnection)
            Log.Warning("[ADV] " + text);
        else
            ExceptionHandler.HandleException(new InvalidOperationException(text));
    }

    void SetPlacement(VideoType type, string name)
    {
        (_lastRequestedAd, _placementName) = (type, name);
        Log.Info("[ADV] [REWARDED VIDEO] Setting placement name " + name);
    }

    /// <summary>
    /// Notifications may come from another thread, while React changes fields and calls the game's
    /// handlers.
    /// </summary>
    void Hear(AdNotification notification) => Threader.RunOnUIThread(() => React(notification));

    // What goes wrong with an interstitial is told to nobody: a rewarded video may be under way meanwhile.
    void React(AdNotification notification)
    {
        var isVideo = notification.Unit == AdMediationAdUnit.RewardedVideo;
        Log.Info($"[ADV] [{notification.Info?.adUnit.ToUpperInvariant()}] - {notification.Info?.adUnit} {notification.Event}.");
        // The alternatives all belong to the one pattern after "is", so !isVideo governs each of
        // them. Opened sets the flag and the other three clear it, while events such as Clicked
        // leave it alone.
        if (!isVideo && notification.Event is AdEvent.Opened or AdEvent.Closed or AdEvent.LoadFailed or AdEvent.ShowFailed)
            _interstitialPlaying = notification.Event == AdEvent.Opened;
        // An impression already uses up the interstitial, so readiness ends there without waiting
        // for Closed.
        if (!isVideo && notification.Event is AdEvent.Closed or AdEvent.Impression)
            IsInterstitialsReady = false;

        switch (notification.Event)
        {
            // The error is logged for either unit, but the event is raised only for a video.
            case AdEvent.LoadFailed:
                Report("AdFailedToLoad", notification.Error);
                if (isVideo)
                    Raise(nameof(OnAdFailedToLoad), () => OnAdFailedToLoad?.Invoke(notification.Error));
                break;
            // The condition covers both events, so for an interstitial neither one matches any
            // case and nothing is raised. An unavailable video is announced as a failure to show.
            case AdEvent.ShowFailed or AdEvent.Unavailable when isVideo:
                Report(notification.Event == AdEvent.ShowFailed ? "AdFailedToShow" : "AdUnavailable - Rewarded Video Unavailable",
                    notification.Error);
                Raise(nameof(OnAdFailedToShow), () => OnAdFailedToShow?.Invoke(notification.Error, notification.Info));
                break;
            // Opened and Closed are raised for interstitials as well, so handlers can't tell from
            // these events which unit they concern.
            case AdEvent.Opened:
                Raise(nameof(OnAdOpening), OnAdOpening);
                break;
            case AdEvent.Closed:
                Raise(nameof(OnAdClosed), OnAdClosed);
                break;
            case AdEvent.Rewarded:
                Raise(nameof(OnUserEarnedReward), () => OnUserEarnedReward?.Invoke(notification.Placement, notification.Info));
                break;
            case AdEvent.Impression when notification.Impression is { } paid:
                SendAnalytics(paid);
                break;
        }

        static void Raise(string name, Action? raise)
        {
            // Sent before the handlers run and even when there are none, so the trace remains if a
            // handler throws.
            AdAnalytics.Diagnose($"ZivazoAdController {name} is invoking");
            raise?.Invoke();
        }
    }

    void SendAnalytics(AdMediationImpressionData paid)
    {
        // The item type follows the last request, not the notification. A Custom placement has no
        // entry in the map and is reported as "MissingItemType".
        var itemType = VideoTypeMap.GetValueOrDefault(_lastRequestedAd, nameof(VideoType.MissingItemType));
        // Missing revenue counts as 0 in this call, whereas the AdImpression below keeps it null.
        ServiceLocator.AnalyticsWrapper.AdvRevenues(itemType, paid.revenue ?? 0, paid.precision, "USD");
        ServiceLocator.AnalyticsWrapper.AdvOnPaidEvent(
            new AdImpression(paid.adNetwork, paid.adFormat, paid.placement, paid.revenue, paid.precision));
    }
}
