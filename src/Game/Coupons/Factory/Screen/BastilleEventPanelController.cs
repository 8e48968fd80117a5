using System.Collections;
using Harbinet.Events;
using Harbinet.Zivazo.InsufficientFunds;

namespace Zivazo;

/// <summary>The print shop: three presses, the table that brings what they need, and what comes after the event.</summary>
public sealed class BastilleEventPanelController : PanelSceneController
{
    public const string SceneName = "BastilleEventPanel";

    public CouponFactoryDataGetter couponFactoryDataGetter = ServiceLocator.CouponsFactoryDataGetter;

    /// <summary>In the order of the recipes.</summary>
    public List<BastilleRecipeContainer> recipeContainers = [];

    public TextLabel eventTimerText = null!, tableFeeText = null!, nextEventText = null!;
    public TimerController eventTimer = null!;
    public Transform nextEventBalloon = null!;
    public RectTransform backgroundContainer = null!;
    public Image nextEventBox = null!, nextEventImage = null!, tableFrame = null!;
    public TextLabel[] texts = [], titleTexts = [], couponCounterTexts = [];
    public Image[] tableInfoFrames = [];
    public AuthorityRunner panelEnterAuthorityRunner = null!;

    bool isShown;

    static INavigationSystem Navigation => ServiceLocator.NavigationSystem;

    public void Init()
    {
        if (couponFactoryDataGetter.HasDoneTutorial)
            panelEnterAuthorityRunner.Run(new EnterPanel());
        else
            Navigation.EnqueueNavigation(CouponsFactoryTutorialSceneController.SceneName);
        InitRecipes(firstInitialization: true, animate: false);
        nextEventBalloon.SceneObject.SetActive(false);
        InitEventTimer();
        InitBundle();
    }

    public void InitRecipes(bool firstInitialization, bool animate)
    {
        foreach (var (card, recipe) in recipeContainers.Zip(couponFactoryDataGetter.Configuration.recipes))
            card.Fill(recipe, couponFactoryDataGetter.ActiveRecipes.FirstOrDefault(slot => slot.recipeId == recipe.id),
                OnRecipeStartProduction, OnRecipeVideoWatch, OnRecipeEndProduction, OnRecipeRedeemed,
                CouponFactory.Current?.PressFor(card.recipeSize), firstInitialization, animate);
    }

    public void ReloadAllRecipes(bool firstInitialization, bool animate) => InitRecipes(firstInitialization, animate);

    public void InitEventTimer()
    {
        eventTimer.OnEndTimer.RemoveAllListeners();
        eventTimer.OnEndTimer.AddListener(LeaveOnceOnTop);
        eventTimer.Initialize(couponFactoryDataGetter.PlayabilityInterval.To, reset: true);
        eventTimer.StartTimer(eventTimerText);
    }

    /// <summary>The season's look.</summary>
    public void InitBundle()
    {
        nextEventText.Text = $"<nobr>{"name_and_value".GetLocalization("ComingSoon".GetLocalization(), "").TrimEnd()}</nobr>"
            + $"<size=120%><br>{couponFactoryDataGetter.NextEventNameLocKey.GetLocalization()}";
        nextEventImage.Sprite = Sprites.Get(couponFactoryDataGetter.NextEventType switch
        {
            NextEventType.ClubWar => "icons/war-shield",
            NextEventType.Tournament => "icons/trophy",
            _ => "icons/flag",
        });
        tableFeeText.Text =
            $"{"bet".GetLocalization()} {CoreEngineFormatter.FormatNumber(couponFactoryDataGetter.GetTable()?.TokenCost ?? 0)} <sprite name=\"tokens\">";
        if (CouponFactory.Current is not { } look)
            return;
        if (backgroundContainer.ChildCount == 0)
            look.background?.Build(backgroundContainer);
        nextEventBox.Sprite = look.eventBox;
        (tableFrame.Sprite, tableFrame.ImageType) =
            (look.tableContainer, look.tableContainerIsSliced ? ImageType.Sliced : ImageType.Simple);
        foreach (var frame in tableInfoFrames)
            frame.Sprite = look.tableInfoContainer;
        Paint(texts, look.textColor);
        Paint(titleTexts, look.titlesColor);
        Paint(couponCounterTexts, look.couponCounterTextColor);
    }

