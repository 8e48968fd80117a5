using BalloonSystem;
using Harbinet.Economy;
using Harbinet.Home;
using Harbinet.NewHome.RedeemChestPanel;
using Harbinet.Zivazo.InsufficientFunds;

namespace Harbinet.Events.Adventure;

/// <summary>
/// The mission of the current step: here the player plays for it, swaps it, buys an attempt or begins anew, and collects the prize.
/// </summary>
public sealed partial class ChristmasEvent21SceneController : PopupSceneController
{
    const string ChangeMissionKey = "daily_mission_video_title";
    const string NewAttemptKey = "adventure_extra_attempt";
    const string TokenIcon = "<sprite name=\"tokens\">";

    /// <summary>Where the play button comes from when an attempt was bought, and where it rests.</summary>
    const float TableComesFrom = 620, TableRestsAt = 38;

    /// <summary>The second lesson has the floor, and the map keeps quiet.</summary>
    public static bool blockingTutorialOpen;

    public SceneObject closeButton = null!, changeMissionCameraIcon = null!, noCouponsText = null!;
    public GenericSpriteConfig numberConfig = ServiceLocator.AdventureBundleConfig?.NumberSpriteConfig ?? new();
    public TextLabel missionTitle = null!, missionText = null!, missionGiftText = null!, missionProgressText = null!;
    public TextLabel changeMissionText = null!, newAttemptText = null!, tableCostText = null!;
    public RectTransform panel = null!, normalContainer = null!, giftContainer = null!;
    public RectTransform bottomContainer = null!, tableContainer = null!, availableChancesContent = null!;
    public float sliderFillDuration = 0.8f;
    public Image giftImage = null!, changeMissionButtonImage = null!, missionIndexImage = null!, missionGiftIndexImage = null!;
    public TimerController timerController = null!;
    public Sprite orangeButton = Sprites.Get("ui/button-sun"), greenButton = Sprites.Get("ui/button-teal");
    public Slider missionProgressSlider = null!;
    public CanvasGroup bottomContainerCanvasGroup = null!, panelCanvasGroup = null!, videoPopupContent = null!;
    public Ease upCurve = Ease.OutBack, downCurve = Ease.InCubic;
    public Element availableChancesTemplate = AdventureAttempt.Build();
    public Transform firstTutorialBalloonTransform = null!, videoPopupPanel = null!, firstTutorialTransform = null!,
        secondTutorialTransform = null!;

    readonly List<AdventureAttempt> _attemptsImages = [];

    public ChristmasEvent21SceneController() => backBehaviour = BackBehaviour.Custom;

    /// <summary>The panel's height with the buttons for whoever has no attempt left; the short one is without them.</summary>
    public static float longPanel => ScreenShape.IsLandscape ? 760 : 1130;

    public static float shortPanel => ScreenShape.IsLandscape ? 680 : 1040;

    /// <summary>The height that the popup needs for what it shows now.</summary>
    public static float PanelHeight => Adventure.CurrentStep?.Mission is null || CanPlay ? shortPanel : longPanel;

    public bool Initialized { get; private set; }

    static AdventureDataGetter Adventure => ServiceLocator.AdventureDataGetter;

    static AdventureStepData Step => Adventure.CurrentStep ?? throw new InvalidOperationException("The adventure has no step to show.");

    static MissionData Mission => Step.Mission ?? throw new InvalidOperationException("The step has no mission to show.");

    static DateTime End => Adventure.CurrentStep is { IsRedeemable: true } ? Adventure.VisibleInterval.To : Adventure.PlayableInterval.To;

    static bool IsOver => End <= ServiceLocator.NowProvider.UtcNow;

    static bool IsDone => Mission.CurrentScore >= Mission.TargetScore;

    static bool HasAttempt => Mission.CurrentAttempts < Mission.MaxAttempts;

    static bool CanPlay => HasAttempt && !IsDone;

