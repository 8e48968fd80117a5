using Harbinet.Home;
using Harbinet.Players;
using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Social;

/// <summary>What both ends of an invitation share: the other player, the stake, and the time that runs out.</summary>
public abstract class IDuelsInviteSceneController : PopupSceneController
{
    const float AcceptedSeconds = 1.5f;

    public DuelsTableInfoController duelsTableInfoController = null!;
    public SceneObject happyHourContainer = null!;
    public float happyHourHideY = 26, happyHourShowDuration = 0.3f;
    public Ease happyHourShowCurve = Ease.OutBack;
    public ProfileFillerV2 friendProfile = null!;
    public TextLabel friendName = null!, inviteText = null!, secondsText = null!;
    public BarFillerV2 waitingSlider = null!;
    public SceneObject waitingContainer = null!;

    bool _sentToMatchmakingScreen, _navigatedBack;

    protected IDuelsInviteSceneController() => backBehaviour = BackBehaviour.Custom;

    public bool InviteSent { get; protected set; }

    public RuzuraDeze? OtherUser { get; protected set; }

    protected float SecondsLeft { get; private set; }

    protected static DuelsDataGetter DuelsDataGetter => ServiceLocator.DuelsDataGetter;

    protected static FriendChallengeController FriendChallengeController => HomeServiceLocator.FriendChallengeController;

    protected static INavigationSystem NavigationSystem => ServiceLocator.NavigationSystem;

    protected static float ChallengeSeconds => (float)ServiceLocator.MainConfig.multiplayerConfig.ChallengeTimeout.TotalSeconds;

    public override BackButtonData GetBackCustomData()
    {
        Tweens.Kill(waitingSlider);
        if (InviteSent)
            CancelMatchMaking(closePopup: true);
        return new(BackBehaviour.Default, HomePanelController.SceneName);
    }

    public void InitPopup()
    {
        _sentToMatchmakingScreen = false;
        SetupGraphics();
    }

    protected virtual void SetupGraphics()
    {
        friendProfile.Show(OtherUser!);
        friendName.ShowName(OtherUser!, Theme.Sun);
        InitTopSection();
        InitHappyHourSection();
    }

    protected abstract void InitTopSection();

    /// <param name="seconds">What is left of <see cref="ChallengeSeconds"/>.</param>
    protected virtual void StartWaitingSlider(float seconds)
    {
        var all = ChallengeSeconds;
        waitingContainer.SetActive(true);
        Tweens.Kill(waitingSlider);
        Show(seconds);
        // The server's time runs on while the game is held up.
        Tweens.To(() => SecondsLeft, Show, 0, seconds).SetEase(Ease.Linear)
            .SetUpdate(unscaled: true).SetTarget(waitingSlider).OnComplete(InviteTimeout);

        void Show(float left)
        {
            SecondsLeft = left;
            waitingSlider.bar.GetComponent<Image>()!.Sprite = Sprites.Get(left * 2 < all ? "ui/progress-sun" : "ui/progress-mint");
            waitingSlider.UpdateGraphic(left, all);
            secondsText.Text = $"{MathF.Ceiling(left):0} {"second_letter".GetLocalization()}";
        }
    }

    protected abstract void CancelMatchMaking(bool closePopup);

    protected abstract void InviteTimeout();

    protected abstract void MMFailure(FailureReason reason);

    protected void OnInviteAnswered(bool success, bool closePopup)
    {
        Tweens.Kill(waitingSlider);
        if (success)
            NavigationSystem.EnqueueNavigation(
                WaitingRoomPanelSceneController.SceneName, new WaitingRoomSceneContext(isChooseTableMatch: false)
                {
                    GameTable = duelsTableInfoController.CurrentTableSelected!, matchType = MatchType.DUEL,
                });
        else if (closePopup)
            ClosePopup();
    }

    protected void ClosePopup()
    {
        if (_navigatedBack)
            return;
        _navigatedBack = true;
        // Its own way back asks for nothing more.
        InviteSent = false;
        Close();
    }

    protected static string ModeOf(GameTable? table) => $"{table?.GameMode ?? GameMode.Zivazo}".ToUpperInvariant();

    protected override void OnEnable()
    {
        base.OnEnable();
        ListenWhileEnabled(FriendChallengeController.onChallengeFailure, MMFailure);
        ListenWhileEnabled(FriendChallengeController.onChallengeProgress, MMProgress);
        ListenWhileEnabled(FriendChallengeController.onChallengeComplete, MMComplete);
    }

    void MMProgress(JoinOperationProgress progress)
    {
        Log.Info($"[CHALLENGE] Progress {progress}");
        if (progress.Players.Count < 2 || _sentToMatchmakingScreen)
            return;
        _sentToMatchmakingScreen = true;
        ToastManager.ShowLocalized("challengeAccepted", ToastType.Info, AcceptedSeconds);
        OnInviteAnswered(success: true, closePopup: true);
    }

    void MMComplete(WaitableResult result) => Log.Info("[CHALLENGE] Complete");

    void InitHappyHourSection()
    {
        if (DuelsDataGetter.CurrentPhase is null)
            return;
        happyHourContainer.SetActive(DuelsDataGetter.DoesVictoryCount);
        if (!DuelsDataGetter.DoesVictoryCount)
            return;
        var face = happyHourContainer.Find("Face")!.RectTransform!;
        face.AnchoredPosition = new Vector2(0, happyHourHideY);
        face.TweenAnchorPositionY(0, happyHourShowDuration).SetEase(happyHourShowCurve);
    }
}
