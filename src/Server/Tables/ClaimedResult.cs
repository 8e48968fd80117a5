using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Server.Tables;

/// <summary>How far the server believes what a game tells of its match.</summary>
static class ClaimedResult
{
    const int TricksOfDeal = 8;
    const int MostPointsOfDeal = 3000;

    /// <summary>No deal is played faster, even with computers in all four seats.</summary>
    static readonly TimeSpan ShortestDeal = TimeSpan.FromSeconds(5);

    /// <summary>Whether a match on a device can have ended like this.</summary>
    public static bool IsPossible(CloudOpsMatchResult claim, TableConfig table, TimeSpan played, TimeSpan shortest)
    {
        var (ours, theirs) = (claim.totalPoints, claim.oppositeTeamTotalPoints);
        var outcome = ours > theirs ? MatchResult.Won : ours < theirs ? MatchResult.Lost : MatchResult.Draw;
        return played >= shortest && claim.result == outcome && Math.Max(ours, theirs) >= table.TargetFor(table.Mode)
            && AreCountersPossible(claim, played);
    }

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
