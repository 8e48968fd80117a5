using System.Globalization;

namespace Harbinet.Ads;

/// <summary>
/// Our own layer in the place of an advertising network: it plays the game's own tips. Nobody is tracked and nothing is earned.
/// A rewarded clip is timed by the server, and the reward is reported only when that has granted it.
/// </summary>
public sealed class HouseAdPlatform : Component, IAdMediationPlatform
{
    const string Network = "house";
    const int InterstitialSeconds = 5;
    const int TestSeconds = 10;

    static readonly Foundation.ILogger Logger = Foundation.LogManager.GetLogger<HouseAdPlatform>();

    readonly HashSet<AdMediationAdUnit> loaded = [];
    int interstitialsShown;

    public event Action<AdNotification>? Notified;

    public Task Initialize() => Frames.Next(this);

    public bool IsReady(AdMediationAdUnit unit) => loaded.Contains(unit);

    public void Load(AdMediationAdUnit unit) => InNextFrame(() =>
    {
        loaded.Add(unit);
        Tell(new(unit, AdEvent.Ready));
        return Task.CompletedTask;
    });

    public void Show(AdMediationAdUnit unit, string placement)
    {
        loaded.Remove(unit);
        InNextFrame(() => unit == AdMediationAdUnit.RewardedVideo ? ShowRewarded(placement) : ShowInterstitial(placement));
    }

    public IDisposable LoadBanner(string adUnitId, Action<float> displayed) => HouseBanner.Show(displayed);

    public void SetMetadata(string key, string value) => Logger.LogFormat(Foundation.LogType.Verbose, "{0} = {1}", key, value);

    public void ShowTestSuite()
    {
        Log.Info($"[ADV] The house clips: {string.Join(", ", HouseClips.All.Select(static clip => clip.Id))}");
        PlayOne().Forget();

        static async Task PlayOne()
        {
            var player = ClipPlayer.Play(HouseClips.All[0], TestSeconds, isRewarded: true);
            await player.Ended;
            player.Dismiss();
        }
    }

    public void SetUser(string userId, AdMediationSegment segment) =>
        Logger.LogFormat(Foundation.LogType.Verbose, "{0}: {1}", userId, segment);

    static Task<TAnswer> Ask<TAnswer>(string call, object request) =>
        Services.Get<ISorvelClient>().RpcAsync<object, TAnswer>(call, request);

    async Task ShowInterstitial(string placement)
    {
        var player = Open(
            AdMediationAdUnit.Interstitial, placement, HouseClips.All[interstitialsShown++ % HouseClips.All.Length], InterstitialSeconds);
        await player.Ended;
        Close(AdMediationAdUnit.Interstitial, player);
    }

    async Task ShowRewarded(string placement)
    {
        const AdMediationAdUnit unit = AdMediationAdUnit.RewardedVideo;
        ClipPlayer? player = null;
        try
        {
            var view = await Ask<VideoStartResponse>(VideoCall.Start, new VideoStartRequest(placement));
            if (view.error is { } refusal)
            {
                Fail(new(refusal.id == VideoCall.Capped ? AdMediationError.Capped : 0, refusal.message));
                return;
            }

            player = view.seconds > 0 ? Open(unit, placement, HouseClips.Find(view.clipId), view.seconds) : null;
            if (player is null || await player.Ended)
            {
                if (!(await Ask<VideoFinishResponse>(VideoCall.Finish, new VideoFinishRequest(view.viewId))).granted)
                    throw new InvalidOperationException("The server has not granted the video's reward.");
                Tell(new(unit, AdEvent.Rewarded) { Placement = new("credit", 1, placement) });
            }

            Close(unit, player);
        }
        catch (Exception error)
        {
            player?.Dismiss();
            Fail(new(error is InvalidOperationException ? 0 : AdMediationError.NoConnection, error.Message));
        }
    }

    ClipPlayer Open(AdMediationAdUnit unit, string placement, HouseClip clip, int seconds)
    {
        var player = ClipPlayer.Play(clip, seconds, isRewarded: unit == AdMediationAdUnit.RewardedVideo);
        Tell(new(unit, AdEvent.Opened));
        Tell(new(unit, AdEvent.Impression) { Impression = new(NameOf(unit), Network, placement) });
        return player;
    }

    void Close(AdMediationAdUnit unit, ClipPlayer? player)
    {
        player?.Dismiss();
        Tell(new(unit, AdEvent.Closed));
    }

    void Fail(AdMediationError error)
    {
        var isCapped = error.code == AdMediationError.Capped;
        // Before the screens have their say, as the first toast stays: this knows best what went wrong.
        Threader.RunOnUIThread(() =>
        {
            if (!isCapped)
            {
                ToastManager.ShowLocalized("video_failed", ToastType.Error);
                return;
            }

            // The server counts them by days of UTC.
            var next = ServiceLocator.NowProvider.UtcNow.Date.AddDays(1).ToLocalTime();
            ToastManager.Show("video_capped".GetLocalization(next.ToString("HH:mm", CultureInfo.InvariantCulture)), ToastType.Info);
        });
        Tell(new(AdMediationAdUnit.RewardedVideo, AdEvent.ShowFailed) { Error = error });
    }

    static string NameOf(AdMediationAdUnit unit) => unit == AdMediationAdUnit.RewardedVideo ? "rewarded_video" : "interstitial";

    void Tell(AdNotification notification) => Notified?.Invoke(notification with { Info = new(NameOf(notification.Unit), Network) });

    void InNextFrame(Func<Task> work)
    {
        Run().Forget();

        async Task Run()
        {
            await Frames.Next(this);
            await work();
        }
    }
}
