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

    /// <summary>No deal is played faster, even with computers in all four seats.</summary>
    static readonly TimeSpan ShortestDeal = TimeSpan.FromSeconds(5);

    /// <summary>Whether a match on a device can have ended like this.</summary>
    public static bool IsPossible(CloudOpsMatchResult claim, TableConfig table, TimeSpan played)
    {
        var (ours, theirs) = (claim.totalPoints, claim.oppositeTeamTotalPoints);
        var outcome = ours > theirs ? MatchResult.Won : ours < theirs ? MatchResult.Lost : MatchResult.Draw;
        return played >= ShortestMatch(table) && claim.result == outcome && Math.Max(ours, theirs) >= table.TargetFor(table.Mode)
            && AreCountersPossible(claim, played);
    }

    /// <summary>So many deals as the target score needs at least, each with computers that think no longer than they must.</summary>
    public static TimeSpan ShortestMatch(TableConfig table)
    {
        var deals = (table.TargetFor(table.Mode) - 1) / (table.Mode == GameMode.Zivazo ? MostPointsOfClassicDeal : MostPointsOfDeal) + 1;
        var thoughts = (TricksOfDeal - 1) * (MatchCourse.Seats - 1) * (table.overrideBotTimings ?? new()).botMinWaitPlay;
        return TimeSpan.FromSeconds(deals * thoughts);
    }

    /// <summary>
    /// What one takes on average, from the chooser to the result, with a person who never thinks. Bids make a point of Coinche the quicker.
    /// </summary>
    public static TimeSpan QuickMatch(TableConfig table) => TimeSpan.FromSeconds(table.TargetFor(table.Mode) * (table.Mode == GameMode.Zivazo ? 0.5 : 0.3));

    /// <summary>The outcome, with the claimed counters if they can be true.</summary>
    public static CloudOpsMatchResult With(MatchResult outcome, CloudOpsMatchResult claim, TimeSpan played)
    {
        var result = AreCountersPossible(claim, played) ? claim : new();
        result.result = outcome;
        return result;
    }

    static bool AreCountersPossible(CloudOpsMatchResult claim, TimeSpan played)
    {
        var deals = (long)(played / ShortestDeal) + 1;
        return claim.playManches <= deals
            && IsWithin(claim.totalPoints, MostPointsOfDeal * deals)
            && IsWithin(claim.oppositeTeamTotalPoints, MostPointsOfDeal * deals)
            && claim.Counters().All(count => IsWithin(count, TricksOfDeal * (claim.playManches + 1L)));
    }

    static bool IsWithin(long count, long most) => count >= 0 && count <= most;
}
