namespace Harbinet.Rules;

/// <summary>The score of one game, one total per team.</summary>
public interface IGameScore
{
    int[] TotalScores { get; set; }
}

public interface IScore
{
    int previousScore { get; set; }
}