    /// <summary>The gift is in sight.</summary>
    static bool IsBalloonShowable => Adventure.CurrentStep?.Mission is not null && !IsDone;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        ShowStep();
    }

    /// <summary>A prize that is due has to be taken, for as long as it waits. Later it is paid by itself.</summary>
    public override BackButtonData GetBackCustomData() =>
        new(Adventure.CurrentStep is { IsRedeemable: true } && !IsOver ? BackBehaviour.Blocked : BackBehaviour.Default,
            HomePanelController.SceneName);

    public void PlayMatch()
    {
        if (Adventure.PlayableInterval.To <= ServiceLocator.NowProvider.UtcNow)
        {
            ToastManager.ShowLocalized("adventure_over", ToastType.Info);
            return;
        }

        if (Adventure.TableData?.TableConfig is not { } table
            || FundsController.ShouldShowNotEnoughCurrenciesPopup(table, SceneObject.Scene.Name))
            return;
        ServiceLocator.NavigationSystem.NavigateImmediate(WaitingRoomPanelSceneController.SceneName,
            new WaitingRoomSceneContext(isChooseTableMatch: false) { GameTable = table, matchType = MatchType.ADVENTURE });
    }

    public void ChangeMission()
    {
        if (IsCoolingDown)
            return;
        if (Step.IsMissionChangableWithVideo)
            OpenVideoPopup();
        else if (CanPay("Change Mission", Step.ChangeMissionCost ?? []))
            Adventure.ChangeMission(OnMissionChanged);
    }

    public void AddAnotherAttempt()
    {
        if (CanPay("Adventure Attempt", Adventure.PurchaseAttemptCost))
            Adventure.IncreaseAttempts(SoftReload);
    }

    public void RestartAnotherMission() => Adventure.ResetMission(SoftReload);

    public void RedeemPrize()
    {
        var prizes = new PrizeContainer(Step.Prize);
        // It was taken on another device, perhaps. Without the next step's mission, nothing would lead out of here.
        PrizeClaim.Run(this, Redeem, OpenChest, () => Adventure.ReloadMission(ShowStep));

        Task<PrizeContainer> Redeem()
        {
            var paid = new TaskCompletionSource<PrizeContainer>();
            Adventure.RedeemStep(() => paid.TrySetResult(prizes), error => paid.TrySetException(error));
            return paid.Task;
        }

        static void OpenChest(PrizeContainer prizes)
        {
            var chest = new ChestDataConfig { containerType = ContainerType.Gift, materialName = "Superior_GiftPack" };
            var isOver = Adventure.PlayableInterval.To < ServiceLocator.NowProvider.UtcNow;
            ServiceLocator.NavigationSystem.EnqueueNavigation(ChestV2Context.SceneName, new ChestV2Context(chest, prizes)
            {
                AfterRedeemDestSceneName = isOver ? HomePanelController.SceneName : AdventurePanelController.SceneName,
            });
        }
    }

    /// <param name="fromPlayer">Otherwise each step's prize is shown once in every edition.</param>
    public void OpenGiftBalloon(bool fromPlayer)
    {
        if (!IsBalloonShowable || Adventure.TutorialData is not { } told || (!fromPlayer && told[Step.Index]))
            return;
        told[Step.Index] |= !fromPlayer;
        // Beside the picture are the sweets, where the window is wide.
        BalloonManager.Show(new(giftImage.Transform, new PrizeContainer(Step.Prize))
        {
            FindSide = static balloon => balloon.Orientation = ScreenShape.IsLandscape ? Orientation.Down : Orientation.Right,
        });
    }

    /// <summary>Otherwise the player is told what is missing.</summary>
    bool CanPay(string action, PaymentAmount[] cost) =>
        !FundsController.ArePricesOutdated()
        && !FundsController.ShouldShowNotEnoughCurrenciesPopup(action, cost, sceneName: SceneObject.Scene.Name);

    void ShowStep()
    {
        if (IsDestroyed)
            return;
        if (Adventure.CurrentStep?.Mission is null)
            Close();
        else
            Reload();
    }

    void Reload()
    {
        closeButton.SetActive(!IsDone);
        LeaveAt(End);
        SetupPanel();
        noCouponsText.SetActive((ServiceLocator.RuzuraDeze?.SeasonalCoupons ?? 0) < 1);
        var price = Adventure.PurchaseAttemptCost.FirstOrDefault()?.amount ?? 0;
        newAttemptText.Text = NewAttemptKey.GetLocalization($"{price} {TokenIcon}");
        missionIndexImage.Sprite = missionGiftIndexImage.Sprite = numberConfig[Step.Index];
        WriteMission();
        UpdateTableCost();
        MoveSlider(hardReset: false);
        SetupChangeMissionButton();
        if (!CheckTutorial())
            OpenGiftBalloon(fromPlayer: false);
        if (Initialized && _attemptsImages.Count == Mission.MaxAttempts)
            UpdateSteps();
        else
            InstantiateSteps();
        Initialized = true;
    }

    void SetupPanel()
    {
        missionTitle.Text = "mission_number".GetLocalization(Step.Index + 1);
        panel.SizeDelta = panel.SizeDelta with { Y = PanelHeight };
        tableContainer.SceneObject.SetActive(CanPlay);
        bottomContainer.SceneObject.SetActive(!HasAttempt);
        (bottomContainerCanvasGroup.Alpha, bottomContainerCanvasGroup.Interactable) = (1, true);
        normalContainer.SceneObject.SetActive(!IsDone);
        giftContainer.SceneObject.SetActive(IsDone);
    }

    void WriteMission()
    {
        missionText.Text = missionGiftText.Text = Mission.DescriptionKey.GetLocalization(Mission.TargetScore);
        missionProgressText.Text = $"{Mission.CurrentScore}/{Mission.TargetScore}";
    }

    void UpdateTableCost()
    {
        if (Adventure.TableData?.TableConfig is { } table)
            tableCostText.Text = $"{"bet".GetLocalization()}   <size=140%>{table.SeasonalCouponCost} <sprite name=\"SeasonalCoupon\"> 1 <sprite name=\"adventure/sweet-full\">";
    }

    void MoveSlider(bool hardReset)
    {
        Tweens.Kill(missionProgressSlider);
        missionProgressSlider.MaxValue = Mission.TargetScore;
        missionProgressSlider.Value = hardReset ? Mission.CurrentScore : Mission.PreviousScore;
        if (!hardReset)
            missionProgressSlider.TweenValue(Mission.CurrentScore, sliderFillDuration).SetEase(Ease.OutCubic);
    }

    /// <summary>As many as this mission allows, which another mission may not.</summary>
    void InstantiateSteps()
    {
        availableChancesContent.Clear();
        _attemptsImages.Clear();
        for (var i = 0; i < Mission.MaxAttempts; i++)
        {
            _attemptsImages.Add(availableChancesTemplate(availableChancesContent).GetComponent<AdventureAttempt>()!);
            _attemptsImages[i].Fill(i < Mission.MaxAttempts - Mission.CurrentAttempts);
        }
    }

    void UpdateSteps()
    {
        for (var i = 0; i < _attemptsImages.Count; i++)
            if (i < Mission.MaxAttempts - Mission.CurrentAttempts)
                _attemptsImages[i].ActivateCandy();
            else
                _attemptsImages[i].DeactivateCandy();
    }

    /// <summary>After an attempt or another mission has come: the way to the table opens.</summary>
    void SoftReload()
    {
        MoveSlider(hardReset: true);
        if (_attemptsImages.Count == Mission.MaxAttempts)
            UpdateSteps();
        else
            InstantiateSteps();
        WriteMission();
        SetupChangeMissionButton();
        bottomContainerCanvasGroup.Interactable = false;
        bottomContainerCanvasGroup.TweenFade(0, 0.25).OnComplete(() => bottomContainer.SceneObject.SetActive(false));
        panel.TweenSizeDelta(panel.SizeDelta with { Y = shortPanel }, 0.5).SetDelay(0.15).SetEase(upCurve);
        tableContainer.SceneObject.SetActive(true);
        tableContainer.AnchoredPosition = new Vector2(0, TableComesFrom);
        tableContainer.TweenAnchorPositionY(TableRestsAt, 0.5).SetDelay(0.8).SetEase(upCurve);
    }
}
