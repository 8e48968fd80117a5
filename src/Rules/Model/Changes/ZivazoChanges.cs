using Harbinet.Foundation;
using Harbinet.Rules;
using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Zivazo.Core.Rules;

/// <summary>Somebody took, coinched or passed; a pass carries a contract that isn't <see cref="Contract.Taken"/>.</summary>
public sealed class ContractChange : IGameStateChange
{
    public Contract? contract { get; set; }

    /// <summary>The bidder, in Coinche; the contract itself names the taker.</summary>
    public int? PlayerId { get; set; }

    public void Accept<T>(IGameStateChangeVisitor<T> visitor, T state) => visitor.Zivazo().Visit(this, state);

    public override string ToString() => $"[ContractChange {contract}]";
}

public sealed class DeclarationsChange : IGameStateChange
{
    public List<Declaration> declarations { get; set; } = [];

    /// <summary>The team whose declarations now count; -1 while the best of both are equal.</summary>
    public int winningTeamId { get; set; }

    public void Accept<T>(IGameStateChangeVisitor<T> visitor, T state) => visitor.Zivazo().Visit(this, state);

    public override string ToString() => $"[DeclarationsChange [{declarations.JoinToString()}], winningTeam = {winningTeamId}]";
}

public sealed class DeclarationsProposalChange : IGameStateChange
{
    public List<Declaration> declarations { get; set; } = [];
    public int playerID { get; set; }

    public void Accept<T>(IGameStateChangeVisitor<T> visitor, T state) => visitor.Zivazo().Visit(this, state);

    public override string ToString() => $"[DeclarationsProposalChange {declarations.JoinToString()}, playerId = {playerID}]";
}

/// <summary>The match is decided. Only announced: the state of the last deal stays as it is.</summary>
public sealed class EndMatch : IGameStateChange
{
    public List<GameFinalScore> scores { get; set; } = [];

    /// <summary>-1 when the match ends level.</summary>
    public int teamWinnerId { get; set; }

    public void Accept<T>(IGameStateChangeVisitor<T> visitor, T state) => visitor.Zivazo().Visit(this, state);
}

public sealed class GamePhaseChange : IGameStateChange
{
    public GamePhase nextPhase { get; set; }

    public void Accept<T>(IGameStateChangeVisitor<T> visitor, T state) => visitor.Zivazo().Visit(this, state);

    public override string ToString() => $"[GamePhaseChange {nextPhase}]";
}

/// <summary>
/// The King and Queen of trump: without a flag a player is found to hold them, with
/// <see cref="isZivazoCard"/> the first of the two is played, with <see cref="isRezivazoCard"/> the second.
/// </summary>
public sealed class RezivazoStateChange : IGameStateChange
{
    public int playerID { get; set; }
    public bool isZivazoCard { get; set; }
    public bool isRezivazoCard { get; set; }

    public void Accept<T>(IGameStateChangeVisitor<T> visitor, T state) => visitor.Zivazo().Visit(this, state);
}

/// <summary>A trick is led with this suit.</summary>
public sealed class SuitChange : IGameStateChange
{
    public SuitType currentSuit { get; set; }

    public void Accept<T>(IGameStateChangeVisitor<T> visitor, T state) => visitor.Zivazo().Visit(this, state);

    public override string ToString() => $"[SuitChange {currentSuit}]";
}

/// <summary>A trick is complete.</summary>
public sealed class TricksStateChange(Trick trick) : IGameStateChange
{
    public TricksStateChange() : this(new()) { }

    public Trick trick { get; set; } = trick;

    public void Accept<T>(IGameStateChangeVisitor<T> visitor, T state) => visitor.Zivazo().Visit(this, state);

    public override string ToString() => $"[TricksStateChange {trick}]";
}

/// <summary>The turn passes during the play of Coinche, with what the next player may declare before the first card.</summary>
public sealed class CoincheTurnStateChange : IGameStateChange
{
    public int previousPlayer { get; set; }
    public int nextPlayer { get; set; }
    public List<Declaration>? declarations { get; set; }

    public void Accept<T>(IGameStateChangeVisitor<T> visitor, T state) => visitor.Zivazo().Visit(this, state);

    public override string ToString() =>
        $"[CoincheTurnStateChange] previousPlayer: {previousPlayer} nextPlayer: {nextPlayer} declarations: {declarations?.Count ?? -1} ";
}

/// <summary>The points of a Coinche deal as they were played, shown before the contract is settled.</summary>
public sealed class PreEndGame : IGameStateChange
{
    public IGameScore? score { get; set; }

    public void Accept<T>(IGameStateChangeVisitor<T> visitor, T state) => visitor.Zivazo().Visit(this, state);
}
