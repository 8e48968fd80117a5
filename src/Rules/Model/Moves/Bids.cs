namespace Harbinet.Zivazo.Core.DataModel;

public interface IContractProposal;

/// <summary>A classic bid: take with a trump suit, or pass.</summary>
public sealed class ContractProposalZivazo : GameAction
{
    public int Subscriber { get; set; }
    public int TargetScore { get; set; }
    public SuitType Trump { get; set; }
    public bool isPassed { get; set; }

    /// <summary>The turned-up card.</summary>
    public int CardId { get; set; }

    public override T Accept<T>(IActionVisitor<T> visitor, GameState gameState) => visitor.Visit(gameState, this);

    public override string ToString() =>
        $"[ContractProposalZivazo: Subscriber={Subscriber}, TargetScore={TargetScore}, Trump={Trump}, "
        + $"isPassed={isPassed}, CardId={CardId}, Undoable={Undoable}]";
}

/// <summary>A Coinche bid, pass, coinche and surcoinche in one. The players' own moves are the three below.</summary>
public sealed class ContractProposalCoinche : GameAction, IContractProposal
{
    public int Subscriber { get; set; }
    public int TargetScore { get; set; }
    public SuitType Trump { get; set; }
    public bool isPassed { get; set; }
    public bool Double { get; set; }
    public bool ReDouble { get; set; }
    public bool AllTrump { get; set; }
    public bool NoTrump { get; set; }

    public override T Accept<T>(IActionVisitor<T> visitor, GameState gameState) => visitor.Visit(gameState, this);

    public override string ToString() =>
        $"[ContractProposalCoinche: Subscriber={Subscriber}, TargetScore={TargetScore}, Trump={Trump}, isPassed={isPassed}, Double={Double}, " +
        $"ReDouble={ReDouble}, AllTrump={AllTrump}, NoTrump={NoTrump}, Undoable={Undoable}]";
}

/// <summary>Coinche: "I take", a bid of a value with a trump suit, all trump or no trump.</summary>
public sealed class JePrendsContractCoinche : GameAction
{
    public int PlayerId { get; set; }
    public TargetScoreZivazoCoinche Value { get; set; }
    public ContractSuit Trump { get; set; }

    public override T Accept<T>(IActionVisitor<T> visitor, GameState gameState) => visitor.Visit(gameState, this);
}

/// <summary>Coinche: "I pass".</summary>
public sealed class JePasseContractCoinche : GameAction
{
    public int PlayerId { get; set; }

    public override T Accept<T>(IActionVisitor<T> visitor, GameState gameState) => visitor.Visit(gameState, this);
}

/// <summary>Coinche: doubles the opponents' contract, or redoubles one that was doubled.</summary>
public sealed class JeCoincheContractCoinche : GameAction
{
    public int PlayerId { get; set; }

    public override T Accept<T>(IActionVisitor<T> visitor, GameState gameState) => visitor.Visit(gameState, this);
}
