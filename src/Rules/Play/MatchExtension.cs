using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Zivazo.Core.Rules;

public enum MatchResult
{
    Unfinished = 0,
    Lost = 1,
    Won = 2,
    Draw = 3,
}

public static class MatchExtension
{
    /// <summary>The team's points over all finished games; none before the first is finished.</summary>
    public static int? GetTotalScore(this MatchState matchState, int team) =>
        team is 0 or 1 && matchState.scores.Count > 0 ? matchState.scores.Sum(score => score.TotalScores[team]) : null;

    public static MatchResult GetMatchResult(this MatchState matchState, int team)
    {
        if (matchState.GetTotalScore(team) is not { } own || matchState.GetTotalScore(1 - team) is not { } other)
            return MatchResult.Unfinished;
        if (Math.Max(own, other) < matchState.MatchTargetScore)
            return MatchResult.Unfinished;
        if (own == other)
            return MatchResult.Draw;
        return own > other ? MatchResult.Won : MatchResult.Lost;
    }
}
