namespace Harbinet.Zivazo.Core.DataModel;

/// <summary>The score of a match: one entry per finished game. Every game of the match shares it.</summary>
public sealed class MatchState
{
    public MatchState() { }

    public MatchState(int matchTargetScore) => MatchTargetScore = matchTargetScore;

    public int MatchTargetScore { get; set; }
    public List<GameFinalScore> scores { get; set; } = [];

    public string GetPrintableScores() => string.Concat(scores.Select((score, index) => $"s{index}={score}|"));

    public override string ToString() => $"[MatchState: MatchTargetScore={MatchTargetScore} Scores={GetPrintableScores()}]";
}
