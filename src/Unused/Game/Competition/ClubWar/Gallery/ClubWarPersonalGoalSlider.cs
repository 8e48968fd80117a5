using Harbinet.Competition;
using Harbinet.Events;

namespace Harbinet.ClubWars;

/// <summary>
/// One goal among several: a bar between two scores, with a gift at its end. Only one of them tells at a time what is in it.
/// </summary>
public sealed class ClubWarPersonalGoalSlider : Component
{
    /// <summary>The gift of that goal was tapped.</summary>
    public static event Action<ClubWarPersonalGoalSlider>? onPrizeClicked;

    const int FewIds = 3;

    public Slider slider = null!;
    public SceneObject redeemedCheck = null!, redeemablePrize = null!, redeemablePrizeRays = null!, prizeContentBalloon = null!;
    public float prizeContentBalloonShowDuration = 4, sliderFillDuration = 0.5f;
    public Button prizeButton = null!;
    public TextLabel prizeScoreText = null!;
    public RectTransform giftTransform = null!, balloonGridTransform = null!;
    public List<PersonalGoalCurrency> personalGoalCurrencies = [];
    public GiftHop giftAnimator = null!;

    Action<ClubWarPersonalGoalSlider> onRedeemPrize = null!;
    Action<ClubWarPersonalGoalSlider, int> onSliderCompleted = null!;
    IGoalsStep personalGoalsStep = null!;
    int minValue, maxValue;
    bool isLast, completed;
    PersonalGoalsSliderStatus status;
    Tween? filling;

    public int Index { get; private set; }

    public PersonalGoalsSliderStatus Status
    {
        get => status;
        set
        {
            status = value;
            redeemedCheck.SetActive(value == PersonalGoalsSliderStatus.Redeemed);
            redeemablePrize.SetActive(value != PersonalGoalsSliderStatus.Redeemed);
            redeemablePrizeRays.SetActive(value == PersonalGoalsSliderStatus.Redeemable);
            if (value == PersonalGoalsSliderStatus.Redeemable)
                AnimatePrize();
        }
    }

    public bool Completed
    {
        get => completed;
        set
        {
            if (completed)
                return;
            completed = value;
            if (value)
                onSliderCompleted(this, maxValue);
        }
    }

    public static Element Build() => Driven<ClubWarPersonalGoalSlider>(static goal => Area(
        Picture("ui/progress-track-dark").Bottom(40, 30).Containing(Area(Picture("ui/progress-mint").Fill().Named("fill")).Inset(4))
            .With<Slider>(bar => (goal.slider, bar.Interactable, bar.IsTabStop) = (bar, false, false))
            .Do(static built => built.GetComponent<Slider>()!.FillRect = built.Find("fill")!.RectTransform),
        Point().At(new Vector2(1, 0), -40, 50).Containing(
            Picture("ui/glow").Size(230, 230).At(new Vector2(0.5f), 0, 62).Do(built => goal.redeemablePrizeRays = built),
            Icon("chests/gift-medium", 130).At(new Vector2(0.5f), 0, 76).Named("gift")
                .Pressable(goal.OnPrizeClicked).With<GiftHop>(hop => goal.giftAnimator = hop)
                .Out<Button>(button => goal.prizeButton = button)
                .Do(built => (goal.giftTransform, goal.redeemablePrize) = (built.RectTransform!, built)),
            Picture("ui/step-current").Size(70, 73).At(new Vector2(0.5f)).Containing(
                Text("", 30, Theme.OnSun, FontWeight.ExtraBold).Fill(6, 6, 6, 6).Out<TextLabel>(text => goal.prizeScoreText = text)),
            Picture("ui/step-done").Size(70, 73).At(new Vector2(0.5f)).Do(built => goal.redeemedCheck = built),
            Picture("ui/balloon").Size(300, 150).At(new Vector2(0.5f), 0, 230).Hidden()
                .Do(built => (goal.prizeContentBalloon, goal.balloonGridTransform) = (built, built.RectTransform!))
                .Containing(Row(0, [.. Enumerable.Range(0, FewIds)
                    .Select(_ => PersonalGoalCurrency.Build().Out<PersonalGoalCurrency>(goal.personalGoalCurrencies.Add))])
                    .Fill(10, 10, 10, 0)))));

