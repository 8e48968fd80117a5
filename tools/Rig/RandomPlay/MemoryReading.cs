using Harbinet.Engine;

namespace Harbinet.Tools.RandomPlay;

/// <summary>What is alive while the home is at rest. The server's core is in the same process, and counts too.</summary>
/// <param name="ProcessMegabytes">Without the server's database, which lies in memory only here.</param>
/// <param name="DataMegabytes">Nor the code, which the runtime goes on compiling for the first minutes of real time.</param>
public sealed record MemoryReading(TimeSpan At, double Megabytes, double ProcessMegabytes, double DataMegabytes, double DatabaseMegabytes, int SceneObjects, int Tweens)
{
    /// <summary>Until then, screens that are met for the first time fill caches.</summary>
    static readonly TimeSpan WarmUp = TimeSpan.FromHours(1);

    public static MemoryReading Take(TimeSpan at, GameRig rig)
    {
        var objects = GC.GetTotalMemory(forceFullCollection: true);
        // As the window does every few seconds.
        NativeHeap.Trim();
        var database = rig.Server.Run(static core => core.Database.First<long>($"select page_count * page_size from pragma_page_count, pragma_page_size"));
        var sceneObjects = rig.Roots.Sum(static root => Count(root.Transform));
        var (process, data) = (Environment.WorkingSet - database, ResidentData() - database);
        return new(at, objects / 1e6, process / 1e6, data / 1e6, database / 1e6, sceneObjects, Engine.Tweens.ActiveCount);
    }

    /// <summary>Says what has grown from the first third of the readings to the last; null when all is level.</summary>
    internal static string? Growth(IEnumerable<MemoryReading> all)
    {
        var readings = all.Where(static reading => reading.At > WarmUp).ToArray();
        var third = readings.Length / 3;
        if (third < 3)
            return null;
        return Grown("MB of objects", static it => it.Megabytes, 8)
            ?? Grown("MB of the process's data", static it => it.DataMegabytes, 25)
            ?? Grown("scene objects", static it => it.SceneObjects, 300)
            ?? Grown("tweens", static it => it.Tweens, 20);

        string? Grown(string what, Func<MemoryReading, double> figure, double allowed)
        {
            var (early, late) = (readings[..third].Average(figure), readings[^third..].Average(figure));
            return late > early + allowed ? $"Memory isn't level: {early:0} {what} have become {late:0}." : null;
        }
    }

    /// <summary>In bytes. Only Linux tells it apart from the code.</summary>
    static long ResidentData() => OperatingSystem.IsLinux()
        ? 1024 * long.Parse(File.ReadLines("/proc/self/status").First(static line => line.StartsWith("RssAnon:"))["RssAnon:".Length..^"kB".Length])
        : Environment.WorkingSet;

    static int Count(Transform at) => 1 + at.Children.Sum(Count);
}
