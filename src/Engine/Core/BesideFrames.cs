using System.Collections.Concurrent;

namespace Harbinet.Engine;

/// <summary>
/// Work on other threads that a later frame sees the end of. In the window it takes the time that it takes; where frames
/// are stepped as fast as they can be, <see cref="Finish"/> keeps the game's clock from running ahead of it.
/// </summary>
public static class BesideFrames
{
    /// <summary>What takes longer than that waits for something else than a processor.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(5);

    static readonly ConcurrentDictionary<Task, bool> UnderWay = new();

    public static Task Run(Action work) => Watch(Task.Run(work));

    internal static Task Run(Func<Task> work) => Watch(Task.Run(work));

    /// <summary>Waits for all that has begun.</summary>
    public static void Finish()
    {
        if (UnderWay.IsEmpty)
            return;
        var begun = UnderWay.Keys.ToArray();
        // The empty step after them keeps their errors from being thrown here.
        if (!Task.WhenAll(begun).ContinueWith(static _ => { }, TaskScheduler.Default).Wait(Patience))
            foreach (var task in begun)
                UnderWay.TryRemove(task, out _);
    }

    internal static Task Watch(Task task)
    {
        UnderWay[task] = true;
        task.ContinueWith(static done => UnderWay.TryRemove(done, out _), TaskScheduler.Default);
        return task;
    }
}
