/*
 * Wraps the notification-based platform in tasks that callers can await. LoadAd and ShowAd start
 * work on the platform and wait on a completion source, and Hear completes that source when the
 * matching notification arrives. ShowAd loads first when nothing is ready, so callers need not
 * call LoadAd before it. NoAdMediationService offers the same contract without touching a
 * platform.
 */
namespace Harbinet.Ads;

/// <summary>Loads and shows as tasks, one show at a time.</summary>
public interface IAdMediationService : IDisposable
{
    /// <returns>Whether an advertisement is ready.</returns>
    Task<bool> LoadAd(AdMediationAdUnit unit);

    /// <returns>Whether it was shown to its end.</returns>
    /// <exception cref="InvalidOperationException">Another one is being shown.</exception>
    Task<bool> ShowAd(AdMediationAdUnit unit, string? placementName);

    /// <summary>Shows developers what there is to show.</summary>
    /// <returns>False unless the service was made with its test suite.</returns>
    bool LaunchTestSuite();
}

public sealed class AdMediationService : IAdMediationService
{
    readonly IAdMediationPlatform platform;
    readonly HeaderBidding? headerBidding;
    readonly Task initialized;
    /// <summary>
    /// Holds the latest load of each unit. A finished entry stays until the next Load replaces it.
    /// </summary>
    readonly Dictionary<AdMediationAdUnit, TaskCompletionSource<bool>> loads = [];
    TaskCompletionSource<bool>? show;
    bool _isShowAdInProgress, isRewarded;
    string _placement = "";

    public bool HasTestSuite { get; init; }

    public AdMediationService(IAdMediationPlatform platform, IEnumerable<AdMediationMetadata> metadata, HeaderBidding? headerBidding = null)
    {
        (this.platform, this.headerBidding) = (platform, headerBidding);
        // Subscribing comes before Initialize, so that notifications raised during start-up are
        // heard too.
        platform.Notified += Hear;
        foreach (var (key, value) in metadata.Where(static pair => pair is { key.Length: > 0, value.Length: > 0 }))
            platform.SetMetadata(key, value);
        // The task is kept, not awaited, because a constructor can't await. LoadAd awaits it, so a
        // failed start makes each load log the error and return false.
        initialized = platform.Initialize();
    }

    public void Dispose() => platform.Notified -= Hear;

    public bool LaunchTestSuite()
    {
        if (HasTestSuite)
            platform.ShowTestSuite();
        return HasTestSuite;
    }

    public async Task<bool> LoadAd(AdMediationAdUnit unit)
    {
        try
        {
            await initialized;
            // A Banner gives false without asking the platform. A unit that is already ready skips
            // both the bid and the load.
            return unit is AdMediationAdUnit.RewardedVideo or AdMediationAdUnit.Interstitial
                && (platform.IsReady(unit) || await Load(unit));
        }
        catch (Exception error)
        {
            Log.Exception(error, $"[ADV] Loading a {unit}");
            return false;
        }
    }

    public async Task<bool> ShowAd(AdMediationAdUnit unit, string? placementName)
    {
        // This stands outside the try: inside, the catch would turn the refusal into false, and
        // the finally would clear the flag of the show still running.
        if (_isShowAdInProgress)
            throw new InvalidOperationException("Another ShowAd call is already in progress.");
        (_isShowAdInProgress, _placement) = (true, string.IsNullOrEmpty(placementName) ? $"Default{unit}" : placementName);
        try
        {
            if (!await LoadAd(unit))
                return false;
            (show, isRewarded) = (new(), false);
            // The new source and the cleared isRewarded must be in place before this call, or Hear
            // would complete the previous show or count its reward again.
            platform.Show(unit, _placement);
            return await show.Task;
        }
        catch (Exception error)
        {
            Log.Exception(error, $"[ADV] Showing a {unit}");
            return false;
        }
        finally
        {
            _isShowAdInProgress = false;
        }
    }

    // Whoever asks while a load runs waits for that one.
    async Task<bool> Load(AdMediationAdUnit unit)
    {
        // The bid reaches the platform as metadata, so it has to be set before platform.Load.
        if (headerBidding is not null)
            await headerBidding.Bid(unit, platform);
        // Stored before platform.Load, so that Hear finds a source to complete. A load still
        // running keeps its source, and both callers get the same answer.
        if (loads.GetValueOrDefault(unit) is not { Task.IsCompleted: false } load)
            loads[unit] = load = new();
        platform.Load(unit);
        return await load.Task;
    }

    void Hear(AdNotification notification)
    {
        AdAnalytics.Report(notification, _placement);
        switch (notification.Event)
        {
            case AdEvent.Ready or AdEvent.LoadFailed:
                // The platform may report Ready unasked or twice. The null check and TrySetResult
                // let such notifications pass without an exception.
                loads.GetValueOrDefault(notification.Unit)?.TrySetResult(notification.Event == AdEvent.Ready);
                break;
            case AdEvent.Rewarded:
                isRewarded = true;
                break;
            case AdEvent.ShowFailed:
                show?.TrySetResult(false);
                break;
            case AdEvent.Closed:
                // A video closed early gives false, one closed after its Rewarded notification
                // gives true. Rewarded must therefore arrive before Closed. An interstitial has no
                // reward, so closing it is enough.
                show?.TrySetResult(isRewarded || notification.Unit == AdMediationAdUnit.Interstitial);
                break;
        }
    }
}

/// <summary>For a device with too little memory: everything succeeds at once, and nothing is shown or reported.</summary>
public sealed class NoAdMediationService : IAdMediationService
{
    public Task<bool> LoadAd(AdMediationAdUnit unit) => Task.FromResult(true);

    public Task<bool> ShowAd(AdMediationAdUnit unit, string? placementName) => Task.FromResult(true);

    public bool LaunchTestSuite() => false;

    public void Dispose() { }
}
