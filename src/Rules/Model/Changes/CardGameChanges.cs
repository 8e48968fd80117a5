using Harbinet.Foundation;

namespace Harbinet.Rules;

/// <summary>Cards move from one zone to the end of another.</summary>
public sealed class CardStateChange : IGameStateChange
{
    /// <summary>As <see cref="fromZone"/>: the cards that the players of the last trick have on the table.</summary>
    public const int AllPlayersTable = -10;

    public int[] affectedCards { get; set; } = [];
    public int fromZone { get; set; }
    public int toZone { get; set; }

    public void Accept<T>(IGameStateChangeVisitor<T> visitor, T state) => visitor.Visit(this, state);

    public override string ToString() => $"[CardStateChange from {fromZone} to {toZone}: {affectedCards.JoinToString()}]";
}

/// <summary>The turn passes; from -1 when the first turn begins.</summary>
public sealed class TurnStateChange : IGameStateChange
{
    public int previousPlayer { get; set; }
    public int nextPlayer { get; set; }
    public int previousPhase { get; set; }
    public int nextPhase { get; set; }

    public void Accept<T>(IGameStateChangeVisitor<T> visitor, T state) => visitor.Visit(this, state);

    public override string ToString() => $"[TurnStateChange from {previousPlayer} {previousPhase} to {nextPlayer} {nextPhase}]";
}

/// <summary>The last card of the deal is played and the deal is scored.</summary>
public sealed class EndGame : IGameStateChange
{
    public IGameScore? score { get; set; }

    public void Accept<T>(IGameStateChangeVisitor<T> visitor, T state) => visitor.Visit(this, state);

    public override string ToString() => $"[EndGame: score={score}]";
}
