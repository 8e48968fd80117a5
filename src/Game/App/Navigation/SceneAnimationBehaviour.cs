using Harbinet.Engine;

namespace Zivazo;

/// <summary>How a screen comes and goes. The navigation waits for both.</summary>
public abstract class SceneAnimationBehaviour : Component
{
    public SceneEvent animationEnterFinished = new();
    public SceneEvent animationExitStart = new();

    /// <summary>Seconds.</summary>
    public abstract float ExitTime { get; }

    /// <inheritdoc cref="ExitTime"/>
    public abstract float EnterTime { get; }

    public abstract void AnimationEnter();

    public abstract void AnimationExit(string nextSceneName);

    /// <summary>Ends when the screen has gone.</summary>
    public abstract Task AnimationExitTask(string nextSceneName);

    protected Task WaitForExit() => Frames.Delay(Math.Round(ExitTime * 1000.0, MidpointRounding.ToEven) / 1000);
}