    public void InitSlider(
        int min, int max, int currentValue, int index, bool isLast, IGoalsStep step, Action<ClubWarPersonalGoalSlider, int> completedAction,
        Action<ClubWarPersonalGoalSlider> redeemAction)
    {
        giftAnimator.Enabled = false;
        minValue = min;
        maxValue = max;
        Index = index;
        this.isLast = isLast;
        personalGoalsStep = step;
        onSliderCompleted = completedAction;
        onRedeemPrize = redeemAction;
        (slider.MinValue, slider.MaxValue, slider.Value) = (min, max, Math.Min(currentValue, max));
        completed = currentValue >= max;
        giftTransform.LocalScale = new Vector3(isLast ? 1.1f : 1);
        prizeScoreText.Text = CoreEngineFormatter.FormatNumber(max);
        AssignStatus();
        AssignGiftPrizes(step.Rewards);
    }

    public bool IsCurrent(int score) => score >= minValue && (isLast || score < maxValue);

    /// <summary>Reaching the end counts once, however often the bar is filled.</summary>
    public void FillSliderSpecific(int value)
    {
        if (completed)
            return;
        filling?.Kill();
        if (completed)
            return;
        filling = slider.TweenValue(Math.Min(value, maxValue), sliderFillDuration).SetEase(Ease.Linear).SetTarget(this)
            .OnEnd(() => CheckSliderCompleted(value));
    }

    public void CheckSliderCompleted(int value)
    {
        if (value < slider.MaxValue || completed)
            return;
        Completed = true;
        AssignStatus();
    }

    public void AnimatePrize() => giftAnimator.Enabled = true;

    /// <summary>A goal that was reached has a gift to take.</summary>
    public void AssignStatus() => Status = completed ? PersonalGoalsSliderStatus.Redeemable : PersonalGoalsSliderStatus.ToReach;

    public void AssignGiftPrizes(RewardAmount[] rewards)
    {
        string[] ids = [.. rewards.Select(static reward => reward.id).Distinct()];
        foreach (var (place, cell) in personalGoalCurrencies.Index())
            cell.Fill(ids.ElementAtOrDefault(place) ?? "", 0);
        balloonGridTransform.SetSize(Axis.Horizontal, ids.Length < FewIds ? 240 : 360);
    }

    public void OnPrizeClicked()
    {
        if (status == PersonalGoalsSliderStatus.Redeemable)
            RedeemPersonalGoal();
        else if (status == PersonalGoalsSliderStatus.ToReach)
            OpenBalloon();
    }

    public void RedeemPersonalGoal() => onRedeemPrize(this);

    public void DeactivateButton() => prizeButton.Interactable = false;

    /// <summary>A second tap closes it.</summary>
    public void OpenBalloon()
    {
        onPrizeClicked?.Invoke(this);
        if (prizeContentBalloon.ActiveSelf)
        {
            CloseBalloon(0);
            return;
        }

        prizeContentBalloon.SetActive(true);
        Tweens.Kill(prizeContentBalloon.Transform);
        prizeContentBalloon.Transform.LocalScale = Vector3.One;
        prizeContentBalloon.Transform.DOPunchScaleExtension(0.1f, 0.2f, Ease.OutBack, () => CloseBalloon(prizeContentBalloonShowDuration));
    }

    public void CloseBalloon(float delay)
    {
        Tweens.Kill(prizeContentBalloon.Transform);
        prizeContentBalloon.Transform.TweenScale(0, 0.1).SetDelay(delay).OnComplete(() => prizeContentBalloon.SetActive(false));
    }

    public void CheckBalloon(ClubWarPersonalGoalSlider other)
    {
        if (other != this && prizeContentBalloon.ActiveSelf)
            CloseBalloon(0);
    }

    protected override void OnEnable()
    {
        onPrizeClicked += CheckBalloon;
        PersonalGoalsController.onSliderMoved += CloseBalloon;
    }

    protected override void OnDisable()
    {
        onPrizeClicked -= CheckBalloon;
        PersonalGoalsController.onSliderMoved -= CloseBalloon;
    }
}
