/*
 * Plays scale, shake and movement effects on an element's RectTransform, either from a preset when
 * the element is enabled or when code asks. Enabling records the resting scale, looks up the
 * preset's actions and starts those meant for showing. StartEffect first clears what is running
 * and then lets ExecuteTween choose the effect, whose tween gets its curve and callbacks in Play.
 * Derived elements override these steps to add effects or events of their own.
 */
namespace Harbinet.Scripts.UIElementTween;

/// <summary>
/// Effects for an element of the interface. A preset says which of them it plays on which event; the shared parameters say
/// how they look.
/// </summary>
public abstract class UiTween : Component, ITweenListable
{
    public UiTweenParameters UiEffectParameters { get; set; } = UiTweenParameters.Default;
    public TweenPresetEnum tweenPreset;

    /// <summary>Where the effects lead back to.</summary>
    protected Vector3 tweenInitialScale;
    /// <summary>
    /// Looked up when the element is enabled, so a changed tweenPreset takes hold only at the next
    /// OnEnable.
    /// </summary>
    protected UIAction[] actions = [];

    /// <summary>
    /// ExecuteTween has no case for None, so an element that doesn't override this plays nothing in
    /// its turn.
    /// </summary>
    public virtual UIActionTween ListableAction => UIActionTween.None;

    public float YPosition => RectTransform.AnchoredPosition.Y;

    public float XPosition => RectTransform.AnchoredPosition.X;

    /// <summary>
    /// Calling ExecuteTween directly skips the reset: tweens already running go on, and the new
    /// effect starts from whatever scale the element has then.
    /// </summary>
    public virtual void StartEffect(TweenArgs args)
    {
        InitializeTween();
        ExecuteTween(args);
    }

    public virtual void InitializeTween()
    {
        // The kill comes before the reset, since a tween still running would write its own scale
        // over the restored one.
        Tweens.Kill(RectTransform);
        RectTransform.LocalScale = tweenInitialScale;
    }

    public virtual void ExecuteTween(TweenArgs args)
    {
        // Kinds without a case, such as Fade or Move, pass through silently and their callbacks
        // aren't run here. Derived classes handle them after calling this method, as
        // UiTweenFadeablePanel does with Fade.
        switch (args.tween)
        {
            case UIActionTween.PopUp:
                Popup(args.onStart, args.onComplete);
                break;
            case UIActionTween.PopDownToZero:
                PopDownToZero(args.onStart, args.onComplete);
                break;
            case UIActionTween.ScaleDown:
                ScaleDown(args.onStart, args.onComplete);
                break;
            case UIActionTween.ShakePosition:
                Shake(args.onStart, args.onComplete);
                break;
            case UIActionTween.PopUpSmall:
                PopUpSmall(args.onStart, args.onComplete);
                break;
            case UIActionTween.ScaleToOne:
                ScaleToOne(args.onStart, args.onComplete);
                break;
        }
    }

    /// <summary>The end is told once, also when something else cuts the pop short.</summary>
    /// <param name="duration">0 for the usual one.</param>
    public void Popup(Action? onStart = null, Action? onComplete = null, float duration = 0)
    {
        var look = UiEffectParameters;
        Play(RectTransform.TweenPunchScale(
            new Vector3(look.PopupMagnitude), duration == 0 ? look.PopupDuration : duration, look.PopupVibrato, look.PopupElasticity),
            look.PopupCurve, onStart, onComplete).OnKill(onComplete ?? Nothing);
    }

    /// <inheritdoc cref="Popup"/>
    public void PopUpSmall(Action? onStart = null, Action? onComplete = null)
    {
        var look = UiEffectParameters;
        Play(
            RectTransform.TweenPunchScale(
                new Vector3(look.PopUpSmallMagnitude), look.PopUpSmallDuration, look.PopUpSmallVibrato, look.PopUpSmallElasticity),
            look.PopUpSmallCurve, onStart, onComplete).OnKill(onComplete ?? Nothing);
    }

