using BalloonSystem;
using Harbinet.Competition;
using Harbinet.Economy;

namespace Harbinet.Events;

public enum PersonalGoalsSliderStatus
{
    Redeemed = 0,
    Redeemable = 1,
    ToReach = 2,
}

/// <summary>One goal on the strip: it fills from the goal before it up to its own score, where its gift stands.</summary>
public sealed class PersonalGoalsSlider : Component
{
    const float GiftSize = 100;

    /// <summary>How far before the end of its part of the strip a gift stands. The next bar begins at its sign.</summary>
    const float GiftPlace = 75;

    const float SignRadius = 34;
    const float LastGiftScale = 1.1f;
    const float ShownFrom = 0.9f;
    const float AlphaOnceRedeemed = 0.4f;

    public RectTransform sliderTransform = null!, fillTransform = null!, giftTransform = null!;
    public Transform balloonSocket = null!;
    public Slider slider = null!;
    public SceneObject redeemedCheck = null!, redeemablePrize = null!, redeemablePrizeRays = null!;
    public Image prizeImage = null!;
    public Button prizeButton = null!;
    public TextLabel prizeScoreText = null!;
    public float sliderFillDuration = 0.3f;
    public PersonalGoalsDataGetter personalMissionDataGetter = ServiceLocator.HorseRaceGoalsDataGetter;
    public SceneInputReceiver sceneInputReceiver = null!;

    public GiftHop giftAnimator = null!;

    readonly List<(CanvasGroup Group, float Alpha)> _canvasGroupList = [];
    RacePanelControllerV2? racePanelController;
    HeaderFiller? headerFiller;
    Action<PersonalGoalsSlider> onRedeemPrize = null!;
    Action<PersonalGoalsSlider, float> onSliderCompleted = null!;
    Action<PersonalGoalsSlider, float, bool> onSliderUpdated = null!;
    RewardAmount[] rewards = [];
    IGoalsStep personalGoalsStep = null!;
    int minValue, maxValue;
    bool isLast, dragging, completed;
    PersonalGoalsSliderStatus status;
    RectTransform track = null!;
    Tween? filling;

    public int Index { get; private set; }

    public bool Completed => completed;

    public IGoalsStep PersonalGoalsStep => personalGoalsStep;

    public RectTransform FillTransform => fillTransform;

    /// <summary>Where its middle lies on the strip.</summary>
    public float SliderGlobalAnchorPosition => sliderTransform.AnchoredPosition.X + sliderTransform.Width / 2;

    public PersonalGoalsSliderStatus Status
    {
        get => status;
        set
        {
            status = value;
            redeemedCheck.SetActive(value == PersonalGoalsSliderStatus.Redeemed);
            redeemablePrize.SetActive(value != PersonalGoalsSliderStatus.Redeemed);
            var alpha = value == PersonalGoalsSliderStatus.Redeemed ? AlphaOnceRedeemed : 1;
            (prizeScoreText.Color, prizeImage.Color) = (prizeScoreText.Color.WithAlpha(alpha), prizeImage.Color.WithAlpha(alpha));
            giftAnimator.Enabled = value == PersonalGoalsSliderStatus.Redeemable;
            ShowRays();
        }
    }

