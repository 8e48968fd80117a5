using Harbinet.Analytics.Events;
using static Zivazo.TagMultiplierExtensions;

namespace Zivazo;

/// <summary>The running match as analytics see it.</summary>
public interface IZivazoGameContext
{
    string MatchId { set; }
    long Humans { get; }
    long Jackpot { set; }
    string Table { set; }
    string Rules { set; }
    long TargetScore { set; }
    long OurScore { set; }
    long TheirScore { set; }
    long TeamId { set; }
    TableMultiplier TableMultiplier { set; }
    long VideoMultiplier { set; }
    bool IsOnline { set; }
    bool IsRejoin { set; }
    Func<int>? HumansRetriever { set; }

    GameCtx Get();

    /// <summary>Forgets everything but the team.</summary>
    void Reset();
}

public sealed class ZivazoGameContext : IZivazoGameContext
{
    public string MatchId { get; set; } = "";
    public long Humans => Math.Max(1, HumansRetriever?.Invoke() ?? 1);
    public long Jackpot { get; set; }
    public string Table { get; set; } = "";
    public string Rules { get; set; } = "";
    public long TargetScore { get; set; }
    public long OurScore { get; set; }
    public long TheirScore { get; set; }
    public long TeamId { get; set; }
    public TableMultiplier TableMultiplier { get; set; } = new();
    public long VideoMultiplier { get; set; } = 1;
    public bool IsOnline { get; set; } = true;
    public bool IsRejoin { get; set; }
    public Func<int>? HumansRetriever { private get; set; }

    public GameCtx Get() => GameCtx.GetWith(Humans, IsOnline, IsRejoin, Jackpot, TableMultiplier.championshipPointsMultiplier, MatchId,
        TableMultiplier.value, players: 4, Table, TeamId, VideoMultiplier, OurScore, Rules, TargetScore, TheirScore);

    public void Reset()
    {
        MatchId = Table = Rules = "";
        Jackpot = TargetScore = OurScore = TheirScore = 0;
        (TableMultiplier, VideoMultiplier, HumansRetriever) = (new(), 1, null);
        (IsOnline, IsRejoin) = (true, false);
    }
}
