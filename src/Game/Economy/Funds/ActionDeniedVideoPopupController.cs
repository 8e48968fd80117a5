namespace Harbinet.Zivazo.InsufficientFunds;

/// <summary>The gift that is earned with a row of videos.</summary>
public sealed class ActionDeniedVideoPopupController : ActionDeniedGiftPopupController
{
    public new const string SceneName = "ActionDeniedVideoPopup";

    public List<VideoButton> videoButtons = [];
    public TextLabel description = null!;

    protected override bool CanRedeem => FundsController.CanRedeemVideoGift(User) && Watched >= Needed;

    protected override string PrizeName => Config.videoVg;

    protected override string AnalyticsId => $"bankrupt_{User.bankrupt.numNonFree}";

    protected override bool MayLeave => true;

    static int Watched => User.bankrupt.videoViewed;

    static int Needed => Config.VideoToDisplayCount(User.Grade);

    public void OnVideoSuccess() => CountVideo().Forget();

    public void OnVideoError() => ToastManager.ShowLocalized("RequestError", ToastType.Error);

    protected override Task<BankruptAnswer> RedeemPromise() => FundsController.RedeemVideoGift();

    protected override void OnStart()
    {
        base.OnStart();
        ConfigureGraphics();
    }

    /// <summary>A video that was counted without an answer may be heard of only now.</summary>
    protected override void OnEnable()
    {
        base.OnEnable();
        ServiceLocator.BankruptHelper.DataReceivedEvent += ConfigureGraphics;
    }

    protected override void OnDisable()
    {
        ServiceLocator.BankruptHelper.DataReceivedEvent -= ConfigureGraphics;
        base.OnDisable();
    }

    async Task CountVideo()
    {
        await FundsController.IncrementVideo();
        if (!IsDestroyed)
            ConfigureGraphics();
    }

    void ConfigureGraphics()
    {
        Log.Info($"watchedVideos {Watched} videoForPrize {Needed}");
        var isEarned = Watched >= Needed;
        redeemButton.SceneObject.SetActive(isEarned);
        foreach (var (i, video) in videoButtons.Index())
            video.SetState(isEarned || i >= Needed ? VideoButton.State.NotActive
                : i < Watched ? VideoButton.State.Watched
                : i == Watched ? VideoButton.State.Ready
                : VideoButton.State.NotWatchedYet);
        description.Text = (isEarned ? "bankrupt_video_ready" : "bankrupt_video_description").GetLocalization();
        if (User.bankrupt.numNonFree == Config.MaxVideoGift(User.Grade) - 1)
            description.Text += "\n" + "bankrupt_video_last".GetLocalization();
    }
}

/// <summary>One video of the row.</summary>
public sealed record VideoButton(Button button, Image videoImg, Image checkImg)
{
    static readonly Color NotYetWatchedColor = new(0.65f, 0.65f, 0.65f, 1);

    public enum State { NotActive, Watched, Ready, NotWatchedYet }

    public void SetState(State state)
    {
        button.SceneObject.SetActive(state != State.NotActive);
        button.Interactable = state == State.Ready;
        checkImg.Enabled = state == State.Watched;
        videoImg.Enabled = state != State.Watched;
        videoImg.Color = state == State.Ready ? Color.White : NotYetWatchedColor;
    }
}
