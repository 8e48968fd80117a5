using BalloonSystem;
using Harbinet.Economy;
using Harbinet.Home;

namespace Harbinet.Events.Adventure;

/// <summary>A stone on the map: its number, how far the player is there, and what may be said of it.</summary>
public sealed class AdventureStep : Component
{
    const float PrizeTime = 6, BesideBar = -98;

    public Image buttonImage = null!, numberImage = null!;
    public SceneObject lockObj = null!, checkObj = null!, currentObj = null!, numberObj = null!;
    public Slider missionSlider = null!;
    public TextLabel missionText = null!, currentNumber = null!;
    public Sprite activeSprite = Sprites.Get("adventure/stop-open"), disabledSprite = Sprites.Get("adventure/stop-locked");
    public GenericSpriteConfig? numberConfig;
    public Transform balloonSpawnPositionSx = null!, balloonSpawnPositionDx = null!, balloonSpawnPositionTop = null!,
        cursorTransform = null!;

    public AnimationParameters<Vector3> stepPressedAnimParams = new(0.25f, 0, Ease.Linear, Vector3.Zero, new Vector3(0.1f, 0.1f, 0));
    public AnimationParameters<Vector3> scaleInAnimParams = new(0.25f, 0, Ease.OutQuad, new Vector3(1.225f), Vector3.Zero);
    public AnimationParameters<Vector3> scaleOutAnimParams = new(0.35f, 0, Ease.OutBack, Vector3.Zero, Vector3.One);
    public AnimationParameters<Vector3> lockScaleInAnimParams = new(0.4f, 0.5f, Ease.InBack, Vector3.One, Vector3.Zero);

    AdventureStepData _stepData = null!;

    event Action<int>? onClick;

    /// <summary>Gets the step's index when it has jumped.</summary>
    public event Action<int> OnClick
    {
        add => onClick += value;
        remove => onClick -= value;
    }

    /// <summary>After the last comes the first.</summary>
    public AdventureStep? NextStep { get; set; }

    public State State => _stepData.State;

    public int Index => _stepData.Index;

    public bool IsLastStep => _stepData.IsLastStep;

    /// <summary>Where the character stands, as the step itself is placed.</summary>
    public Vector3 CursorPosition => Transform.LocalPosition + cursorTransform.LocalPosition;

    public bool IsCursorRightOriented => NextStep is { } next && CursorPosition.X < next.CursorPosition.X;

    public AnimationParameters<Vector3> JumpAnimationParameters => stepPressedAnimParams;

    public static Element Build() => Area(
            Picture("adventure/stop-current").At(new Vector2(0.5f)).Scaled(1.225f).Named("current"),
            Picture("adventure/stop-open").At(new Vector2(0.5f)).Scaled(1.025f).Named("stone"),
            Picture("adventure/number-1").At(new Vector2(0.5f)).Named("number"),
            Icon("icons/lock", 62).At(new Vector2(0.5f), 62, -36).Named("lock"),
            Picture("ui/round-teal").Size(62, 66).At(new Vector2(0.5f), 62, -36).Named("check").Containing(
                Icon("glyphs/check", 36, Color.White).At(new Vector2(0.5f), 0, 3)),
            Area(
                ScoreBar.Build().Size(230, 54).At(new Vector2(0.5f), 24),
                Picture("ui/round-sun").Size(74, 78).At(new Vector2(0.5f), BesideBar).Containing(
                    Text("", 34, Theme.OnSun, FontWeight.ExtraBold).Named("current number").Fill(0, 6, 0, 0))
            ).Size(0, 0).At(new Vector2(0.5f), 0, -100).Named("progress"),
            Point().At(new Vector2(0.5f), -96, 20).Named("left"),
            Point().At(new Vector2(0.5f), 96, 20).Named("right"),
            Point().At(new Vector2(0.5f), 0, 250).Named("top"),
            Point().At(new Vector2(0.5f)).Named("cursor"))
        .Size(170, 130).Named("step").With<AdventureStep>(static step =>
        {
            var parts = step.SceneObject;
            (step.buttonImage, step.numberImage) = (Find("stone").GetComponent<Image>()!, Find("number").GetComponent<Image>()!);
            (step.currentObj, step.numberObj, step.lockObj, step.checkObj) = (Find("current"), Find("number"), Find("lock"), Find("check"));
            (step.missionSlider, step.missionText) =
                (Find("progress").GetComponentInChildren<Slider>()!, Find("score").GetComponent<TextLabel>()!);
            step.currentNumber = Find("current number").GetComponent<TextLabel>()!;
            (step.balloonSpawnPositionSx, step.balloonSpawnPositionDx) = (Find("left").Transform, Find("right").Transform);
            (step.balloonSpawnPositionTop, step.cursorTransform) = (Find("top").Transform, Find("cursor").Transform);

            SceneObject Find(string name) => parts.Find(name)!;
        }).Pressable<AdventureStep>(static step => step.OnStepPressed());

