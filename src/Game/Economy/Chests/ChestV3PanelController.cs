using System.Collections;
using Harbinet.Economy;
using Harbinet.Home;
using static Harbinet.NewHome.InfoBar;

namespace Harbinet.NewHome.RedeemChestPanel;

/// <summary>
/// Opens a chest card by card, shows all of it once more if that is more than one card, and lets the gains fly when the player goes on.
/// </summary>
public sealed class ChestV3PanelController : PanelSceneController
{
    const float InitialDelay = 0.15f;
    const float SkipDelay = 0.6f;
    const float PacketFirstDelay = 0.3f;
    const float RecapFade = 0.5f;
    const float BigCardScale = 1.84f;

    /// <summary>How long all prizes stay in sight for whoever has skipped them.</summary>
    const float SkippedRecapTime = 2.5f;

    /// <summary>More small cards than this don't fit without scrolling.</summary>
    const int CardsInSight = 8;

    public Image chestGlow = null!;
    public Transform chestSocket = null!;
    public RectTransform prizeCardSocket = null!;
    public ScrollRect prizesScroll = null!;
    public FinalRecapPanel finalRecapPanel = null!;
    public TextLabel prizeText = null!;
    public Transform ribbon = null!;

    /// <summary>The whole screen, as "tap to continue".</summary>
    public Button skipButton = null!;

    public CanvasGroup tapHint = null!;
    public SceneObject skipAllButton = null!;
    public SceneObject continueButton = null!;

    /// <summary>Ribbon, cards and buttons: what goes before the gains fly.</summary>
    public CanvasGroup stage = null!;

    public Celebration celebration = null!;

    ChestV2Context? chestContext;
    AnimatedChest? chestInstance;
    List<AggregatedChestPrize> aggregatedPrizes = [];
    int currentPrize;
    Step step;
    bool isRedeemed;

    enum Step { Revealing, Recap, Closing }

    public bool IsPrizesFinished => currentPrize >= aggregatedPrizes.Count;

    bool IsPacket => chestContext!.ChestData?.containerType == ContainerType.Miscellaneous;

    /// <summary>What comes out at once needs neither skipping nor a second look.</summary>
    bool IsSingle => aggregatedPrizes.Count == 1;

