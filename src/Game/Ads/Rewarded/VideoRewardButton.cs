using Harbinet.Analytics.Events;

namespace Harbinet.Ads;

public enum VideoConcludedStatus { ClosedByUser, Rewarded, Error }

/// <summary>
/// Offers a rewarded video, or takes a ticket for it. An attempt ends once, however it goes; when it was rewarded, the server holds
/// a credit, and the screen's own call pays the reward with it.
/// </summary>
public sealed class VideoRewardButton : Component
{
    public const string SkipVideoKey = "DevSkipVideoForTesting";

    public SceneEvent OnVideoCompleted = new();
    public SceneEvent OnVideoError = new();
    public VideoType videoType;

    Attempt? attempt;

    public event Action VideoCompleted
    {
        add => OnVideoCompleted.AddListener(value);
        remove => OnVideoCompleted.RemoveListener(value);
    }

    /// <summary>Whether express tickets may be offered in place of the video.</summary>
    public bool CanShowOffer { get; set; } = true;

    /// <summary>An attempt runs.</summary>
    public bool IsBusy => attempt is not null;

    static ZivazoAdController Ads => ServiceLocator.ZivazoAdController;

    static bool SkipVideoForTesting => Preferences.GetInt(SkipVideoKey) == 1;

    Button? VideoButton => GetComponent<Button>();

    public void OnVideoButtonPressed() => ShowAdv(videoType, null);

    public void ShowAdv(string placementName) => ShowAdv(VideoType.Custom, placementName);

    /// <summary>Does nothing while an attempt runs, nor on a screen that closes: nobody would be there to be paid.</summary>
    public void ShowAdv(VideoType type, string? placementName)
    {
        if (attempt is not null || ScenesOmnibus.GetSceneController(SceneObject.Scene) is { IsClosing: true })
            return;
        attempt = new(ServiceLocator.MainConfig.videoRewards.rvDisableVideoButton ? VideoButton : null);
        Run(attempt, type, placementName).Forget();
    }

    // Only a button that was made for a kind of video plays it by itself; one that sells something asks with ShowAdv.
    protected override void OnEnable()
    {
        if (videoType != VideoType.Custom)
            ListenWhileEnabled(VideoButton?.OnClick, OnVideoButtonPressed);
    }

    protected override void OnDisable()
    {
        attempt?.Dispose();
        attempt = null;
    }

    async Task Run(Attempt own, VideoType type, string? placementName)
    {
        var status = VideoConcludedStatus.ClosedByUser;
        try
        {
            status = await ShowAdvInternal(own, type, placementName);
        }
        catch (Exception error)
        {
            Log.Warning($"[ADV] ShowAdv exception {error.GetType().Name}: {error.Message} {error.StackTrace}");
            ToastManager.ShowLocalized("video_failed", ToastType.Error);
        }

        await Frames.Until(() => !World.IsPaused || attempt != own);
        own.Dispose();
        if (attempt != own)
            return;
        attempt = null;
        AdAnalytics.Diagnose($"VideoRewardButton ends with videostatus: {status}");
        (status switch
        {
            VideoConcludedStatus.Rewarded => OnVideoCompleted,
            VideoConcludedStatus.Error => OnVideoError,
            _ => null
        })?.Invoke();
    }

    async Task<VideoConcludedStatus> ShowAdvInternal(Attempt own, VideoType type, string? placementName)
    {
        while (await RvSkipTicketUtility.IsFeatureEnabled())
        {
            var placement =
                string.IsNullOrEmpty(placementName) ? ZivazoAdController.GetRewardedVideoPlacementNameFromType(type) : placementName;
            var spent = await RvSkipTicketUtility.IsNextVideoSkippable() ? TransactionCtx.Instance.With("skipit", -1) : null;
            var action = await RvSkipTicketUtility.AttemptConsumeSkipTicket(placement, spent);
            if (action == AttemptConsumeAction.TicketConsumed)
                return VideoConcludedStatus.Rewarded;
            if (action is not (AttemptConsumeAction.TicketNotConsumed or AttemptConsumeAction.ShowOffer))
                throw new InvalidOperationException($"{action} reply from server is currently not managed, please check the code");
            if (action == AttemptConsumeAction.TicketNotConsumed || !CanShowOffer || !await own.OfferTickets())
                break;
        }

        return await InternalShowAdv(own, type, placementName);
    }

