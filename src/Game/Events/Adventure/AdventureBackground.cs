using System.Collections;

namespace Harbinet.Events.Adventure;

/// <summary>The map of the adventure, with a stone for each step and the character on the current one.</summary>
public sealed class AdventureBackground : Component
{
    /// <summary>From the beginning of a walk until the character sets off.</summary>
    const float AnimationDelay = 1.25f;

    /// <summary>The picture ends below it.</summary>
    const float TopBar = 180;

    /// <summary>The character's feet hide so much of the stone's own upper half, which stays the stone's.</summary>
    const float StoneHeight = 50;

    static readonly Vector2 CharacterSize = new(200, 240);

    const float FinaleDelay = 1;
    const float FinaleStep = 0.2f;

    /// <summary>One for each place; the last stands in for those that are missing.</summary>
    public Element[] stepTemplates = [];

    /// <summary>The places of the steps, as many as there are steps.</summary>
    public RectTransform[] stepTransforms = [];

    public Element characterAnimatorTemplate = null!;
    public Image centerImage = null!;

    /// <summary>Beside the picture, in a window that is wider than it.</summary>
    public PlaceBeside backgroundHorizontal = null!;

    /// <summary>The sky above the picture.</summary>
    public SceneObject backgroundVertical = null!;

    /// <summary>From a step's cursor to the character's feet.</summary>
    public Vector3 characterShift;

    public float characterMovementDuration = 0.5f;
    public float characterMovementDelay = -0.25f;
    public float characterScaleMultiplier = 0.5f;

    /// <summary>Seconds without a press after which the current step invites the player.</summary>
    public float inactivityTimer = 5;

    readonly List<AdventureStep> _steps = [];
    AdventureMap.View view = null!;
    Routine? _tipsRoutine;
    Animator _characterAnimatorInstance = null!;

    event Action<int>? onStepClick;
    event Action? needReload;

    /// <summary>The current step was pressed.</summary>
    public event Action<int> OnStepClick
    {
        add => onStepClick += value;
        remove => onStepClick -= value;
    }

    /// <summary>The finale is over, and the map begins again.</summary>
    public event Action NeedReload
    {
        add => needReload += value;
        remove => needReload -= value;
    }

    public AdventureStep CurrentStepInstance =>
        _steps.Find(static step => step.State == State.Current) ?? throw new InvalidOperationException("Current step instance not found");

    /// <summary>The picture for a shape of the window, whole, on the screen's foot.</summary>
    internal void Show(AdventureMap.View view)
    {
        this.view = view;
        var (room, picture) = (RectTransform.Size, Sprites.Get(view.Picture));
        centerImage.Sprite = picture;
        var map = centerImage.RectTransform;
        map.SizeDelta = picture.Rect.Size;
        map.AnchorMin = map.AnchorMax = new Vector2(0.5f, 0);
        map.Pivot = new Vector2(0.5f);
        var scale = MathF.Min(room.X / picture.Rect.Width, (room.Y - TopBar) / picture.Rect.Height);
        (map.LocalScale, map.AnchoredPosition) = (new Vector3(scale, scale, 1), new Vector2(0, scale * picture.Rect.Height / 2));
        backgroundHorizontal.Show(picture, isSeen: scale * picture.Rect.Width < room.X - 1);
        foreach (var (place, stop) in stepTransforms.Zip(view.Stops))
            place.LocalPosition = view.Place(stop);
        foreach (var step in _steps)
            step.Transform.LocalPosition = stepTransforms[step.Index].LocalPosition;
        if (_characterAnimatorInstance.IsPresent())
            StandOn(CurrentStepInstance);
    }

    /// <param name="stepIndex">Where the character starts.</param>
    /// <param name="doWalk">Whether it walks on from there.</param>
    public void Initialize(IReadOnlyList<AdventureStepData> steps, int stepIndex, bool doWalk)
    {
        if (steps.Count != stepTransforms.Length)
        {
            ExceptionHandler.HandleException(new IndexOutOfRangeException(
                $"Step Transforms are: {stepTransforms.Length}, step: in the config are: {steps.Count}, the 2 numbers must be the same!"));
            ServiceLocator.NavigationSystem.EnqueueNavigationBack();
            return;
        }

        for (var i = steps.Count - 1; i >= 0; i--)
            ShowStep(steps[i], i);
        _steps.MaxBy(static step => step.Index)!.NextStep = StepAt(0);
        _characterAnimatorInstance ??= NewCharacter();
        Tweens.Kill(_characterAnimatorInstance.Transform);
        StandOn(StepAt(stepIndex));
        SetTrigger(CharacterAnimationParams.Idle);
        if (doWalk)
            DoMoveToNextStepAnimation(StepAt(stepIndex));
        RestartTipsRoutine();
    }

    public void SetCharacterOrientation(AdventureStep? step = null)
    {
        var size = characterScaleMultiplier;
        _characterAnimatorInstance.Transform.LocalScale =
            new Vector3((step ?? CurrentStepInstance).IsCursorRightOriented ? -size : size, size, size);
    }