    public void PopDownToZero(Action? onStart = null, Action? onComplete = null) =>
        Play(
            RectTransform.TweenScale(Vector3.Zero, UiEffectParameters.PopDownDuration)
                .OnComplete(() => RectTransform.LocalScale = Vector3.Zero),
            UiEffectParameters.PopDownCurve, onStart, onComplete);

    public void ScaleDown(Action? onStart = null, Action? onComplete = null) =>
        Play(RectTransform.TweenScale(UiEffectParameters.ScaleDownEndingValue, UiEffectParameters.ScaleDownDuration),
            UiEffectParameters.ScaleDownCurve, onStart, onComplete);

    /// <summary>
    /// Leads to a scale of exactly 1, not to the recorded one: an element resting at 0.8 ends at 1
    /// and returns to 0.8 when InitializeTween next resets it.
    /// </summary>
    public void ScaleToOne(Action? onStart = null, Action? onComplete = null) =>
        Play(RectTransform.TweenScale(Vector3.One, UiEffectParameters.ScaleToOneDuration),
            UiEffectParameters.ScaleToOneCurve, onStart, onComplete);

    public void Shake(Action? onStart = null, Action? onComplete = null)
    {
        var look = UiEffectParameters;
        Play(
            RectTransform.TweenShakePosition(
                look.ShakePositionMagnitude, look.ShakePositionDuration, look.ShakePositionVibrato, look.ShakePositionRandomness),
            look.ShakePositionCurve, onStart, onComplete);
    }

    /// <summary>
    /// The target is an anchored position, not an offset, so the caller adds the start: from (10,
    /// 0), a way of (0, 50) is passed as (10, 50). A repeated movement loops without end and so
    /// doesn't reach onComplete.
    /// </summary>
    public void Move(MovingTweenArgs args) =>
        Play(RectTransform.TweenAnchorPosition(args.relativeFinalPostion, args.duration).SetLoops(args.repeat ? -1 : 1),
            args.ease, args.onStart, args.onComplete);

    protected override void OnEnable()
    {
        // Has to come first, because SchedulePreset may start an effect at once, and
        // InitializeTween then sets the scale to this value.
        tweenInitialScale = RectTransform.LocalScale;
        PickPreset();
        SchedulePreset();
    }

    protected override void OnDisable()
    {
        // Cut short, an effect would leave its passing scale behind as the one to come back to.
        if (Tweens.Kill(RectTransform) > 0 && !RectTransform.IsDestroyed)
            RectTransform.LocalScale = tweenInitialScale;
    }

    protected virtual void PickPreset() => actions = UiEffectParameters.FindPreset(tweenPreset);

    protected virtual void SchedulePreset()
    {
        // If several actions answer to OnShow, each StartEffect kills the scale tweens of the one
        // before, so the last one prevails. Other events, such as clicks, are left to derived
        // classes.
        foreach (var action in actions)
            if (action.TweenEvent == UIEvent.OnShow)
                ScheduleOnShow(action.Tween);
            else if (action.TweenEvent == UIEvent.OnNavigateHere)
                ScheduleOnNavigateHere(action.Tween);
    }

    protected virtual void ScheduleOnShow(UIActionTween tween) => StartEffect(new TweenArgs(tween));

    /// <summary>For elements that tell coming back to a screen from being shown; the usual ones don't.</summary>
    protected virtual void ScheduleOnNavigateHere(UIActionTween tween) { }

    /// <summary>
    /// Without a curve the tween keeps the easing it came with. The tween is returned so that
    /// callers can chain more onto it, as the pops do with OnKill.
    /// </summary>
    protected static Tween Play(Tween tween, AnimationCurve? curve, Action? onStart, Action? onComplete)
    {
        if (curve is not null)
            tween.SetEase(curve);
        return tween.OnStart(onStart ?? Nothing).OnComplete(onComplete ?? Nothing);
    }

    static void Nothing() { }
}
