using Harbinet.ConversionSystem;
using Harbinet.Events;
using Harbinet.NewHome;

namespace Zivazo;

public class BaseTutorialStep
{
    /// <summary>Shown only during its step.</summary>
    public SceneObject container = null!;
}

/// <summary>What the factory works with.</summary>
public sealed class CouponsTutorialStep0 : BaseTutorialStep
{
    public Image[] ingredientImages = [];
    public Transform templateSocket = null!;
}

/// <summary>The first coupon.</summary>
public sealed class CouponsTutorialStep1 : BaseTutorialStep
{
    public CouponsFactoryTutorialRecipe recipe = null!;
    public CanvasGroup cg = null!;
    public SceneObject hand = null!, label = null!;
}

/// <summary>Leads through one recipe, which only the game knows. At the end the server pays its coupon, once.</summary>
public sealed class CouponsFactoryTutorialSceneController : PopupSceneController
{
    public const string SceneName = "CouponsFactoryTutorialPopup";

    const string BalloonKey = "coupons_tutorial_base";
    const int ProductionSeconds = 10;

    public CouponFactoryDataGetter couponFactoryDataGetter = ServiceLocator.CouponsFactoryDataGetter;
    public Transform balloonTranf = null!, foxSocket = null!;
    public CanvasGroup balloonCg = null!;
    public TextLabel balloonText = null!;
    public Button continueBtn = null!;
    public float closeBalloonTime = 0.15f;
    public CouponFactoryRecipe tutorialRecipe = new() { id = "tutorial" };
    public ConversionSystemTutorialRecipe tutorialRunningRecipe = new() { bonuses = ["tutorial"] };
    public CouponsTutorialStep0 step0 = new();
    public CouponsTutorialStep1 step1 = new();

    List<BaseTutorialStep> _tutorialSteps = [];
    Dictionary<int, Func<Task>> _steps = [];
    bool _clicked;

    public void Continue() => _clicked = true;

    public void OpenBalloon(string locKey)
    {
        balloonCg.Alpha = 1;
        balloonText.Text = locKey.GetLocalization();
        balloonTranf.SceneObject.SetActive(true);
        balloonTranf.LocalScale = Vector3.Zero;
        balloonTranf.TweenScale(1, 0.25).SetDelay(0.5).SetEase(Ease.OutBack).SetTarget(this);
    }

    public void CloseBalloon() =>
        balloonCg.TweenFade(0, closeBalloonTime).SetTarget(this).OnComplete(() => balloonTranf.SceneObject.SetActive(false));

    protected override void OnStart()
    {
        base.OnStart();
        (_steps, _tutorialSteps) = (new() { [0] = DoStep0, [1] = DoStep1 }, [step0, step1]);
        step1.hand.SetActive(false);
        balloonTranf.SceneObject.SetActive(false);
        step1.label.SetActive(true);
        continueBtn.SceneObject.SetActive(false);
        CouponFactory.Current?.foxTemplate?.Build(foxSocket);
        DoTutorial().Forget();
    }

    async Task DoTutorial()
    {
        for (var i = 0; i < Math.Min(_steps.Count, _tutorialSteps.Count); i++)
        {
            foreach (var step in _tutorialSteps)
                step.container.SetActive(step == _tutorialSteps[i]);
            Log.Info($"Step {i} Start");
            OpenBalloon($"{BalloonKey}_{i}");
            await _steps[i]();
            CloseBalloon();
            await Frames.Delay(closeBalloonTime, this);
            Log.Info($"Step {i} End");
            continueBtn.SceneObject.SetActive(false);
        }

        var isDone = false;
        couponFactoryDataGetter.RedeemTutorialCoupon(_ => isDone = true);
        await Frames.Delay(5, this);
        await Frames.Until(() => isDone, this);
        ServiceLocator.NavigationSystem.EnqueueNavigation(BastilleEventPanelController.SceneName);
    }

    async Task DoStep0()
    {
        var press = CouponFactory.Current?.playableSmall?.Build(step0.templateSocket);
        press?.GetComponentInChildren<Animator>()?.SetTrigger(AnimatorParams.OnGoing);
        foreach (var (image, picture) in step0.ingredientImages.Zip(CouponFactory.Current?.ingredients ?? []))
            image.Sprite = picture;
        await Frames.Delay(2, this);
        continueBtn.SceneObject.SetActive(true);
        await Click();
    }

    async Task DoStep1()
    {
        var recipe = step1.recipe;
        Fill(firstInitialization: true, animate: false);
        await Frames.Delay(1.5, this);
        step1.hand.SetActive(true);
        await Click();

        step1.label.SetActive(false);
        step1.hand.SetActive(false);
        tutorialRunningRecipe.SetState(RecipeState.Running);
        tutorialRunningRecipe.SetEndDate(ProductionSeconds);
        Fill(firstInitialization: false, animate: true);
        await Click();

        tutorialRunningRecipe.SetState(RecipeState.Redeemable);
        Fill(firstInitialization: false, animate: true);
        recipe.recipeButton.SceneObject.SetActive(false);
        OpenBalloon($"{BalloonKey}_3");
        await Frames.Delay(1.5, this);
        recipe.recipeButton.SceneObject.SetActive(true);
        step1.hand.SetActive(true);
        await Click();

        step1.hand.SetActive(false);
        recipe.EnableCurrencySource(true);
        step1.cg.TweenFade(0, 0.5).SetDelay(1).SetTarget(this);
        UserInfoBarComponent.SetVisibility(UserInfoBarComponent.InfoBarVisibility.OnlyCurrency);

        void Fill(bool firstInitialization, bool animate) => recipe.Fill(
            tutorialRecipe, tutorialRunningRecipe, _ => Continue(), null, _ => Continue(), _ => Continue(),
            CouponFactory.Current?.playableSmall, firstInitialization, animate);
    }

    async Task Click()
    {
        _clicked = false;
        await Frames.Until(() => _clicked, this);
    }
}
