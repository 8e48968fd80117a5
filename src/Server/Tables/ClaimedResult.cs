using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Server.Tables;

/// <summary>How far the server believes what a game tells of its match.</summary>
static class ClaimedResult
{
    const int TricksOfDeal = 8;
    const int MostPointsOfDeal = 3000;

    /// <summary>All tricks, and the king and queen of trumps.</summary>
    const int MostPointsOfClassicDeal = 272;

    /// <summary>The cards of a deal are worth that to both teams together, whoever wins them and whatever is trumps.</summary>
    const int LeastPointsOfDeal = 152;

    /// <summary>No deal is played faster, even with computers in all four seats.</summary>
    static readonly TimeSpan ShortestDeal = TimeSpan.FromSeconds(5);

    /// <summary>Whether a match on a device can have ended like this.</summary>
    /// <param name="target">The points to which it began, whatever the table goes to by now.</param>
    public static bool IsPossible(CloudOpsMatchResult claim, TableConfig table, int target, TimeSpan played)
    {
        var (ours, theirs) = (claim.totalPoints, claim.oppositeTeamTotalPoints);
        var outcome = ours > theirs ? MatchResult.Won : ours < theirs ? MatchResult.Lost : MatchResult.Draw;
        return played >= ShortestMatch(table, target) && claim.result == outcome && Math.Max(ours, theirs) >= target
            && AreCountersPossible(claim, table, target, played);
    }

    /// <summary>So many deals as the target score needs at least, each with computers that think no longer than they must.</summary>
    public static TimeSpan ShortestMatch(TableConfig table, int target)
    {
        var deals = (target - 1) / MostPointsOf(table) + 1;
        var thoughts = (TricksOfDeal - 1) * (MatchCourse.Seats - 1) * (table.overrideBotTimings ?? new()).botMinWaitPlay;
        return TimeSpan.FromSeconds(deals * thoughts);
    }

    /// <summary>
    /// What a match takes on average, from the chooser to the result, with a person who never thinks. In Coinche bids bring points, so that
    /// each takes less time.
    /// </summary>
    public static TimeSpan QuickMatch(TableConfig table) =>
        TimeSpan.FromSeconds(table.TargetFor(table.Mode) * (table.Mode == GameMode.Zivazo ? 0.5 : 0.3));

    /// <summary>The outcome, with the claimed counters if they can be true.</summary>
    public static CloudOpsMatchResult With(MatchResult outcome, CloudOpsMatchResult claim, TableConfig table, int target, TimeSpan played)
    {
        var result = AreCountersPossible(claim, table, target, played) ? claim : new();
        result.result = outcome;
        return result;
    }

    static int MostPointsOf(TableConfig table) => table.Mode == GameMode.Zivazo ? MostPointsOfClassicDeal : MostPointsOfDeal;

    /// <summary>Before the last deal, both teams were below the target.</summary>
    static bool AreCountersPossible(CloudOpsMatchResult claim, TableConfig table, int target, TimeSpan played)
    {
        var before = target - 1;
        return claim.playManches <= Math.Min((long)(played / ShortestDeal), 2 * before / LeastPointsOfDeal) + 1
            && IsWithin(claim.totalPoints, before + MostPointsOf(table))
            && IsWithin(claim.oppositeTeamTotalPoints, before + MostPointsOf(table))
            && claim.Counters().All(static count => count >= 0)
            // Another deal may have been under way.
            && InADeal(claim).All(part => part.Count <= part.Most * (claim.playManches + 1L));
    }

    /// <summary>What is counted, and how much of it a deal can hold.</summary>
    static IEnumerable<(long Count, int Most)> InADeal(CloudOpsMatchResult it) =>
    [
        (it.wonTricks, TricksOfDeal), (it.capots, 1), (it.general, 1), (it.dixDeDers, 1), (it.personalDixDeDers, 1),
        (it.takeTrumpTen, 1), (it.takeTrumpQueen, 1), (it.takeTrumpKing, 1),
        // One in each suit, where all are trumps.
        (it.rezivazos, 4),
        // Three cards at least for each, of the player's eight and of the team's sixteen.
        (it.declarations, 2), ((long)it.suite3 + it.suite4 + it.suite5 + it.carre9 + it.carreJ + it.carreAQ, 4),
        (it.declareContract, 1), ((long)it.callCoinche + it.callSurcoinche, 1), ((long)it.attackWin + it.defenseWin, 1),
        ((long)it.atoutHearts + it.atoutClubs + it.atoutSpade + it.atoutDiamonds, 1),
        ((long)it.manchesWinTrumpHearts + it.manchesWinTrumpDiamonds + it.manchesWinTrumpSpades + it.manchesWinTrumpClubs, 1),
    ];

    static bool IsWithin(long count, long most) => count >= 0 && count <= most;
}