    /// <summary>The strip gives it its width; it needs a height of 190.</summary>
    public static Element Build() => Driven<PersonalGoalsSlider>(static it => Area(
            Picture("ui/progress-track-dark").Bottom(36, 30).Do(built => it.slider = Filled(it, it.track = built.RectTransform!)),
            Point().At(new Vector2(1, 0), -GiftPlace, 48).Containing(
                Picture("ui/glow").Size(230, 230).At(new Vector2(0.5f), 0, 62).Do(built => it.redeemablePrizeRays = built),
                Area().Size(GiftSize, GiftSize).At(new Vector2(0.5f), 0, 62).Do(built => it.giftTransform = built.RectTransform!)
                    .With<Image>(gift => (it.prizeImage, gift.PreserveAspect, gift.RaycastTarget) = (gift, true, false))
                    .With<GiftHop>(hop => it.giftAnimator = hop),
                Picture("ui/step-current").Size(64, 67).At(new Vector2(0.5f)).Do(built => it.redeemablePrize = built),
                Text("", 28, Theme.OnSun, FontWeight.ExtraBold).Size(58, 40).At(new Vector2(0.5f))
                    .Out<TextLabel>(text => it.prizeScoreText = text),
                Picture("ui/step-done").Size(64, 67).At(new Vector2(0.5f)).Do(built => it.redeemedCheck = built),
                Point().At(new Vector2(0.5f), -GiftSize / 2, 62).Do(built => it.balloonSocket = built.Transform),
                Area().Size(150, 170).At(new Vector2(0.5f), 0, 44).Named("gift").Pressable(() => it.OnPrizeClicked())
                    .With<SceneInputReceiver>(relay => it.sceneInputReceiver = relay).Out<Button>(button => it.prizeButton = button))))
        .Do(static built =>
        {
            // Its place on the strip is that of its left end.
            built.RectTransform!.Pivot = new Vector2(0, 0.5f);
            built.GetComponent<PersonalGoalsSlider>()!.sliderTransform = built.RectTransform;
        });

    /// <param name="minValue">The score of the goal before it.</param>
    /// <param name="onSliderUpdated">The last value tells whether to move there at once.</param>
    public void InitSlider(
        int minValue, int maxValue, int currentValue, int sliderIndex, IGoalsStep step, RewardAmount[] rewards, float sliderLenght,
        bool isLast, Action<PersonalGoalsSlider, float> onSliderCompleted, Action<PersonalGoalsSlider, float, bool> onSliderUpdated,
        Action<PersonalGoalsSlider> onRedeemPrize, HeaderFiller? headerFiller, RacePanelControllerV2? racePanelController)
    {
        giftAnimator.Enabled = false;
        (this.headerFiller, this.racePanelController) = (headerFiller, racePanelController);
        (this.onSliderCompleted, this.onSliderUpdated, this.onRedeemPrize) = (onSliderCompleted, onSliderUpdated, onRedeemPrize);
        this.rewards = rewards;
        personalGoalsStep = step;
        this.isLast = isLast;
        this.minValue = minValue;
        this.maxValue = maxValue;
        Index = sliderIndex;
        (slider.MinValue, slider.MaxValue, slider.Value) = (minValue, maxValue, Math.Min(currentValue, maxValue));
        // An empty bar would still show its round ends.
        slider.OnValueChanged.RemoveAllListeners();
        slider.OnValueChanged.AddListener(ShowFill);
        ShowFill(slider.Value);
        completed = currentValue >= maxValue;
        prizeScoreText.Text = CoreEngineFormatter.FormatNumber(step.ScoreThreshold);
        sliderTransform.SetSize(Axis.Horizontal, sliderLenght);
        (track.OffsetMin, track.OffsetMax) =
            (track.OffsetMin with { X = sliderIndex == 0 ? 0 : SignRadius - GiftPlace }, track.OffsetMax with { X = -GiftPlace });
        prizeImage.Sprite = ServiceLocator.NewChestsManager.GetStaticSprite(
            ContainerType.Gift, step.SpriteId switch { "intermedio" => 2, "avanzato" => 3, _ => 1 }, ChestBundleType.Division);
        giftTransform.LocalScale = new Vector3(isLast ? LastGiftScale : 1);
        AssignStatus();
    }

    /// <summary>Lets the strip be dragged by this goal's gift.</summary>
    public void InitDrag(Action<PointerEvent> beginDrag, Action<PointerEvent> drag, Action<PointerEvent> endDrag)
    {
        LeaveDrag();
        Forward(sceneInputReceiver.pointerBeginDragEvent, beginDrag, isDragging: true);
        Forward(sceneInputReceiver.pointerDragEvent, drag, isDragging: true);
        Forward(sceneInputReceiver.pointerEndDragEvent, endDrag, isDragging: false);
    }

    public bool IsCurrent(int score) => score >= minValue && (isLast || score < maxValue);

