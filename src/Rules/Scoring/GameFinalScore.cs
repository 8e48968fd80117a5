using Harbinet.Rules;

namespace Harbinet.Zivazo.Core.DataModel;

/// <summary>The score of one game by its parts; every array holds one value per team.</summary>
public sealed class GameFinalScore : IGameScore
{
    /// <summary>A score still without parts, as the wire reader fills it.</summary>
    public GameFinalScore() : this([], [], [], [], [], []) { }

    public GameFinalScore(
        int[] cardsScore, int[] declarationsScore, int[] rezivazoScore, int[] dixDeDerScore, int[] capotScore, int[] contractScore)
    {
        this.cardsScore = cardsScore;
        this.declarationsScore = declarationsScore;
        this.rezivazoScore = rezivazoScore;
        this.dixDeDerScore = dixDeDerScore;
        this.capotScore = capotScore;
        this.contractScore = contractScore;
    }

    public int[] cardsScore { get; set; }
    public int[] declarationsScore { get; set; }
    public int[] rezivazoScore { get; set; }

    /// <summary>The ten points of the last trick.</summary>
    public int[] dixDeDerScore { get; set; }

    /// <summary>The bonus for taking every trick: as a team, or more for one player alone.</summary>
    public int[] capotScore { get; set; }

    public int[] contractScore { get; set; }

    /// <summary>A new array at each reading: the sums can't be written.</summary>
    public int[] TotalScores
    {
        get => [Total(0), Total(1)];
        set => throw new NotImplementedException("The totals are sums; set the parts of the score instead");
    }

    /// <summary>The team that won the game; a tie goes to team 1.</summary>
    public int WinnerTeam => Total(1) >= Total(0) ? 1 : 0;

    int Total(int team) =>
        Of(cardsScore, team) + Of(declarationsScore, team) + Of(rezivazoScore, team) +
        Of(dixDeDerScore, team) + Of(capotScore, team) + Of(contractScore, team);

    static int Of(int[] part, int team) => team < part.Length ? part[team] : 0;

    public override string ToString() => $"{Line(0)}\n{Line(1)}\nTotals={Total(0)}, {Total(1)} WinnerTeam={WinnerTeam}";

    string Line(int team) =>
        $"[Team {team}: cards={Of(cardsScore, team)}, declarations={Of(declarationsScore, team)}, rezivazo={Of(rezivazoScore, team)}, " +
        $"dixDeDer={Of(dixDeDerScore, team)}, capot={Of(capotScore, team)}, contract={Of(contractScore, team)}]";
}