    public void Initialize(AdventureStepData stepData)
    {
        _stepData = stepData;
        SetState(stepData.State);
        numberImage.Sprite = stepData.NumberSprite;
        ShowMission(stepData.State == State.Current ? stepData.Mission : null);
        if (ServiceLocator.AdventureDataGetter is not { TutorialData: { } told, CurrentStep.IsFirstStep: true }
            || !stepData.IsFirstStep || told[TutorialBalloonType.StartAdventure])
            return;
        told[TutorialBalloonType.StartAdventure] = true;
        Say("start_adventure", TextSize.Big,
            balloon => (balloon.Transform, balloon.Orientation) = (balloonSpawnPositionSx, Orientation.Left), ClosureType.Never);
    }

    public void SetState(State state)
    {
        lockObj.SetActive(state == State.Next);
        numberObj.SetActive(state != State.Current);
        checkObj.SetActive(state == State.Previous);
        currentObj.SetActive(state == State.Current);
        if (state != State.Current)
            missionSlider.Transform.Parent!.SceneObject.SetActive(false);
        buttonImage.SceneObject.SetActive(state != State.Current);
        buttonImage.Sprite = state == State.Next ? disabledSprite : activeSprite;
    }

    public void OnStepPressed() => DoJumpAnimation(() =>
    {
        onClick?.Invoke(Index);
        switch (State)
        {
            case State.Next:
                ShowPrize();
                break;
            case State.Previous or State.Current:
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(State), State, "A step is done, current or ahead.");
        }
    });

    public void DoJumpAnimation(Action? callback)
    {
        Tweens.Kill(Transform);
        Transform.LocalScale = Vector3.One;
        Punch(stepPressedAnimParams.endValue).OnComplete(callback ?? (static () => { }));
    }

    /// <summary>A push that doesn't swing.</summary>
    public Tween Punch(Vector3 strength) =>
        Transform.TweenPunchScale(strength, stepPressedAnimParams.duration, vibrations: 0, elasticity: 0);

    /// <summary>The current step's sign goes, and the check mark comes.</summary>
    public void DoCompletedAnimation()
    {
        SetState(State.Previous);
        checkObj.SetActive(false);
        currentObj.SetActive(true);
        Scale(currentObj.Transform, scaleInAnimParams).OnComplete(() =>
        {
            currentObj.SetActive(false);
            checkObj.SetActive(true);
            Scale(checkObj.Transform, scaleOutAnimParams);
        });
    }

    public void DoUnlockAnimation()
    {
        lockObj.SetActive(true);
        Scale(lockObj.Transform, lockScaleInAnimParams).OnComplete(() => lockObj.SetActive(false));
    }

    public void ShowTipsBalloon(Action closed) =>
        Say("adventure_inactive_tip", TextSize.Medium, StandBeside, ClosureType.FromAnyInput, closed);

    public void CheckShowRedeemPrizeBalloon()
    {
        if (_stepData.IsRedeemable)
            Say("tournament_redeem", TextSize.Big, balloon => balloon.Transform = balloonSpawnPositionTop, ClosureType.Never);
    }

    /// <summary>Sets the start value first, so that nothing shows of where it was.</summary>
    static Tween Scale(Transform part, AnimationParameters<Vector3> how)
    {
        part.LocalScale = how.startValue;
        var tween = part.TweenScale(how.endValue, how.duration).SetDelay(how.delay);
        return how.animationCurve is null ? tween.SetEase(how.ease) : tween.SetEase(how.animationCurve);
    }

    void Say(string key, TextSize size, Action<BalloonParams> findSide, ClosureType closure, Action? closed = null) =>
        BalloonManager.Show(new(Transform, key.GetLocalization(), sortingLayer: "Toast", sortingOrder: 5000)
        {
            TextSize = size, FindSide = findSide, ClosureType = closure, CloseCallback = closed,
        });

    void ShowMission(MissionData? mission)
    {
        var hasBegun = mission is { CurrentScore: > 0 };
        missionSlider.Transform.Parent!.SceneObject.SetActive(mission is not null);
        missionSlider.SceneObject.SetActive(hasBegun);
        currentNumber.Text = $"{Index + 1}";
        var ball = currentNumber.Transform.Parent!.SceneObject.RectTransform!;
        ball.AnchoredPosition = ball.AnchoredPosition with { X = hasBegun ? BesideBar : 0 };
        if (mission is null)
            return;
        (missionSlider.MinValue, missionSlider.MaxValue, missionSlider.Value) = (0, mission.TargetScore, mission.CurrentScore);
        missionText.Text = $"{mission.CurrentScore} / {mission.TargetScore}";
        CheckShowRedeemPrizeBalloon();
    }

    void ShowPrize()
    {
        var prizes = new PrizeContainer(_stepData.Prize);
        BalloonManager.Show(new(Transform, "club_war_leaderboard_2".GetLocalization(), prizes, sortingLayer: "Toast", sortingOrder: 5000)
        {
            FindSide = StandBeside, ClosureType = ClosureType.FromAnyInput | ClosureType.FromCode | ClosureType.Automatic,
            ShowDuration = PrizeTime,
        });
    }

    /// <summary>Towards the middle of the screen.</summary>
    void StandBeside(BalloonParams balloon) => (balloon.Transform, balloon.Orientation) = Transform.LocalPosition.X > 0
        ? (balloonSpawnPositionSx, Orientation.Left)
        : (balloonSpawnPositionDx, Orientation.Right);
}
