using System.Collections;

namespace Harbinet.FoundationEngine;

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
