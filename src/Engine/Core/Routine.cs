using System.Collections;

namespace Harbinet.Engine;

/// <summary>Continues in the drawn frame's last moment.</summary>
public sealed class WaitForEndOfFrame
{
    public static readonly WaitForEndOfFrame Instance = new();
}

/// <summary>Continues after so many seconds of game time, in the next frame at the earliest.</summary>
public sealed class WaitForSeconds(double seconds)
{
    public double Seconds { get; } = seconds;
}

/// <summary>Continues after so many real seconds.</summary>
public sealed class WaitForRealSeconds(double seconds)
{
    public double Seconds { get; } = seconds;
}

/// <summary>Continues in the first frame in which the condition holds.</summary>
public sealed class WaitUntil(Func<bool> condition)
{
    internal bool Holds => condition();
}

/// <summary>Work that a routine can wait for by yielding it: a tween, a web request.</summary>
public interface IWaitable
{
    bool IsDone { get; }
}

/// <summary>
/// A running frame-stepped routine. It may yield null (one frame), one of the waits above, another routine, a nested
/// sequence of steps (a promise is one) or a task. Stopping it disposes the steps, so that their <c>finally</c> runs.
/// </summary>
public sealed class Routine
{
    static readonly List<Routine> Active = [];
    static readonly List<Routine> Joining = [];

    readonly Component host;
    readonly Stack<IEnumerator> steps = new();
    object? wait;
    double until;
    int notBefore;

    Routine(Component host, IEnumerator first)
    {
        this.host = host;
        steps.Push(first);
    }

    public bool IsRunning { get; private set; } = true;

    /// <summary>Raised once, whether the routine ran out, was stopped or failed.</summary>
    public event Action? Ended;

    internal static Routine Start(Component host, IEnumerator first)
    {
        var routine = new Routine(host, first);
        (host.Routines ??= []).Add(routine);
        routine.Advance();
        if (routine.IsRunning)
            Joining.Add(routine);
        return routine;
    }

    public void Stop()
    {
        if (!IsRunning)
            return;
        IsRunning = false;
        host.Routines?.Remove(this);
        while (steps.TryPop(out var step))
        {
            try
            {
                (step as IDisposable)?.Dispose();
            }
            catch (Exception error)
            {
                Log.Exception(error, $"A stopped routine of {host.GetType().Name}");
            }
        }

        Listeners.Tell(Ended, "The end of a routine");
    }

    internal static void StepAll()
    {
        TakeJoining();
        foreach (var routine in Active)
            if (routine.IsRunning && routine.wait is not WaitForEndOfFrame)
                routine.AdvanceWhenDue();
        Active.RemoveAll(static routine => !routine.IsRunning);
    }

    internal static void EndFrame()
    {
        TakeJoining();
        foreach (var routine in Active)
            if (routine.IsRunning && routine.wait is WaitForEndOfFrame)
                routine.Advance();
    }

    internal static void Reset()
    {
        Active.Clear();
        Joining.Clear();
    }

    static void TakeJoining()
    {
        Active.AddRange(Joining);
        Joining.Clear();
    }

    bool IsDue => Time.FrameCount >= notBefore && wait switch
    {
        WaitForSeconds => Time.Now >= until,
        WaitForRealSeconds => Time.RealtimeSinceStartup >= until,
        WaitUntil condition => condition.Holds,
        Routine other => !other.IsRunning,
        Task task => task.IsCompleted,
        IWaitable work => work.IsDone,
        _ => true,
    };

    void AdvanceWhenDue()
    {
        try
        {
            if (!IsDue)
                return;
        }
        catch (Exception error)
        {
            Fail(error);
            return;
        }

        Advance();
    }

    void Advance()
    {
        wait = null;
        notBefore = Time.FrameCount + 1;
        try
        {
            while (IsRunning && steps.TryPeek(out var step))
            {
                if (!step.MoveNext())
                {
                    if (!IsRunning)
                        return;
                    (steps.Pop() as IDisposable)?.Dispose();
                    continue;
                }

                if (!IsRunning)
                {
                    // The step stopped its own routine, which could not be disposed while it ran.
                    (step as IDisposable)?.Dispose();
                    return;
                }

                // A nested sequence begins within the same frame.
                if (step.Current is IEnumerator nested)
                {
                    steps.Push(nested);
                    continue;
                }

                wait = step.Current;
                until = wait switch
                {
                    WaitForSeconds seconds => Time.Now + seconds.Seconds,
                    WaitForRealSeconds seconds => Time.RealtimeSinceStartup + seconds.Seconds,
                    _ => 0,
                };
                return;
            }

            Stop();
        }
        catch (Exception error)
        {
            Fail(error);
        }
    }

    void Fail(Exception error)
    {
        Log.Exception(error, $"A routine of {host.GetType().Name} on '{host.Name}'");
        Stop();
    }
}
