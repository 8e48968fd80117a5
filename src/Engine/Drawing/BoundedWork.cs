namespace Harbinet.Engine;

/// <summary>
/// For programs that try what a stranger has sent, before the game does or in its place. Work that takes too much can't be stopped: the
/// program that does it has to end.
/// </summary>
static class BoundedWork
{
    /// <summary>Less than any thread has that draws in the game, or the trial would survive what the game doesn't.</summary>
    const int Stack = 512 << 10;

    /// <summary>What processors may spend. The largest photographs need up to 0.7 s, as all of the game's own pictures do.</summary>
    static readonly TimeSpan Longest = TimeSpan.FromSeconds(3);

    /// <param name="mostMemory">In bytes, for the whole program.</param>
    /// <returns>Whether it has ended, with or without success, before it took too much time or memory.</returns>
    public static bool Ends(Task work, long mostMemory)
    {
        // What former work has left behind is no longer needed.
        if (Environment.WorkingSet > mostMemory / 2)
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive);
        var latest = Environment.CpuUsage.TotalTime + Longest;
        var working = new Thread(work.RunSynchronously, Stack) { IsBackground = true };
        working.Start();
        while (!working.Join(10))
            if (Environment.CpuUsage.TotalTime >= latest || Environment.WorkingSet >= mostMemory)
                return false;
        return true;
    }
}
