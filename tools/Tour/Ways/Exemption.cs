namespace Harbinet.Tools.Touring;

/// <summary>Something that a way meets and that is no fault.</summary>
/// <param name="Way">The way's name.</param>
/// <param name="Place">A leg's name, or the beginning of a stop's.</param>
/// <param name="Fault">Words from what would be noted.</param>
/// <param name="Reason">Why it has to be so.</param>
sealed record Exemption(string Way, string Place, string Fault, string Reason)
{
    static readonly Exemption[] All =
    [
    ];

    public static bool Covers(Way way, string place, string fault) => Array.Exists(All, known =>
        known.Way == way.Name && place.StartsWith(known.Place, StringComparison.Ordinal) && fault.Contains(known.Fault, StringComparison.Ordinal));
}
