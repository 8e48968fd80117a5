using System.Collections;

namespace Harbinet.FoundationEngine;

/// <summary>Does nothing but run the routines of others.</summary>
public sealed class EmptySceneBehaviour : Component;

/// <summary>Runs the routines of code that has no component of its own.</summary>
public sealed class RoutineRunner : Component
{
    static RoutineRunner? runner;

    public static RoutineRunner? Runner { get => runner.OrNull(); set => runner = value; }

    public static Routine StartRoutine(Func<IEnumerator> factory)
    {
        if (Runner is not { } host)
        {
            var holder = new SceneObject("RoutineRunner");
            DontDestroyOnLoadManager.DontDestroyOnLoad(holder);
            Runner = host = holder.AddComponent<RoutineRunner>();
        }

        return host.StartRoutine(factory());
    }
}

/// <summary>A component whose routines run on itself, or on an object of their own while it is switched off.</summary>
public abstract class RoutineHost : Component
{
    Component? _routineRunner;

    protected abstract string RunnerName { get; }

    protected Component ActiveRunner
    {
        get
        {
            _routineRunner = _routineRunner.OrNull() ?? this;
            if (_routineRunner.IsActiveAndEnabled)
                return _routineRunner;
            OnRunnerMissing(_routineRunner);
            var holder = new SceneObject(RunnerName);
            DontDestroyOnLoadManager.DontDestroyOnLoad(holder);
            return _routineRunner = holder.AddComponent<EmptySceneBehaviour>();
        }
    }

    protected virtual void OnRunnerMissing(Component disabled) { }
}
