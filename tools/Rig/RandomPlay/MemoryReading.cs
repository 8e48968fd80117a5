using Harbinet.Engine;

namespace Harbinet.Tools.RandomPlay;

/// <summary>What is alive while the home is at rest. The server's core is in the same process, and counts too.</summary>
/// <param name="ProcessMegabytes">Without the server's database, which lies in memory only here.</param>
/// <param name="DataMegabytes">Also without the code, which the runtime goes on compiling for the first minutes of real time.</param>
public sealed record MemoryReading(
    TimeSpan At, double Megabytes, double ProcessMegabytes, double DataMegabytes, double DatabaseMegabytes, int SceneObjects, int Tweens)
{
    /// <summary>Until then, screens that are met for the first time fill caches.</summary>
    static readonly TimeSpan WarmUp = TimeSpan.FromHours(1);

    /// <summary>Half a minute of real time, in which the runtime's own books grow with what it compiles.</summary>
    static readonly TimeSpan ProcessWarmUp = TimeSpan.FromHours(4);

    public static MemoryReading Take(TimeSpan at, GameRig rig)
    {
        var objects = GC.GetTotalMemory(forceFullCollection: true);
        // As the window does every few seconds.
        NativeHeap.Trim();
        var database = rig.Server.Run(static core =>
            core.Database.First<long>($"select page_count * page_size from pragma_page_count, pragma_page_size"));
        var sceneObjects = rig.Roots.Sum(static root => Count(root.Transform));
        var (process, data) = (Environment.WorkingSet - database, ResidentData() - database);
        return new(at, objects / 1e6, process / 1e6, data / 1e6, database / 1e6, sceneObjects, Engine.Tweens.ActiveCount);
    }

    /// <summary>Says what has grown from the first third of the readings to the last; null when all is level.</summary>
    internal static string? Growth(IEnumerable<MemoryReading> all)
    {
        return Grown("MB of objects", static it => it.Megabytes, 8, WarmUp)
            ?? Grown("scene objects", static it => it.SceneObjects, 300, WarmUp)
            ?? Grown("tweens", static it => it.Tweens, 20, WarmUp)
            ?? Grown("MB of the process's data", static it => it.DataMegabytes, 18, ProcessWarmUp);

        string? Grown(string what, Func<MemoryReading, double> figure, double allowed, TimeSpan warmUp)
        {
            var figures = all.Where(reading => reading.At > warmUp).Select(figure).ToArray();
            var third = figures.Length / 3;
            if (third < 3)
                return null;
            var (early, late) = (Median(figures[..third]), Median(figures[^third..]));
            return late > early + allowed ? $"Memory isn't level: {early:0} {what} have become {late:0}." : null;
        }
    }

    /// <summary>Not the mean: a very large window has room for more pictures, for as long as it lasts.</summary>
    static double Median(double[] figures) => figures.Order().ElementAt(figures.Length / 2);

    /// <summary>In bytes. Only Linux tells it apart from the code.</summary>
    static long ResidentData() => OperatingSystem.IsLinux()
        ? 1024 * long.Parse(
            File.ReadLines("/proc/self/status").First(static line => line.StartsWith("RssAnon:"))["RssAnon:".Length..^"kB".Length])
        : Environment.WorkingSet;

    static int Count(Transform at) => 1 + at.Children.Sum(Count);
}
