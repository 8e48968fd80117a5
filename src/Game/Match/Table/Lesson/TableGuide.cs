using System.Collections;
using Harbinet.Zivazo.Core.Rules;

namespace ZivazoV2;

/// <summary>When in a deal there may be something to explain.</summary>
public enum GuideMoment
{
    Dealt,

    // The player has just been asked for one of these.
    Bid,
    Declaration,
    Card,

    /// <summary>Its four cards still lie on the table.</summary>
    TrickOver,

    /// <summary>Before the points are counted.</summary>
    DealOver,
}

/// <summary>Stands by a new player at the card table.</summary>
public abstract class TableGuide : Component
{
    protected TableView Table => GetComponent<TableView>()!;

    /// <summary>The running deal, which may be ahead of what the table shows.</summary>
    protected Game Game { get; private set; } = null!;

    /// <summary>The local player's number in the rules.</summary>
    protected int Me { get; private set; }

    public void BeginDeal(Game game, int myIndex) => (Game, Me) = (game, myIndex);

    /// <summary>The table shows nothing further until this ends.</summary>
    /// <param name="isAsking">Whether the table still waits for the player's answer.</param>
    public abstract IEnumerator Explain(GuideMoment moment, Func<bool> isAsking);
}