    static CurrencyGainedAnimationsController Gains => ServiceLocator.CgaController;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        Redeem();
        StopAllRoutines();
        AllowTap(false);
        chestContext = context as ChestV2Context;
        step = Step.Revealing;
        currentPrize = 0;
        isRedeemed = false;
        aggregatedPrizes = chestContext?.Revealed ?? [];
        if (chestContext is null)
            ServiceLocator.NavigationSystem.EnqueueNavigationBack();
        else
            StartRoutine(Begin());
    }

    public override BackButtonData GetBackCustomData() =>
        new(IsPrizesFinished || step != Step.Revealing ? BackBehaviour.Default : BackBehaviour.Blocked, HomePanelController.SceneName);

    public void OnChestPressed()
    {
        if (IsPrizesFinished)
        {
            ShowPrizesRecap();
            return;
        }

        AllowTap(false);
        chestInstance!.SetClicked();
        StartRoutine(Reveal(IsPacket && currentPrize == 0 ? PacketFirstDelay : 0));
    }

    public void OnSkipAllPressed()
    {
        if (step != Step.Revealing)
            return;
        ShowPrizesRecap();
        StartRoutine(GoOn());

        IEnumerator GoOn()
        {
            yield return new WaitForSeconds(SkippedRecapTime);
            GoBack();
        }
    }

    public void GoBack()
    {
        if (step != Step.Recap)
            return;
        step = Step.Closing;
        StartRoutine(Leave());
    }

    /// <summary>The back key leaves without the closing, but not without what it does.</summary>
    protected override void OnDisable()
    {
        if (ServiceLocator.HasInstance)
            Redeem();
        base.OnDisable();
    }

    IEnumerator Begin()
    {
        Gains.Wait = true;
        QueueIngredientFlights();
        SetBar(InfoBarVisibility.CompleteHide);
        chestSocket.Clear();
        ClearCards();
        stage.Alpha = 1;
        ribbon.SceneObject.SetActive(false);
        skipAllButton.SetActive(false);
        continueButton.SetActive(false);
        yield return new WaitForSeconds(InitialDelay);

        skipAllButton.SetActive(!IsSingle);
        skipAllButton.Transform.TweenPunchScale(new Vector3(0.15f), 0.2f, 0, 0);
        chestInstance = (chestContext!.ChestTemplate ?? TemplateOf(chestContext.ChestData ?? new())).Instantiate(chestSocket);
        chestInstance.SetEnter(opens: !IsPacket);
        yield return new WaitForSeconds(AnimatedChest.EnterTime);

        if (IsPacket)
            AllowTap(true);
        else if (IsPrizesFinished)
            ShowPrizesRecap();
        else
            yield return Reveal(0);
    }

    static ChestAnimatedTemplate TemplateOf(ChestDataConfig look) =>
        ServiceLocator.NewChestsManager.GetAnimatedTemplate(look.containerType, look.league, look.chestBundleType);

    /// <summary>Ingredients are seen on their cards; only what goes on to the race flies.</summary>
    void QueueIngredientFlights()
    {
        Gains.RemoveAnimationsOfType(CurrencyType.Ingredients);
        if (aggregatedPrizes.Find(group => group.RedeemableType == RedeemableType.HorseRaceIngredientDonation) is { } donation)
            Gains.AddDonationAnimation(ServiceLocator.RaceManager.KnownIngredient, donation.Prizes[0].Amount, null);
    }

    IEnumerator Reveal(float delay)
    {
        if (delay > 0)
            yield return new WaitForSeconds(delay);
        var group = aggregatedPrizes[currentPrize++];
        ClearCards();
        if (group.IsSmall)
            RedeemRow.FillRows(finalRecapPanel.content, group.Prizes, RedeemRow.SmallCards);
        else
            PopOutOfChest(group.Prizes[0]);
        if (group.Prizes.Count > CardsInSight)
            prizesScroll.TweenVerticalNormalizedPosition(0, 1.6f).SetDelay(0.5f).SetEase(Ease.InOutQuad);
        ShowTitle(group.GetLocalizedPrize());
        // The first comes out while the chest still sounds of its opening.
        celebration.Cheer(silently: currentPrize == 1);
        yield return new WaitForSeconds(SkipDelay);

        AllowTap(!IsSingle);
        if (!IsSingle)
            yield break;
        step = Step.Recap;
        continueButton.SetActive(true);
    }

    void PopOutOfChest(Prize prize)
    {
        var card = ChestPrizeCard.Card(BigCardScale)(prizeCardSocket).GetComponent<ChestPrizeCard>()!;
        card.startOffset = card.prizeTransform.InverseTransformPoint(chestSocket.Position.AsVector2());
        card.PopCard(prize, 0);
    }

    void ShowPrizesRecap()
    {
        if (step != Step.Revealing)
            return;
        step = Step.Recap;
        StopAllRoutines();
        AllowTap(false);
        ClearCards();
        chestInstance?.SetClicked();
        skipAllButton.SetActive(false);
        continueButton.SetActive(true);
        ShowTitle("chest_recap_title".GetLocalization());
        finalRecapPanel.Fill(aggregatedPrizes);
        celebration.Cheer();
        stage.Alpha = 0;
        stage.TweenFade(1, RecapFade);
    }

    IEnumerator Leave()
    {
        Tweens.Kill(stage);
        stage.TweenFade(0, 0.2f);
        celebration.PutOut();
        SetBar(InfoBarVisibility.OnlyCurrency);
        yield return new WaitForSeconds(0.2f);

        Gains.Wait = false;
        yield return new WaitForSeconds(aggregatedPrizes.Count(group => group.RedeemableType <= RedeemableType.SeasonCoupons));

        Redeem();
        // The chest stays until the screen goes, which would be empty without it.
        yield return new WaitForSeconds(1 - AnimatedChest.ExitTime);
        chestInstance?.SetExit();
        chestGlow.TweenFade(0, AnimatedChest.ExitTime);
        yield return new WaitForSeconds(AnimatedChest.ExitTime);

        chestContext!.NavigateOn(this);
    }

    void Redeem()
    {
        if (chestContext is null || isRedeemed)
            return;
        isRedeemed = true;
        Gains.Wait = false;
        if (chestContext.RedeemAction is { } action)
            ExceptionHandler.Guard(action);
    }

    void SetBar(InfoBarVisibility mode)
    {
        visibilityP = visibilityL = mode;
        UserInfoBarComponent.SetVisibility(mode);
    }

    void ShowTitle(string title)
    {
        prizeText.Text = title;
        ribbon.SceneObject.SetActive(title.Length > 0);
        Tweens.Kill(ribbon);
        ribbon.LocalScale = new Vector3(0.4f, 0.8f, 1);
        ribbon.TweenScale(1, 0.35f).SetEase(Ease.OutBack);
    }

    void AllowTap(bool allowed)
    {
        skipButton.Interactable = allowed;
        Tweens.Kill(tapHint);
        tapHint.TweenFade(allowed ? 1 : 0, 0.2f);
    }

    void ClearCards()
    {
        prizeCardSocket.Clear();
        finalRecapPanel.content.Clear();
        Tweens.Kill(prizesScroll);
        prizesScroll.VerticalNormalizedPosition = 1;
    }
}
