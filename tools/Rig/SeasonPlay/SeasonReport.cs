namespace Harbinet.Tools.SeasonPlay;

/// <param name="Day">From 1.</param>
/// <param name="LastSteps">What the player did before it.</param>
public sealed record SeasonFault(int Day, DateTime At, string What, IReadOnlyList<string> LastSteps)
{
    public override string ToString() => $"day {Day}, {At:ddd d MMM HH:mm}: {What}";
}

/// <summary>How far the player has come by the end of a week.</summary>
/// <param name="Met">The features that were met for the first time in it.</param>
/// <param name="Visited">How often each scene came to the front.</param>
/// <param name="Tables">How often each table was played at.</param>
public sealed record SeasonWeek(
    int Number, long Points, long Coins, long Tokens, int Matches, int Victories, IReadOnlyList<string> Met,
    IReadOnlyDictionary<string, int> Visited, IReadOnlyDictionary<string, int> Tables);

/// <param name="NeverMet">Features that should have opened to the player, and were never met.</param>
public sealed record SeasonReport(
    int Seed, IReadOnlyList<SeasonWeek> Weeks, IReadOnlyList<SeasonFault> Faults, IReadOnlyList<string> NeverMet);
