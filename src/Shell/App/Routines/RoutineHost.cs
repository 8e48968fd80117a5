namespace Harbinet.FoundationEngine;

/// <summary>Does nothing but run the routines of others.</summary>
public sealed class EmptySceneBehaviour : Component;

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
