using Harbinet.Engine;

namespace Harbinet.Tools.RandomPlay;

/// <param name="ExpectedErrors">The game's reports of the losses that the run itself brought about.</param>
/// <param name="Fingerprint">The same for two runs that went the same way.</param>
public sealed record RandomPlayReport(int Seed, TimeSpan Played, int Steps, int Mishaps, int ExpectedErrors, uint Fingerprint)
{
    /// <summary>Null when all went well.</summary>
    public required string? Fault { get; init; }

    public required IReadOnlyList<string> LastSteps { get; init; }

    /// <summary>How often each scene came to the front.</summary>
    public required IReadOnlyDictionary<string, int> Visits { get; init; }

    /// <summary>One for each time that the player went home.</summary>
    public required IReadOnlyList<MemoryReading> Memory { get; init; }

    public string Summary => $"seed {Seed}: {Played:h\\:mm\\:ss} played, {Steps} steps, {Mishaps} mishaps ({ExpectedErrors} reports of them), "
        + $"{Memory.Count} ways home, {Visits.Count} scenes, fingerprint {Fingerprint:x8}";

    public override string ToString() => Fault is null ? Summary : $"{Summary}\n{string.Join('\n', LastSteps)}\nFAULT {Fault}";
}

/// <summary>What is alive while the home is at rest. The server's core is in the same process, and counts too.</summary>
public sealed record MemoryReading(TimeSpan At, double Megabytes, double ProcessMegabytes, int SceneObjects, int Tweens)
{
    /// <summary>Until then, screens that are met for the first time fill caches.</summary>
    static readonly TimeSpan WarmUp = TimeSpan.FromHours(1);

    public static MemoryReading Take(TimeSpan at, HeadlessStage stage) => new(
        at,
        GC.GetTotalMemory(forceFullCollection: true) / 1e6,
        Environment.WorkingSet / 1e6,
        stage.Roots.Sum(static root => Count(root.Transform)),
        Engine.Tweens.ActiveCount);

    /// <summary>Says what has grown from the first third of the readings to the last; null when all is level.</summary>
    internal static string? Growth(IEnumerable<MemoryReading> all)
    {
        var readings = all.Where(static reading => reading.At > WarmUp).ToArray();
        var third = readings.Length / 3;
        if (third < 3)
            return null;
        return Grown("MB of objects", static it => it.Megabytes, 8)
            ?? Grown("scene objects", static it => it.SceneObjects, 300)
            ?? Grown("tweens", static it => it.Tweens, 20);

        string? Grown(string what, Func<MemoryReading, double> figure, double allowed)
        {
            var (early, late) = (readings[..third].Average(figure), readings[^third..].Average(figure));
            return late > early + allowed ? $"Memory isn't level: {early:0} {what} have become {late:0}." : null;
        }
    }

    static int Count(Transform at) => 1 + at.Children.Sum(Count);
}
