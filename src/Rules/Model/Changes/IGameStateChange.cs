namespace Harbinet.Rules;

/// <summary>
/// One step of a move: applied to the game's state, then announced, so that the table can show it.
/// A change is a plain record and is trusted to fit the state for which it was made.
/// </summary>
public interface IGameStateChange
{
    void Accept<T>(IGameStateChangeVisitor<T> visitor, T state);
}

/// <summary>
/// Answers the changes that any card game has. The changes of this game need a visitor that is also an
/// <see cref="Zivazo.Core.Rules.IGameStateChangeVisitorZivazo{T}"/>.
/// </summary>
public interface IGameStateChangeVisitor<T>
{
    void Visit(CardStateChange change, T state);
    void Visit(TurnStateChange change, T state);
    void Visit(EndGame change, T state);
}

public sealed class GameStateChangedEventArgs(IGameStateChange gameStateChange, bool isUndo) : EventArgs
{
    public IGameStateChange GameStateChange { get; } = gameStateChange;

    /// <summary>Always false: no move is taken back.</summary>
    public bool IsUndo { get; } = isUndo;
}
