using System.Collections;
using System.Globalization;
using BalloonSystem;
using Harbinet.Economy;
using Harbinet.Home;
using Harbinet.Sorvel.Purchasing;

namespace Zivazo;

/// <summary>
/// The ladder of the month. Whenever it is shown it sees whether a popup is due: the tour, the last chests of an
/// old month, or a finished track.
/// </summary>
public sealed partial class MonthlyPassSceneController : PanelSceneController
{
    public enum AuthorityResult { FreePassCompleted, GoldPassCompleted, StillRedeemableChests, TutorialActive, None, ExtraPassCompleted }

    public const string SceneName = "MonthlyPassV2Panel";

    const double ScrollSeconds = 0.3;
    const float SliderSeconds = 0.8f;

    /// <summary>The game's clock may run a moment ahead of the server's.</summary>
    const double PauseBeforeReload = 2.5;

    public MonthlyPassTutorialController tutorial = null!;
    public ScrollRect scroll = null!;
    public Image seasonHeaderBackground = null!, specialChestImage = null!;
    public TextLabel monthlyPassTitle = null!, passLevelText = null!, passLevelPoints = null!, nextLevelText = null!,
        specialChestText = null!, passRequiredPointsText = null!;
    public BarFillerV2 passLevelSlider = null!;
    public TimerController seasonEndTimer = null!;
    public PassTrackHeader[] tracks = [];
    public Transform centerViewOnCurrentStepButton = null!, centerViewOnCurrentStepTransform = null!;
    public SceneObject specialChestButton = null!, passNotCompletedContainer = null!, freePassCompletedContainer = null!,
        everythingCompletedContainer = null!;
    public MonthlyPassBalloonController infoBalloon = null!;
    public Ease balloonOpenCurve = Ease.OutBack, balloonCloseCurve = Ease.InCubic;

    object? shownSteps;
    TimerController? nextStepUnlockTimer;

    public List<MonthlyPassStep> MonthlyPassSteps { get; } = [];

    /// <summary>The steps with a chest of their own kind.</summary>
    public List<MonthlyPassStep> SpecialSteps { get; } = [];

    public MonthlyPassStep? CurrentStep { get; private set; }

    /// <summary>The button that leads to the current step is visible: the step itself is out of view.</summary>
    public bool CurrentStepVisible { get; private set; }

    public MonthlyPassStep? CurrentSpecialStep { get; private set; }

    /// <summary>The band that stands before the next locked step; none when there is none.</summary>
    public RectTransform? NextStepDivisor { get; private set; }