    static async Task<VideoConcludedStatus> InternalShowAdv(Attempt own, VideoType type, string? placementName)
    {
        if (!ZivazoAdController.HasEnoughMemory)
        {
            ToastManager.ShowLocalized("tickets_error_toast", ToastType.Info);
            return VideoConcludedStatus.ClosedByUser;
        }

        if (SkipVideoForTesting)
            return VideoConcludedStatus.Rewarded;
        if (type == VideoType.Custom)
            Ads.SetRewardedVideoPlacementName(placementName);
        else
            Ads.SetRewardedVideoPlacementName(type);
        return await own.Watch(Ads);
    }

    /// <summary>What an attempt holds while it runs: the overlay, the button, and its place among the controller's listeners.</summary>
    sealed class Attempt : IDisposable
    {
        readonly TaskCompletionSource<VideoConcludedStatus> outcome = new();
        Button? lockedButton;
        IDisposable? overlay = BlackOverlayLoadingComponent.Show();
        ZivazoAdController? heard;
        bool _isRewarded;

        public Attempt(Button? button)
        {
            if (button is not { Interactable: true })
                return;
            lockedButton = button;
            button.Interactable = false;
        }

        /// <returns>When the offer is closed; false at once when there is none.</returns>
        public async Task<bool> OfferTickets()
        {
            var closed = new TaskCompletionSource();
            if (!ServiceLocator.ExpressTicketDataModel.TryShowOffer(() => closed.TrySetResult()))
                return false;
            ReleaseOverlay();
            await closed.Task;
            if (outcome.Task.IsCompleted)
                return false;
            overlay = BlackOverlayLoadingComponent.Show();
            return true;
        }

        public Task<VideoConcludedStatus> Watch(ZivazoAdController ads)
        {
            if (outcome.Task.IsCompleted)
                return outcome.Task;
            heard = ads;
            ads.OnUserEarnedReward += Earned;
            ads.OnAdClosed += Closed;
            ads.OnAdFailedToLoad += Failed;
            ads.OnAdFailedToShow += Failed;
            ads.ShowVideo(refused: Failed).Forget();
            return outcome.Task;
        }

        public void Dispose()
        {
            if (heard is { } ads)
            {
                ads.OnUserEarnedReward -= Earned;
                ads.OnAdClosed -= Closed;
                ads.OnAdFailedToLoad -= Failed;
                ads.OnAdFailedToShow -= Failed;
            }

            ReleaseOverlay();
            lockedButton.OrNull()?.Interactable = true;
            lockedButton = null;
            outcome.TrySetResult(VideoConcludedStatus.ClosedByUser);
        }

        void ReleaseOverlay()
        {
            if (!World.IsQuitting && overlay is BlackOverlayLoadingComponent { IsDestroyed: false })
                overlay.Dispose();
            overlay = null;
        }

        void Earned(AdMediationPlacement? placement, AdMediationAdInfo? info) => _isRewarded = true;

        void Closed() => outcome.TrySetResult(_isRewarded ? VideoConcludedStatus.Rewarded : VideoConcludedStatus.ClosedByUser);

        void Failed(AdMediationError? error) => outcome.TrySetResult(VideoConcludedStatus.Error);

        void Failed(AdMediationError? error, AdMediationAdInfo? info) => Failed(error);
    }
}

public static class VideoButtons
{
    /// <summary>
    /// Lets a button show a video when it is pressed. Its video sign, if it has one, turns into a ticket while one would be taken.
    /// </summary>
    public static Element WithVideo(this Element button, VideoType type, Action rewarded, Action failed) => button.WithTicketSign()
        .With<VideoRewardButton>(video =>
        {
            video.videoType = type;
            video.OnVideoCompleted.AddListener(rewarded);
            video.OnVideoError.AddListener(failed);
        });

    public static Element WithTicketSign(this Element button) =>
        button.Do(static built => built.GetComponentsInChildren<Image>(includeInactive: true)
            .FirstOrDefault(static image => image.Sprite == Sprites.Get(ExpressTicketDataModel.videoIcon))
            ?.SceneObject.AddComponent<VideoRewardImageSwitcher>());
}
