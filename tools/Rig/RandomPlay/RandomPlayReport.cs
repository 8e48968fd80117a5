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

    public string Summary =>
        $"seed {Seed}: {Played.TotalHours:0.00} h played, {Steps} steps, {Mishaps} mishaps ({ExpectedErrors} reports of them), "
        + $"{Memory.Count} ways home, {Visits.Count} scenes, fingerprint {Fingerprint:x8}";

    public override string ToString() => Fault is null ? Summary : $"{Summary}\n{string.Join('\n', LastSteps)}\nFAULT {Fault}";
}