    static MonthlyPassDataGetter Pass => ServiceLocator.MonthlyPassDataGetter;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        UpdatePass();
    }

    public void UpdatePass()
    {
        if (Pass.IsDirty || !Pass.Initialized)
            Pass.Reload(GraphicUpdate, showBlackOverlay: true);
        else
            GraphicUpdate();
    }

    public void GraphicUpdate()
    {
        if (IsDestroyed || Pass.CurrentStep is not { } current)
            return;
        var (isFirst, isNew) = (shownSteps is null, shownSteps != Pass.Steps);
        if (isNew)
            InitializePass();
        ShowHeader(current, isFirst);
        foreach (var track in tracks)
            track.Fill();
        if (isNew)
            StartRoutine(ComeToCurrentStep(isFirst));
        EvaluateAuthority(CheckAuthority());
    }

    public void CenterOnCurrentStep() => CenterOnCurrentStep(ScrollSeconds, null);

    public void CenterOnCurrentStep(double seconds, RectTransform? target)
    {
        if ((target ?? CurrentStep?.StepRect) is { } step)
            scroll.ScrollToCenter(step, (float)seconds);
        CurrentStep?.ShineStep();
    }

    public void CenterOnNextSpecialChest()
    {
        if (CurrentSpecialStep is null)
            return;
        scroll.ScrollToCenter(CurrentSpecialStep.StepRect, (float)ScrollSeconds);
        CurrentSpecialStep.ShineStep();
    }

    /// <summary>Tells how points are earned.</summary>
    public void OnBalloonClicked()
    {
        tutorial.CloseTutorial();
        if (!infoBalloon.SceneObject.ActiveSelf)
            infoBalloon.EnableBalloon(infoBalloon.Transform.Parent!, 0, 150, 0.15f);
    }

    /// <summary>To the dearest monthly table that the player can afford.</summary>
    public void OnPassTableButtonClicked()
    {
        var tables = ServiceLocator.GameTableCollection.OnOffer(SettingsController.Mode)
            .Where(static table => table.DivisionMaterial == DivisionMaterial.MonthlyPass).ToList();
        var wanted = tables.FindLast(static table =>
            table.HasStateFeature(TableStateFeature.Unlocked) && table.CoinCost <= (ServiceLocator.RuzuraDeze?.Coins ?? 0))
            ?? tables.FirstOrDefault();
        ServiceLocator.NavigationSystem.EnqueueNavigation(
            ChooseTablePanelScene.SceneName, new ChooseTableSceneContext(wanted?.ShortCode ?? ""));
    }

    public void NavigateToPurchasePass() =>
        Offer(MonthlyPassBuySceneController.GoldSceneName, Pass.MonthlyPassIAPVg, MonthlyPassChestType.Paid);

    public void NavigateToPurchaseExtraPass() => Offer(MonthlyPassBuySceneController.UltraSceneName,
        Pass.PassPurchased ? Pass.MonthlyExtraPassDiscountedIAPVg : Pass.MonthlyExtraPassIAPVg, MonthlyPassChestType.Extra);

    public void OnChestImagePressed(MonthlyPassChest chest)
    {
        tutorial.CloseTutorial();
        BalloonManager.Show(new BalloonParams(chest.Transform, new PrizeContainer(chest.Rewards))
        {
            Orientation = chest.ChestType switch
            {
                MonthlyPassChestType.Free => Orientation.Right,
                MonthlyPassChestType.Extra => Orientation.Left,
                _ => Orientation.Up,
            },
        });
    }

    public AuthorityResult CheckAuthority()
    {
        if (Pass.MonthHasEnded && !Pass.NoOpenChests)
            return AuthorityResult.StillRedeemableChests;
        if (!Pass.HasDoneTutorial && MonthlyPassSteps.Count > 0)
            return AuthorityResult.TutorialActive;
        var now = ServiceLocator.NowProvider.UtcNow;
        var month = string.Create(CultureInfo.InvariantCulture, $"{now.Month}{now.Year}");
        if (IsCompletedAnew(MonthlyPassChestType.Paid, "goldPassCompletedDate", month))
            return AuthorityResult.GoldPassCompleted;
        return IsCompletedAnew(MonthlyPassChestType.Free, "freePassCompletedDate", month)
            ? AuthorityResult.FreePassCompleted
            : AuthorityResult.None;
    }

    public void EvaluateAuthority(AuthorityResult due)
    {
        var navigation = ServiceLocator.NavigationSystem;
        switch (due)
        {
            case AuthorityResult.TutorialActive:
                tutorial.InitializeTutorial();
                break;
            case AuthorityResult.StillRedeemableChests:
                OfferLastChests().Forget();
                break;
            case AuthorityResult.FreePassCompleted or AuthorityResult.GoldPassCompleted or AuthorityResult.ExtraPassCompleted:
                navigation.EnqueueNavigation(MonthlyPassCompletedSceneController.SceneName, new MonthlyPassCompletedSceneContext(due switch
                {
                    AuthorityResult.FreePassCompleted => MonthlyPassChestType.Free,
                    AuthorityResult.GoldPassCompleted => MonthlyPassChestType.Paid,
                    _ => MonthlyPassChestType.Extra,
                }));
                break;
        }
    }

    protected override void OnEnable()
    {
        ServiceLocator.NavigationSystem.OnActiveSceneChanged += OnPopupLeft;
        Services.GetIfExists<ISorvelPurchasing>()?.OnPurchaseComplete += OnPaid;
        ListenWhileEnabled(scroll.OnValueChanged, OnScrollUpdate);
        base.OnEnable();
    }

    protected override void OnDisable()
    {
        ServiceLocator.NavigationSystem.OnActiveSceneChanged -= OnPopupLeft;
        Services.GetIfExists<ISorvelPurchasing>()?.OnPurchaseComplete -= OnPaid;
        base.OnDisable();
    }

    /// <summary>A month that is over can't be bought any more; the next one shows when its chests are taken.</summary>
    void Offer(string popup, string purchasable, MonthlyPassChestType track)
    {
        if (Pass.MonthHasEnded)
            UpdatePass();
        else
            ServiceLocator.NavigationSystem.EnqueueNavigation(
                popup, new MonthlyPassBuySceneController.MonthlyPassBuySceneContext(purchasable, track));
    }

    /// <summary>Whoever leads here from a popup is still asking for this screen, which would close what comes before it.</summary>
    async Task OfferLastChests()
    {
        await Frames.Next(this);
        ServiceLocator.NavigationSystem.EnqueueNavigation(MonthlyPassFinalRedeemSceneController.SceneName);
    }

    static bool IsCompletedAnew(MonthlyPassChestType track, string key, string month)
    {
        if (Preferences.GetString(key) == month || !Pass.Steps.All(step => step.ChestIs(track, MonthlyPassChestStatus.Redeemed)))
            return false;
        Preferences.SetString(key, month);
        return true;
    }

    void OnPopupLeft(string before, string now)
    {
        if (now == SceneObject.Scene.Name
            && before is MonthlyPassBuySceneController.GoldSceneName or MonthlyPassBuySceneController.UltraSceneName
                or MonthlyPassCompletedSceneController.SceneName)
            UpdatePass();
    }

    /// <summary>The popup that sold the pass may have been left before its payment went through.</summary>
    void OnPaid(OnPurchaseCompleteArgs args)
    {
        if (args.IsRecover)
            UpdatePass();
    }

    /// <summary>The steps are shown as they were told, so new data bring a new ladder.</summary>
    void InitializePass()
    {
        shownSteps = Pass.Steps;
        // A balloon of the tour would point at what is no longer there.
        tutorial.CloseTutorial();
        MonthlyPassSteps.Clear();
        SpecialSteps.Clear();
        scroll.Content!.Clear();
        (NextStepDivisor, nextStepUnlockTimer) = (null, null);
        var (locked, last) = (Pass.PassPurchased ? null : Pass.NextStepToUnblock, Pass.Steps[^1]);
        foreach (var step in Pass.Steps)
        {
            if (step == locked)
                BuildDivisor(step);
            else if (step == last)
                MonthlyPassScene.FinalPrize()(scroll.Content!);
            var view = MonthlyPassStep.Build()(scroll.Content!).GetComponent<MonthlyPassStep>()!;
            view.SceneObject.Name = $"step-{step.StepIndex + 1}";
            view.Fill(step, OnChestImagePressed, UnblockWithVideo,
                wayOn: Pass.NextStep(step.StepIndex + 1) is { } next && (next == locked || next == last)
                    ? MonthlyPassScene.DivisorHeight + MonthlyPassStep.Gap
                    : 0);
            MonthlyPassSteps.Add(view);
            if (step.ChestType != "default")
                SpecialSteps.Add(view);
        }

        CurrentStep = MonthlyPassSteps.Find(static view => view.MonthlyPassStepClientData.StepIndex == Pass.CurrentStep?.StepIndex);
    }

    void BuildDivisor(MonthlyPassStepClientData step)
    {
        NextStepDivisor =
            MonthlyPassScene.Divisor("pass_step_opens_in".GetLocalization(step.StepIndex + 1))(scroll.Content!).RectTransform!;
        nextStepUnlockTimer = NextStepDivisor.GetComponentInChildren<TimerController>(includeInactive: true)!;
        nextStepUnlockTimer.CountDownTo(step.TimeToUnlock);
        nextStepUnlockTimer.OnEndTimer.AddListener(OnTimerEnded);
    }

    void ShowHeader(MonthlyPassStepClientData current, bool isFirst)
    {
        var hasAllFree = Pass.Steps.All(static step => step.FreeStepIs(MonthlyPassChestStatus.Redeemed));
        var hasAllGold = Pass.Steps.All(static step => step.PaidStepIs(MonthlyPassChestStatus.Redeemed));
        freePassCompletedContainer.SetActive(hasAllFree && !hasAllGold);
        everythingCompletedContainer.SetActive(hasAllFree && hasAllGold && Pass.PassPurchased);
        passNotCompletedContainer.SetActive(!freePassCompletedContainer.ActiveSelf && !everythingCompletedContainer.ActiveSelf);
        var points = Pass.MonthlyPointsForMatches;
        passRequiredPointsText.Text = "pass_points_explanation".GetLocalization(points.victory, points.draw, points.loss);
        seasonHeaderBackground.Sprite = MonthlyPassAssets.Current;
        monthlyPassTitle.Text = (Pass.MonthlyPassHeader?.titleKey ?? "pass_title").GetLocalization();
        passLevelText.Text = (current.StepIndex + 1).ToString(CultureInfo.CurrentCulture);
        nextLevelText.Text =
            (current.Progress < current.PointsRequired ? "pass_to_step" : "pass_step_reached").GetLocalization(current.StepIndex + 1);
        passLevelPoints.Text = $"{current.Progress} / {current.PointsRequired}";
        passLevelSlider.UnitPerSecondSpeed = Math.Max(1, current.Progress) / SliderSeconds;
        passLevelSlider.UpdateGraphic(isFirst ? 0 : passLevelSlider.CurrentValue, Math.Max(1, current.PointsRequired));
        passLevelSlider.Target = current.Progress;
        seasonEndTimer.OnEndTimer.RemoveListener(OnTimerEnded);
        var isRunning = Pass.MonthEndDate > ServiceLocator.NowProvider.UtcNow;
        seasonEndTimer.SceneObject.SetActive(isRunning);
        if (!isRunning)
            return;
        seasonEndTimer.CountDownTo(Pass.MonthEndDate);
        seasonEndTimer.OnEndTimer.AddListener(OnTimerEnded);
    }

    void OnTimerEnded() => UpdateAfterPause().Forget();

    async Task UpdateAfterPause()
    {
        await Frames.Delay(PauseBeforeReload, this);
        UpdatePass();
    }

    /// <summary>The ladder has its places only after a frame.</summary>
    IEnumerator ComeToCurrentStep(bool isFirst)
    {
        yield return null;
        yield return null;
        if (tutorial.IsRunning)
            yield break;
        if (isFirst)
        {
            // From the foot of the ladder, while the screen comes.
            scroll.ScrollToCenter(MonthlyPassSteps[0].StepRect, 0);
            yield return new WaitForSeconds(ScrollSeconds);
        }

        CenterOnCurrentStep(isFirst ? ScrollSeconds : 0, null);
        OnScrollUpdate(default);
    }

    void UnblockWithVideo(MonthlyPassChest chest) => Unblock().Forget();

    async Task Unblock()
    {
        try
        {
            await Pass.UnblockChest();
        }
        catch (Exception error)
        {
            ExceptionHandler.HandleException(error);
            ToastManager.ShowLocalized("RequestError", ToastType.Error);
            return;
        }

        if (!IsDestroyed)
            UpdatePass();
    }
}