    /// <summary>Fills it up to a new score.</summary>
    public void FillSliderSpecific(int value)
    {
        if (completed)
            return;
        filling?.Kill();
        // The check at the end of the former motion may have completed it.
        if (completed)
            return;
        filling = slider.TweenValue(Math.Min(value, maxValue), sliderFillDuration).SetEase(Ease.Linear).SetTarget(this)
            .OnUpdate(() => onSliderUpdated(this, slider.Value, false))
            .OnEnd(() => CheckCompletion(value));
    }

    public void AssignStatus() => Status =
        personalMissionDataGetter.HasRedeemedPrize(personalGoalsStep) ? PersonalGoalsSliderStatus.Redeemed
        : personalMissionDataGetter.CurrentScore >= personalGoalsStep.ScoreThreshold ? PersonalGoalsSliderStatus.Redeemable
        : PersonalGoalsSliderStatus.ToReach;

    public void DeactivateButton() => prizeButton.Interactable = false;

    public void OnPrizeClicked()
    {
        if (dragging || status == PersonalGoalsSliderStatus.Redeemed)
            return;
        if (status == PersonalGoalsSliderStatus.ToReach)
            BalloonManager.Show(new BalloonParams(balloonSocket, new PrizeContainer(rewards))
            {
                Orientation = Orientation.Left, ClosureType = ClosureType.FromAnyInput | ClosureType.Automatic,
            });
        else if (IsDonating)
            // What is being given may not have reached the server, which would refuse the gift.
            BlackOverlayLoadingComponent.ShowUntil(() => !IsDonating, () => onRedeemPrize(this));
        else
            onRedeemPrize(this);
    }

    protected override void OnEnable() => CaptureGroups();

    protected override void OnDisable() => LeaveDrag();

    protected override void OnUpdate()
    {
        if (!_canvasGroupList.Exists(static known => !known.Group.IsPresent() || known.Group.Alpha != known.Alpha))
            return;
        CaptureGroups();
    }

    bool IsDonating => racePanelController is { Donating: true } || headerFiller is { compulsiveDonation: true };

    static Slider Filled(PersonalGoalsSlider it, RectTransform track)
    {
        var room = Area().Inset(4)(track);
        it.fillTransform = Picture("ui/progress-mint").Fill()(room.Transform).RectTransform!;
        return track.SceneObject.AddComponent<Slider>(slider =>
            (slider.FillRect, slider.Interactable, slider.IsTabStop) = (it.fillTransform, false, false));
    }

    void ShowFill(float value) => fillTransform.GetComponent<Image>()!.Enabled = value > minValue;

    void Forward(SceneEvent<PointerEvent> happened, Action<PointerEvent> to, bool isDragging) => happened.AddListener(pointer =>
    {
        to(pointer);
        dragging = isDragging;
    });

    void LeaveDrag()
    {
        foreach (var happened in (SceneEvent<PointerEvent>[])
            [sceneInputReceiver.pointerBeginDragEvent, sceneInputReceiver.pointerDragEvent, sceneInputReceiver.pointerEndDragEvent])
            happened.RemoveAllListeners();
        dragging = false;
    }

    void CheckCompletion(int value)
    {
        if (slider.MaxValue > value || completed)
            return;
        completed = true;
        onSliderCompleted(this, maxValue);
        AssignStatus();
    }

    /// <summary>The rays are drawn over everything, so they wait until the strip has faded in.</summary>
    void CaptureGroups()
    {
        _canvasGroupList.Clear();
        for (var above = Transform.Parent; above is not null; above = above.Parent)
            if (above.GetComponent<CanvasGroup>() is { } group)
                _canvasGroupList.Add((group, group.Alpha));
        ShowRays();
    }

    void ShowRays() => redeemablePrizeRays.SetActive(
        status == PersonalGoalsSliderStatus.Redeemable
        && _canvasGroupList.Aggregate(1f, static (alpha, known) => alpha * known.Alpha) > ShownFrom);
}

/// <summary>A gift hops once when it can be taken.</summary>
public sealed class GiftHop : Component
{
    protected override void OnEnable() => Transform.TweenPunchScale(new Vector3(0.2f, 0.2f, 0), 0.5, vibrations: 4).SetTarget(this);

    protected override void OnDisable() => Tweens.Kill(this);
}
