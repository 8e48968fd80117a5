namespace Harbinet.Engine;

/// <summary>One movement of a <see cref="StepSequencePlayer"/>.</summary>
/// <param name="Path">From the player's object down to the moved one; "" for the object itself.</param>
/// <param name="Move">Makes the movement of that object.</param>
/// <param name="Together">Begins with the step before it, not after it.</param>
public sealed record AnimationStep(string Path, Func<SceneObject, Tween> Move, bool Together = false, double Delay = 0);

/// <summary>Plays a list of movements of its object and of what is below it.</summary>
public sealed class StepSequencePlayer : Component
{
    public List<AnimationStep> Steps { get; } = [];

    /// <summary>How often the whole list is played; -1 goes on until it is stopped.</summary>
    public int Loops { get; set; } = 1;

    /// <summary>The sequence that was played last or is prepared.</summary>
    public Sequence? Current { get; private set; }

    public SceneEvent OnStarted { get; } = new();

    public SceneEvent OnFinished { get; } = new();

    /// <summary>Seconds, with all loops.</summary>
    public double Duration => (Current ?? Prepare()).TotalDuration;

    public void Play()
    {
        if (Current is { IsActive: true, IsPaused: false })
            Current.Kill();
        if (Current is not { IsActive: true })
            Prepare();
        OnStarted.Invoke();
        Current!.Play();
    }

    public void Stop() => Current?.Kill();

    protected override void OnDestroy() => Stop();

    Sequence Prepare()
    {
        var sequence = new Sequence();
        foreach (var step in Steps)
        {
            var place = step.Path.Length == 0 ? Transform : Transform.Find(step.Path)
                ?? throw new InvalidOperationException($"'{Name}' has no object '{step.Path}' to animate.");
            var move = step.Move(place.SceneObject);
            move.SetDelay(move.Delay + step.Delay);
            if (step.Together)
                sequence.Join(move);
            else
                sequence.Append(move);
        }

        sequence.SetLoops(Loops).SetTarget(this).OnComplete(OnFinished.Invoke).Pause();
        return Current = sequence;
    }
}
