using System.Numerics;
using Harbinet.Engine;

namespace Harbinet.Scripts.UIElementTween;

/// <summary>An element that can fade.</summary>
public abstract class UiTweenFadeable : UiTween
{
    public CanvasGroup? _canvasGroup;
    public bool startInvisible;

    protected CanvasGroup Group => _canvasGroup.OrNull() ?? GetComponent<CanvasGroup>()
        ?? throw new InvalidOperationException($"'{Name}' has no canvas group to fade.");

    /// <param name="duration">0 for the usual one.</param>
    public void Fade(Action? onStart = null, Action? onComplete = null, float finalAlpha = 0, float duration = 0) =>
        Play(Group.TweenFade(finalAlpha, duration == 0 ? UiEffectParameters.FadeDuration : duration), UiEffectParameters.FadeCurve, onStart, onComplete);

    protected override void OnEnable()
    {
        base.OnEnable();
        Group.Alpha = startInvisible ? 0 : 1;
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        Tweens.Kill(Group);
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

    public void PopupAndGetVisible(Action? onStart = null, Action? onComplete = null)
    {
        PopUpSmall(onStart, onComplete);
        Fade(onStart, onComplete, finalAlpha: 1, UiEffectParameters.PopUpSmallDuration * 0.5f);
    }
}

/// <summary>Plays its effects when it is shown, clicked, and when the pointer comes and goes.</summary>
public sealed class UiTweenButton : UiTween, IPointerEnterHandler, IPointerExitHandler
{
    public Button? _button;

    /// <summary>Raised when the effect of a click is over.</summary>
    public SceneEvent onClickCallbackAction = new();

    Button? Button => _button.OrNull() ?? GetComponent<Button>();

    /// <summary>A click may come while the button has another scale, so that one stays.</summary>
    public override void InitializeTween() => Tweens.Kill(RectTransform);

    public void OnPointerEnter(PointerEvent e) => PlayOn(UIEvent.OnFocus);

    public void OnPointerExit(PointerEvent e) => PlayOn(UIEvent.OnUnfocus);

    protected override void OnEnable()
    {
        base.OnEnable();
        Button?.OnClick.AddListener(OnClick);
    }

    protected override void OnDisable()
    {
        Button?.OnClick.RemoveListener(OnClick);
        base.OnDisable();
    }

    void OnClick()
    {
        foreach (var action in actions)
            if (action.TweenEvent == UIEvent.OnClick)
                StartEffect(new TweenArgs(action.Tween, () => RectTransform.LocalScale = tweenInitialScale, onClickCallbackAction.Invoke));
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

    [NotCopied] Vector2 initialAnchoredPosition;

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
