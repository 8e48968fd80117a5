using Harbinet.Zivazo.Core.DataModel;

namespace Zivazo;

/// <summary>The duels event. Between two editions there is no phase.</summary>
public sealed class DuelsDataGetter
{
    public DuelPhase? CurrentPhase { get; set; }
    public DuelConfig? Config { get; set; }
    public DuelData? data { get; set; }

    /// <summary>The duel tables where the player may sit down.</summary>
    public IReadOnlyList<GameTable> GetUnlockedTablesForMode(GameMode gameMode) => [];
}

public enum DuelPhaseId
{
    /// <summary>Matches count.</summary>
    Contributable = 3,
}

public sealed record DuelPhase(DuelPhaseId Id, DateTime Start);

[ConfigType("duels")]
public sealed class DuelConfig : ConfigObject
{
    public bool partyExclusive;

    /// <summary>Computer players may take the seats that a challenge leaves empty.</summary>
    public bool allowBots = true;
    public int maxContributingMatches;
}

public sealed class DuelData
{
    public int MatchWon;
}
