using Harbinet.Competition;

namespace Harbinet.Server.Groups;

/// <summary>Who takes part for a player: the player, or the player's club.</summary>
/// <param name="Tier">The grade or league: groups are of one tier.</param>
public sealed record Entrant(string Id, int Tier, SegmentParticipantType Type = SegmentParticipantType.User);

/// <summary>A competition in groups, held in each edition of a calendar entry. Its scores are the board of its name.</summary>
/// <param name="EntrantOf">Nothing for a player who may not join.</param>
/// <param name="SizeOf">The seats of a group, by tier.</param>
/// <param name="RivalsOf">What the weakest and the strongest rival score in an edition.</param>
public sealed record Contest(
    string Name, string CalendarEntry, Func<Caller, Entrant?> EntrantOf, Func<int, int> SizeOf,
    Func<Entrant, (long Weakest, long Strongest)> RivalsOf)
{
    /// <summary>For a contest that chooses opponents itself: it hears of each join and opens the groups.</summary>
    public Action<Caller, Entrant>? Pair { get; init; }
}

/// <summary>A group of a contest. Seats that no entrant has taken are rivals'.</summary>
/// <param name="Entrants">In the order in which they came.</param>
public sealed record ContestGroup(
    long Id, string Contest, Edition Edition, int Tier, int Size, long Seed, long Weakest, long Strongest, IReadOnlyList<string> Entrants)
{
    /// <summary>The weakest first. Newcomers have taken the weakest ones' seats.</summary>
    public IEnumerable<RivalPlayer> Rivals =>
        Enumerable.Range(0, Math.Max(0, Size - 1)).Skip(Math.Max(0, Entrants.Count - 1)).Select(seat => new RivalPlayer(this, seat));
}

/// <summary>A row of a group's ranking.</summary>
/// <param name="Rival">Nothing for people and their clubs.</param>
public sealed record Standing(string Participant, long Points, DateTime Reached, RivalPlayer? Rival = null);

public static class ContestSetup
{
    public static void Contest(this Setup setup, Contest contest) => setup.Feature<ContestGroups>().Add(contest);
}
