namespace Harbinet.Scripts.UIElementTween;

/// <summary>An element that can fade.</summary>
public abstract class UiTweenFadeable : UiTween
{
    public CanvasGroup? _canvasGroup;
    public bool startInvisible;

    CanvasGroup? Group => _canvasGroup.OrNull() ?? GetComponent<CanvasGroup>();

    CanvasGroup Faded => Group ?? throw new InvalidOperationException($"'{Name}' has no canvas group to fade.");

    /// <param name="duration">0 for the usual one.</param>
    public void Fade(Action? onStart = null, Action? onComplete = null, float finalAlpha = 0, float duration = 0) =>
        Play(Faded.TweenFade(finalAlpha, duration == 0 ? UiEffectParameters.FadeDuration : duration),
            UiEffectParameters.FadeCurve, onStart, onComplete);

    protected override void OnEnable()
    {
        base.OnEnable();
        Faded.Alpha = startInvisible ? 0 : 1;
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        // When the whole object goes, the group may have gone first.
        if (Group is { } group)
            Tweens.Kill(group);
    }
}

/// <summary>A panel that pops up while it becomes visible, alone or in its turn.</summary>
public sealed class UiTweenFadeablePanel : UiTweenFadeable
{
    public override UIActionTween ListableAction => UIActionTween.PopupAndGetVisible;

    public override void ExecuteTween(TweenArgs args)
    {
        base.ExecuteTween(args);
        if (args.tween == UIActionTween.Fade)
            Fade(args.onStart, args.onComplete);
        else if (args.tween == UIActionTween.PopupAndGetVisible)
            PopupAndGetVisible(args.onStart, args.onComplete);
    }

    /// <summary>The pop, which takes longer, tells the start and the end of both.</summary>
    public void PopupAndGetVisible(Action? onStart = null, Action? onComplete = null)
    {
        PopUpSmall(onStart, onComplete);
        Fade(finalAlpha: 1, duration: UiEffectParameters.PopUpSmallDuration * 0.5f);
    }
}

/// <summary>Plays its effects when it is shown, clicked, and when the pointer comes and goes.</summary>
public sealed class UiTweenButton : UiTween, IPointerEnterHandler, IPointerExitHandler
{
    public Button? _button;

    /// <summary>Raised when the effect of a click is over.</summary>
    public SceneEvent onClickCallbackAction = new();

    readonly List<Action> clickHandlers = [];

    Button? Button => _button.OrNull() ?? GetComponent<Button>();

    /// <summary>A click may come while the button has another scale, so that one stays.</summary>
    public override void InitializeTween() => Tweens.Kill(RectTransform);

    public void OnPointerEnter(PointerEvent e) => PlayOn(UIEvent.OnFocus);

    public void OnPointerExit(PointerEvent e) => PlayOn(UIEvent.OnUnfocus);

    /// <summary>Until the element is disabled, every click plays the effect, and raises the event when that is over.</summary>
    public void ScheduleOnClick(UIActionTween tween, SceneEvent clicked)
    {
        void Play() => StartEffect(new TweenArgs(tween, () => RectTransform.LocalScale = tweenInitialScale, clicked.Invoke));
        Button?.OnClick.AddListener(Play);
        clickHandlers.Add(Play);
    }

    protected override void SchedulePreset()
    {
        base.SchedulePreset();
        foreach (var action in actions)
            if (action.TweenEvent == UIEvent.OnClick)
                ScheduleOnClick(action.Tween, onClickCallbackAction);
    }

    protected override void OnDisable()
    {
        foreach (var handler in clickHandlers)
            Button?.OnClick.RemoveListener(handler);
        clickHandlers.Clear();
        base.OnDisable();
    }

    void PlayOn(UIEvent uiEvent)
    {
        if (Array.Find(actions, action => action.TweenEvent == uiEvent) is { } found)
            StartEffect(new TweenArgs(found.Tween));
    }
}

/// <summary>Moves away from where it stands when it is shown, once or over and over.</summary>
public sealed class UiTweenMovingObject : UiTween
{
    public Vector2 relativeFinalPostion;
    public float duration;
    public AnimationCurve? ease;
    public bool repeatMovement;

    Vector2 initialAnchoredPosition;

    public override void StartEffect(TweenArgs args)
    {
        ExecuteTween(args);
        ExecuteMovingTween(new MovingTweenArgs(
            args.tween, initialAnchoredPosition + relativeFinalPostion, duration, ease, repeatMovement, args.onStart, args.onComplete));
    }

    public void ExecuteMovingTween(MovingTweenArgs args)
    {
        if (args.tween == UIActionTween.Move)
            Move(args);
    }

    protected override void OnEnable()
    {
        initialAnchoredPosition = RectTransform.AnchoredPosition;
        base.OnEnable();
    }

    protected override void OnDisable()
    {
        // The next movement begins where this one did.
        if (repeatMovement && Tweens.IsTweening(RectTransform))
            RectTransform.AnchoredPosition = initialAnchoredPosition;
        base.OnDisable();
    }
}

/// <summary>Plays effects only when code asks for them.</summary>
public sealed class UiTweenPanel : UiTween
{
    protected override void SchedulePreset() { }
}
