namespace Zivazo;

/// <summary>How a screen comes and goes. The navigation waits for both.</summary>
public abstract class SceneAnimationBehaviour : Component
{
    // Seconds.
    protected const float PanelInFadeTime = 0.15f;
    protected const float PanelOutFadeTime = 0.1f;
    protected const float InMoveTime = 0.25f;
    protected const float OutMoveTime = 0.15f;
    protected const float PopupInFadeTime = 0.15f;
    protected const float PopupOutFadeTime = 0.14f;
    protected const float InScaleTime = 0.35f;
    protected const float OutScaleTime = 0.2f;

    // Where a sliding panel is when it is out of sight: at the right, and at the left.
    protected const float StartingPosition = 300;
    protected const float EndPosition = -300;

    public SceneEvent animationEnterFinished = new();
    public SceneEvent animationExitStart = new();

    /// <summary>Seconds.</summary>
    public abstract float ExitTime { get; }

    /// <inheritdoc cref="ExitTime"/>
    public abstract float EnterTime { get; }

    public abstract void AnimationEnter();

    public abstract void AnimationExit(string nextSceneName);

    /// <summary>Ends when the screen has gone.</summary>
    public virtual Task AnimationExitTask(string nextSceneName)
    {
        AnimationExit(nextSceneName);
        return Wait(ExitTime);
    }

    /// <summary>To the millisecond.</summary>
    protected static Task Wait(float seconds) => Frames.Delay(Math.Round(seconds, 3, MidpointRounding.ToEven));
}
