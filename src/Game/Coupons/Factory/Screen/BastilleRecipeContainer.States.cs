using System.Globalization;
using Harbinet.Events;
using Harbinet.Restaurant;

namespace Zivazo;

// What the card shows while its press waits, works, and has finished.
public partial class BastilleRecipeContainer
{
    static readonly Sprite Ready = Sprites.Get("ui/button-sun"), Covered = Sprites.Get("ui/button-sun-disabled"),
        Second = Sprites.Get("ui/button-teal");

    int shownSecond;
    Action? led;

    /// <summary>Kept for the tutorial, whose press no server knows.</summary>
    protected virtual ConversionSystemRecipe? Slot =>
        couponFactoryDataGetter.ActiveRecipes.FirstOrDefault(slot => slot.recipeId == RecipeId);

    public void SetRecipeStatus(bool animate)
    {
        if (Config is not { } config)
            return;
        couponPrize.Text = $"+{Array.Find(config.Rewards, static reward => reward.id == Coupons)?.amount ?? 0}";
        (RunningRecipe, var before) = (Slot, RecipePreviousStatus);
        RecipePreviousStatus = RunningRecipe?.State ?? RecipeState.Waiting;
        UpdateElements();
        var isChange = animate && RecipePreviousStatus != before;
        itemsContainer.SceneObject.SetActive(RecipePreviousStatus == RecipeState.Waiting);
        redeemable.SetActive(RecipePreviousStatus == RecipeState.Redeemable);
        switch (RecipePreviousStatus)
        {
            case RecipeState.Running:
                SetAnimatorTrigger(AnimatorParams.OnGoing);
                SetStatusStarted(isChange);
                break;
            case RecipeState.Redeemable:
                SetAnimatorTrigger(AnimatorParams.Concluded);
                SetStatusRedeemable(isChange);
                break;
            default:
                SetAnimatorTrigger(AnimatorParams.Idle);
                SetStatusNotStarted(isChange);
                break;
        }
    }

    public virtual void UpdateElements()
    {
        if (RecipePreviousStatus == RecipeState.Waiting)
            buttonText.Text = prepareKey.GetLocalization();
        videoIcon.SetActive(RecipePreviousStatus == RecipeState.Running && RunningRecipe is { CanWatchVideo: true });
        buttonText.RectTransform.Stretch(videoIcon.ActiveSelf ? 70 : 20, 0, 16, 0);
    }

    public void SetStatusNotStarted(bool animate)
    {
        recipeTimer.SetActive(false);
        // A covered button can still be pressed: it points at another press that could begin.
        Dress(CanStartRecipe() ? Ready : Covered, CanStartRecipe() ? Theme.OnSun : Theme.Muted);
        recipeButton.SceneObject.SetActive(true);
        if (animate || isButtonHidden)
            ShowMainButton();
        Lead(StartRecipeProduction);
        SetWaitingTime(null);
    }

    /// <param name="recipe">By default the card's own.</param>
    public void SetWaitingTime(ConversionRecipeConfig? recipe)
    {
        if ((recipe ?? Config) is not { } config)
            return;
        var time = TimeSpan.FromSeconds(config.BaseDuration);
        recipeTimerText.Text = string.Concat(Part(time.Hours, "h"), Part(time.Minutes, "m"), Part(time.Seconds, "s"));

        static string Part(int count, string unit) => count >= 1 ? string.Create(CultureInfo.InvariantCulture, $"{count}{unit}") : "";
    }

    public void SetStatusStarted(bool animate)
    {
        buttonText.Text = watchVideoKey.GetLocalization();
        recipeTimer.SetActive(true);
        Dress(Second, Color.White);
        SetWaitingTime(null);
        StartProductionTimer();
        led = null;
        var canShorten = RunningRecipe is { CanWatchVideo: true };
        recipeButton.SceneObject.SetActive(canShorten);
        if (!canShorten)
            return;
        if (animate || isButtonHidden)
            ShowMainButton();
        Lead(WatchVideo);
    }

    public virtual void StartProductionTimer()
    {
        if (RunningRecipe is null || Config is null)
            return;
        ShowWhatIsLeft();
        CountTo(RunningRecipe.TimeForRedeem);
    }

    public void SetStatusRedeemable(bool animate)
    {
        buttonText.Text = redeemRecipeKey.GetLocalization();
        recipeTimer.SetActive(false);
        SetWaitingTime(null);
        Dress(Ready, Theme.OnSun);
        Log.Info("Set anim Concluded");
        SetAnimatorTrigger(AnimatorParams.Concluded);
        recipeButton.SceneObject.SetActive(true);
        if (animate || isButtonHidden)
            ShowMainButton();
        Lead(RedeemRecipe);
        if (animator?.GetBehaviours<StateMachineBehaviourLifeCycleEvents>().FirstOrDefault() is not { } concluded)
            return;
        concluded.ExitEvent.RemoveAllListeners();
        concluded.ExitEvent.AddListener(_ =>
        {
            CanRedeem = true;
            concluded.ExitEvent.RemoveAllListeners();
        });
    }

    public void SetAnimatorTrigger(string trigger)
    {
        animator?.ResetTriggers();
        animator?.SetTrigger(trigger);
    }

    /// <summary>The main button does what the press's state asks for.</summary>
    public void Press() => led?.Invoke();

    /// <summary>Points the player to it.</summary>
    public void PopMainButton()
    {
        Tweens.Kill(recipeButtonTransform);
        recipeButtonTransform.LocalScale = Vector3.One;
        recipeButtonTransform.TweenPunchScale(new Vector3(0.1f), 0.3, 0, 0).SetEase(popUpCurve);
    }

    public void HideMainButton()
    {
        isButtonHidden = true;
        recipeButtonTransform.LocalScale = Vector3.One;
        recipeButtonTransform.TweenScale(0, popDownDuration).SetEase(popDownCurve);
    }

    public void ShowMainButton()
    {
        isButtonHidden = false;
        Tweens.Kill(recipeButtonTransform);
        recipeButtonTransform.LocalScale = Vector3.Zero;
        recipeButtonTransform.TweenScale(1, popUpDuration).SetEase(popUpCurve);
    }

    public void BlockMainButton(bool isBlocked) => recipeButton.Interactable = !isBlocked;

    public Task HideRecipe() => Frames.Delay(popDownDuration + 1, this);

    protected void CountTo(DateTime end)
    {
        recipeTimerController.OnEndTimer.RemoveAllListeners();
        recipeTimerController.OnEndTimer.AddListener(OnProductionEnded);
        recipeTimerController.Initialize(end, reset: true);
        recipeTimerController.StartTimer(runningTimerText);
    }

    /// <summary>The bar moves once a second, so that a still screen stays cheap.</summary>
    protected override void OnUpdate()
    {
        if (RecipePreviousStatus == RecipeState.Running && (int)Time.Now != shownSecond)
            ShowWhatIsLeft();
    }

    void ShowWhatIsLeft()
    {
        if (RunningRecipe is null || Config is not { } config)
            return;
        shownSecond = (int)Time.Now;
        var left = (RunningRecipe.TimeForRedeem - ServiceLocator.NowProvider.UtcNow).TotalSeconds / config.BaseDuration;
        timerSlider.UpdateGraphic((float)Math.Clamp(left, 0, 1), 1);
    }

    void Lead(Action pressed) => led = pressed;

    void Dress(Sprite face, Color ink)
    {
        ((Image)recipeButton.TargetGraphic!).Sprite = face;
        recipeButton.GetComponentInChildren<ButtonFace>(includeInactive: true)!.SetInk(ink);
    }
}