    public void SetCharacterPosition(Vector3 point) => _characterAnimatorInstance.Transform.LocalPosition = point + characterShift;

    public void SetTrigger(string trigger)
    {
        foreach (var other in CharacterAnimationParams.Triggers)
            _characterAnimatorInstance.ResetTrigger(other);
        _characterAnimatorInstance.SetTrigger(trigger);
    }

    public void DoMoveToNextStepAnimation(AdventureStep left)
    {
        if (left.IsLastStep)
        {
            DoEndAnimation();
            return;
        }

        var next = left.NextStep!;
        left.DoCompletedAnimation();
        next.DoUnlockAnimation();
        var (bend, end) = (view.Place(view.Bends[left.Index]) + characterShift, next.CursorPosition + characterShift);
        new Sequence()
            .Insert(
                AnimationDelay, _characterAnimatorInstance.Transform.TweenPath([bend, end], characterMovementDuration).SetEase(Ease.Linear))
            .InsertCallback(AnimationDelay + characterMovementDelay, () => SetTrigger(CharacterAnimationParams.Walk))
            .AppendCallback(() =>
            {
                StandOn(next);
                SetTrigger(CharacterAnimationParams.Jump);
            })
            .SetTarget(_characterAnimatorInstance.Transform);
    }

    /// <summary>All stones are done, one after the other, and the popup of the finale comes.</summary>
    public void DoEndAnimation()
    {
        if (_steps.Find(static step => step.IsLastStep) is not { } last)
        {
            ServiceLocator.NavigationSystem.EnqueueNavigation(AdventureConcludedScene.SceneName);
            return;
        }

        StandOn(last);
        var finale = new Sequence();
        finale.SetTarget(_characterAnimatorInstance.Transform);
        foreach (var step in _steps.OrderBy(static step => step.Index))
        {
            step.SetState(step == last ? State.Current : State.Previous);
            finale.InsertCallback(FinaleDelay + step.Index * FinaleStep, () => step.Punch(new Vector3(0.2f)));
        }

        var end = FinaleDelay + _steps.Count * FinaleStep;
        finale.InsertCallback(end + 0.25, () => ServiceLocator.NavigationSystem.EnqueueNavigation(AdventureConcludedScene.SceneName));
        finale.InsertCallback(end + 0.75, () =>
        {
            needReload?.Invoke();
            StandOn(StepAt(0));
        });
    }

    public void OnStepPressed(int index)
    {
        if (index == CurrentStepInstance.Index)
        {
            onStepClick?.Invoke(index);
        }
        else
        {
            CurrentStepInstance.DoJumpAnimation(null);
            SetTrigger(CharacterAnimationParams.Jump);
        }

        RestartTipsRoutine();
    }

    protected override void OnEnable()
    {
        if (_steps.Count > 0)
            RestartTipsRoutine();
    }

    void ShowStep(AdventureStepData data, int place)
    {
        if (_steps.Find(step => step.Index == data.Index) is { } shown)
        {
            shown.Initialize(data);
            return;
        }

        var built = stepTemplates[Math.Min(place, stepTemplates.Length - 1)](centerImage.Transform);
        built.Name = $"Step {data.Index}";
        built.Transform.LocalPosition = stepTransforms[place].LocalPosition;
        var created = built.GetComponent<AdventureStep>()!;
        created.OnClick += OnStepPressed;
        created.Initialize(data);
        created.NextStep = _steps.LastOrDefault();
        _steps.Add(created);
    }

    /// <summary>The stone under it is hard to hit, so a press on the character means that stone.</summary>
    Animator NewCharacter() => characterAnimatorTemplate.Containing(
            Area().Size(CharacterSize.X, CharacterSize.Y).At(Vector2.Zero, 0, StoneHeight, new Vector2(0.5f, 0)).Named("character")
                .Pressable(() => CurrentStepInstance.OnStepPressed()))(centerImage.Transform).GetComponent<Animator>()!;

    AdventureStep StepAt(int index) => _steps.Find(step => step.Index == index)!;

    void StandOn(AdventureStep step)
    {
        SetCharacterOrientation(step);
        SetCharacterPosition(step.CursorPosition);
        _characterAnimatorInstance.Transform.SetAsLastSibling();
    }

    void RestartTipsRoutine()
    {
        if (_tipsRoutine is not null)
            StopRoutine(_tipsRoutine);
        _tipsRoutine = StartRoutine(DoShowBalloonTips());
    }

    IEnumerator DoShowBalloonTips()
    {
        // What lies over the map has the player's attention.
        do
            yield return new WaitForSeconds(inactivityTimer);
        while (SceneManager.ActiveScene != SceneObject.Scene);
        ShowBalloon();
    }

    /// <summary>Not while the mission popup teaches.</summary>
    void ShowBalloon()
    {
        if (!ChristmasEvent21SceneController.blockingTutorialOpen)
            CurrentStepInstance.ShowTipsBalloon(RestartTipsRoutine);
    }
}
