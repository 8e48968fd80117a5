using Zivazo;

namespace Harbinet.Tools.Listening;

/// <summary>What was heard on one leg.</summary>
/// <param name="Loudest">In LUFS.</param>
/// <param name="During">The sounds that had begun shortly before the loudest moment.</param>
/// <param name="Lost">Sounds that found no free source.</param>
/// <param name="Cuts">Where the sound jumped from one sample to the next, or music began at its full volume.</param>
/// <param name="Doubles">Sounds that began twice at once, or on top of a melody that had just begun.</param>
public sealed record SoundReport(
    string Leg, IReadOnlySet<SoundId> Heard, TimeSpan Length, double Loudest, TimeSpan LoudestAt, IReadOnlyList<SoundId> During,
    IReadOnlyList<string> Lost, IReadOnlyList<string> Cuts, IReadOnlyList<string> Doubles)
{
    public IEnumerable<string> Faults => [.. Lost, .. Cuts, .. Doubles];

    public override string ToString() =>
        $"""
        {Leg} ({Length:m\:ss}): loudest {Loudest:0.0} LUFS at {LoudestAt:m\:ss\.f} ({Count(During.Select(static sound => $"{sound}"))})
          lost {Lost.Count}, hard cuts {Cuts.Count}, double starts {Doubles.Count}
        """;

    static string Count(IEnumerable<string> sounds) =>
        string.Join(", ",
            sounds.CountBy(static sound => sound).Select(static sound => sound.Value == 1 ? sound.Key : $"{sound.Value} {sound.Key}"));
}
