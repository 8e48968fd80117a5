using System.Collections;
using System.Diagnostics;

namespace Zivazo;

/// <summary>
/// A step of the start-up. Once its dependencies have completed it does its work in <see cref="Run"/>, and ends by setting
/// <see cref="Completed"/>.
/// </summary>
public abstract class AppLoadingOperation : Component
{
    public List<AppLoadingOperation> dependencies = [];
    public bool useTimeoutSystem;
    public int timeOutSeconds = 30;

    /// <summary>Shown while this step, or another, is overdue.</summary>
    public SceneObject? connectionLostGobj;

    bool _started;
    bool _waiting = true;
    bool _completed;
    bool _timeOut;
    long operationStartedAt;
    Routine? timeOutRoutine;

    /// <summary>The steps of this start that have timed out and not completed since.</summary>
    static HashSet<AppLoadingOperation> Overdue => ServiceLocator.Kept<HashSet<AppLoadingOperation>>();

    public IReadOnlyList<AppLoadingOperation> Dependencies => dependencies;

    /// <summary>True once the dependencies were met.</summary>
    public bool Started => !_waiting;

    public bool TimeOut => _timeOut;

    /// <summary>How long the work took, on the machine's own clock.</summary>
    public TimeSpan Duration { get; private set; }

    /// <summary>The root that runs this step, while the game loads.</summary>
    public StartLoadingOperation? Root { get; internal set; }

    public bool Completed
    {
        get => _completed;
        set
        {
            if (value && !_completed)
                End();
            _completed = value;
        }
    }

    public abstract void Run();

    public IEnumerator RunOperation()
    {
        if (_started || _completed)
            yield break;
        _started = true;
        Log.Info("[AppLoadingOperation] name " + Name);
        while (!dependencies.TrueForAll(static step => step.Completed))
            yield return null;

        _waiting = false;
        operationStartedAt = Stopwatch.GetTimestamp();
        Log.Info($"[AppLoadingOperation] START: {Name} {Time.RealtimeSinceStartup:0.000}");
        if (_completed)
            yield break;
        if (useTimeoutSystem)
            timeOutRoutine = StartRoutine(WatchTime());
        Run();
    }

    /// <summary>Reports an error of this step, which goes on.</summary>
    public void SendError(Exception error) => ExceptionHandler.HandleException(
        new AppLoadingOperationException($"Type: {error.GetType().Name} From: {Name} Message: {error.Message}", Name, error), SceneObject);

    /// <summary>The game can't start: the player is told so and offered another try.</summary>
    protected void FailLoading(Exception error)
    {
        // Only a restart or the end of the game calls a step off, and nobody is left to be told.
        if (error is not OperationCanceledException)
            Root.OrNull()?.onErrorEvent.Invoke(new(this, error));
    }

    /// <summary>For a step whose question was lost with the connection: once that is back, the game must go on by itself.</summary>
    protected async Task RunAgain(Exception error)
    {
        SendError(error);
        await Frames.Delay(1, this);
        Run();
    }

    /// <summary>For a step that waits for the player, or for much over a slow line: from here on it may take as long as it needs.</summary>
    protected void StopTimeOut() => StopRoutine(timeOutRoutine);

    void End()
    {
        if (Started)
            Duration = Stopwatch.GetElapsedTime(operationStartedAt);
        Log.Info($"[AppLoadingOperation] END: {Name}  {Time.RealtimeSinceStartup:0.000}  DELTA: {Duration.TotalSeconds:0.000}");
        StopRoutine(timeOutRoutine);
        if (_timeOut && Overdue.Remove(this) && Overdue.Count == 0)
            connectionLostGobj.SetActiveIfNot(false);
    }

    IEnumerator WatchTime()
    {
        yield return ServiceLocator.ReadingTime.Wait(timeOutSeconds);
        _timeOut = true;
        Overdue.Add(this);
        SendError(new AppLoadingTimeoutException("Name: " + Name));
        connectionLostGobj.SetActiveIfNot(true);
    }
}
