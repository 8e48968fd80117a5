using Harbinet.Rules;

namespace Harbinet.Zivazo.Core.Rules;

/// <summary>Answers the changes that only this game has.</summary>
public interface IGameStateChangeVisitorZivazo<T>
{
    void Visit(ContractChange change, T state);
    void Visit(DeclarationsChange change, T state);
    void Visit(DeclarationsProposalChange change, T state);
    void Visit(GamePhaseChange change, T state);
    void Visit(SuitChange change, T state);
    void Visit(TricksStateChange change, T state);
    void Visit(RezivazoStateChange change, T state);
    void Visit(CoincheTurnStateChange change, T state);
    void Visit(EndMatch change, T state);
    void Visit(PreEndGame change, T state);
}

static class GameStateChangeVisitorExtension
{
    /// <summary>The side of the visitor that knows this game's changes; a visitor without one can't apply them.</summary>
    public static IGameStateChangeVisitorZivazo<T> Zivazo<T>(this IGameStateChangeVisitor<T> visitor) =>
        (IGameStateChangeVisitorZivazo<T>)visitor;
}
