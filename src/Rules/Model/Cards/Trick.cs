using Harbinet.Foundation;

namespace Harbinet.Zivazo.Core.DataModel;

/// <summary>A card and the seat that played it; no card for a seat that hasn't played yet.</summary>
public sealed class Discard
{
    public Discard() { }

    public Discard(int playerId, Card? card)
    {
        PlayerID = playerId;
        this.card = card;
    }

    public int PlayerID { get; set; }
    public Card? card { get; set; }

    public override string ToString() => $"[Discard: PlayerID={PlayerID}, card={card}]";
}

public sealed class Trick
{
    /// <summary>In play order, from the player who led.</summary>
    public List<Discard> Discards { get; set; } = [];

    public int winnerPlayerId { get; set; }

    /// <summary>The card points alone, without the last trick's bonus.</summary>
    public int Score { get; set; }

    public override string ToString() => $"[Trick: Discards={Discards.JoinToString()}, Score={Score}]";
}
