namespace Harbinet.Zivazo.Core.DataModel;

/// <summary>Marks what the wire model can carry.</summary>
public interface IProtoSerializable;

/// <summary>
/// A move: the unit that a player makes, the validator judges, the executor carries out and the other players
/// receive. A move is filled once and never changed after it was submitted.
/// </summary>
public abstract class GameAction : IProtoSerializable
{
    public abstract T Accept<T>(IActionVisitor<T> visitor, GameState gameState);

    public virtual bool Undoable => false;
}

/// <summary>Answers every kind of move. The validators judge it, the executors turn it into state changes.</summary>
public interface IActionVisitor<T>
{
    T Visit(GameState gameState, StartGame action);
    T Visit(GameState gameState, PlayCard action);
    T Visit(GameState gameState, ContractProposalZivazo action);
    T Visit(GameState gameState, ContractProposalCoinche action);
    T Visit(GameState gameState, MakeDeclaration action);
    T Visit(GameState gameState, JePrendsContractCoinche action);
    T Visit(GameState gameState, JePasseContractCoinche action);
    T Visit(GameState gameState, JeCoincheContractCoinche action);
}