    public void Play()
    {
        if (couponFactoryDataGetter.GetTable() is not { } table)
            return;
        table.TableTemplate = CouponFactory.Current?.table;
        if (FundsController.ShouldShowNotEnoughCurrenciesPopup(table, SceneObject.Scene.Name, null, 1))
            return;
        Navigation.NavigateImmediate(
            WaitingRoomPanelSceneController.SceneName,
            new WaitingRoomSceneContext(isChooseTableMatch: false) { GameTable = table, matchType = MatchType.COUPON_FACTORY });
    }

    public void OnRecipeStartProduction(BastilleRecipeContainer card)
    {
        if (card.RecipeId == "")
            return;
        if (!card.CanStartRecipe())
        {
            recipeContainers.Find(other => other != card && other.RunningRecipe is { State: RecipeState.Waiting } && other.CanStartRecipe())
                ?.PopMainButton();
            return;
        }

        if (FundsController.ArePricesOutdated())
            return;
        BlockButtons(true);
        card.HideMainButton();
        couponFactoryDataGetter.StartRecipe(card.RecipeId, _ => ShowAfter(card).Forget());
    }

    public void OnRecipeVideoWatch(BastilleRecipeContainer card)
    {
        if (card.RecipeId != "" && card.RunningRecipe is { } running)
            Navigation.NavigateImmediate(BastilleEventVideoSceneController.SceneName, new BastilleEventVideoContext(running));
    }

    public void OnRecipeEndProduction(BastilleRecipeContainer card) => InitRecipes(firstInitialization: false, animate: true);

    public void OnRecipeRedeemed(BastilleRecipeContainer card) => StartRoutine(Redeem(card));

    /// <summary>A tap on the box of the next event.</summary>
    public void ShowBalloon()
    {
        Tweens.Kill(nextEventBalloon);
        nextEventBalloon.SceneObject.SetActive(true);
        nextEventBalloon.LocalScale = Vector3.One;
        nextEventBalloon.TweenPunchScale(new(0.15f), 0.2, 0, 0).SetEase(Ease.OutBack);
        nextEventBalloon.TweenScale(0, 0.15).SetDelay(5).SetEase(Ease.InCubic).OnComplete(HideNextEventBalloon);
    }

    public void HideNextEventBalloon() => nextEventBalloon.SceneObject.SetActive(false);

    public void HideAllParticles() => recipeContainers.ForEach(static card => card.HideAllParticles());

    protected override void OnStart()
    {
        base.OnStart();
        Init();
        isShown = true;
    }

    /// <summary>The popup that has gone may have made a press faster.</summary>
    protected override void OnActiveSceneChanged(Scene? oldScene, Scene newScene)
    {
        base.OnActiveSceneChanged(oldScene, newScene);
        if (isShown && !IsDestroyed && newScene == SceneObject.Scene)
            InitRecipes(firstInitialization: false, animate: false);
    }

    async Task ShowAfter(BastilleRecipeContainer card)
    {
        if (IsDestroyed)
            return;
        await card.HideRecipe();
        BlockButtons(false);
        InitRecipes(firstInitialization: false, animate: true);
    }

    IEnumerator Redeem(BastilleRecipeContainer card)
    {
        while (!card.CanRedeem)
            yield return null;
        if (card.RecipeId == "")
            yield break;
        BlockButtons(true);
        var hold = ServiceLocator.CgaController.Hold(this);
        couponFactoryDataGetter.RedeemRecipe(card.RecipeId, isPaid =>
        {
            if (IsDestroyed)
                return;
            // The coupons start at the press, whose field is gone afterwards.
            card.EnableCurrencySource(isPaid);
            hold.Release();
            card.EnableCurrencySource(false);
            BlockButtons(false);
            InitRecipes(firstInitialization: false, animate: true);
            if (isPaid)
                card.DoRedeemAnimation();
        });
    }

    void BlockButtons(bool isBlocked) => recipeContainers.ForEach(card => card.BlockMainButton(isBlocked));

    static void Paint(TextLabel[] labels, Color color)
    {
        foreach (var label in labels)
        {
            label.Color = color;
            label.Shadow = color is { R: 1, G: 1, B: 1 } ? Theme.WhiteTextShadow : null;
        }
    }
}
