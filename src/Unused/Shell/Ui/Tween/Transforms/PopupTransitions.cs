namespace Zivazo;

/// <summary>A popup that drops in from above and flies out again.</summary>
public sealed class PopupTweenMoveAndFade : SceneAnimationBehaviour
{
    const float Above = 2000;
    const float Place = -54;

    public RectTransform toMove = null!;
    public CanvasGroup toFade = null!;
    public SceneEvent animationEnterConcluded = new();
    public AnimationCurve moveCurveIn = AnimationCurve.Of(Ease.OutBack);
    public AnimationCurve moveCurveOut = AnimationCurve.Of(Ease.InCubic);
    public AnimationCurve fadeCurveIn = AnimationCurve.Of(Ease.OutQuad);
    public AnimationCurve fadeCurveOut = AnimationCurve.Of(Ease.InQuad);

    bool closed;
    Tween? sequence;

    public override float EnterTime => 0.35f;

    public override float ExitTime => 0.2f;

    public override void AnimationEnter()
    {
        KillPreviousTransition();
        closed = false;
        toFade.Alpha = 0.2f;
        toMove.AnchoredPosition = new Vector2(0, Above);
        sequence = new Sequence()
            .Insert(0, toMove.TweenAnchorPositionY(Place, EnterTime).SetEase(moveCurveIn))
            .Insert(0, toFade.TweenFade(1, 0.15f).SetEase(fadeCurveIn))
            .SetTarget(this)
            .OnComplete(animationEnterConcluded.Invoke);
    }

    public override void AnimationExit(string nextSceneName)
    {
        animationExitStart.Invoke();
        if (closed)
            return;
        closed = true;
        KillPreviousTransition();
        sequence = new Sequence()
            .Insert(0, toMove.TweenAnchorPositionY(Above, ExitTime).SetEase(moveCurveOut))
            .Insert(0, toFade.TweenFade(0, 0.14f).SetEase(fadeCurveOut))
            .SetTarget(this);
    }

    public void KillPreviousTransition()
    {
        if (sequence is { IsPlaying: true })
            sequence.Kill();
    }
}

/// <summary>A screen that comes and goes with sequences of its own, where it has some.</summary>
public sealed class SequencedAnimationBehaviour : SceneAnimationBehaviour
{
    public StepSequencePlayer? enterSequence;
    public StepSequencePlayer? exitSequence;

    public override float EnterTime => (float)(enterSequence.OrNull()?.Duration ?? 0);

    public override float ExitTime => (float)(exitSequence.OrNull()?.Duration ?? 0);

    public override void AnimationEnter() => Play(enterSequence, enterSequence.OrNull()?.OnFinished, TellEntered);

    public override void AnimationExit(string nextSceneName) => Play(exitSequence, exitSequence.OrNull()?.OnStarted, TellLeaving);

    void TellEntered() => animationEnterFinished.Invoke();

    void TellLeaving() => animationExitStart.Invoke();

    static void Play(StepSequencePlayer? player, SceneEvent? moment, Action tell)
    {
        if (moment is null)
        {
            tell();
            return;
        }

        // Once, however often the screen comes.
        moment.RemoveListener(tell);
        moment.AddListener(tell);
        player!.Play();
    }
}
