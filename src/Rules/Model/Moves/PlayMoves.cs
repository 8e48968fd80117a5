using Harbinet.Foundation;

namespace Harbinet.Zivazo.Core.DataModel;

/// <summary>Deals the cards and opens the bidding.</summary>
public sealed class StartGame : GameAction
{
    public override T Accept<T>(IActionVisitor<T> visitor, GameState gameState) => visitor.Visit(gameState, this);

    public override string ToString() => $"[StartGame: Undoable={Undoable}]";
}

/// <summary>A move that no game knows any more; it is kept so that meeting it fails loudly.</summary>
public sealed class StartPlay : GameAction
{
    public override T Accept<T>(IActionVisitor<T> visitor, GameState gameState) => throw new InvalidOperationException("Obsolete");

    public override string ToString() => $"[StartPlay: Undoable={Undoable}]";
}

public sealed class PlayCard : GameAction
{
    public int PlayerId { get; set; }

    /// <summary>The id of the card.</summary>
    public int SelectedCard { get; set; }

    public override T Accept<T>(IActionVisitor<T> visitor, GameState gameState) => visitor.Visit(gameState, this);

    public override string ToString() => $"[PlayCard: PlayerId={PlayerId}, SelectedCard={SelectedCard}, Undoable={Undoable}]";
}

/// <summary>Announces combinations of the hand before its first card is played. Each declaration names the seat that makes it.</summary>
public sealed class MakeDeclaration : GameAction
{
    public List<Declaration>? declarations { get; set; }

    public override T Accept<T>(IActionVisitor<T> visitor, GameState gameState) => visitor.Visit(gameState, this);

    public override string ToString() => $"[MakeDeclaration: Declarations={declarations?.JoinToString()}, Undoable={Undoable}]";
}
