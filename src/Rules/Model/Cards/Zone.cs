using Harbinet.Foundation;

namespace Harbinet.Zivazo.Core.DataModel;

/// <summary>An ordered pile of card ids; index 0 is the card that was added first (in the deck: its top).</summary>
public class Zone
{
    public Zone() => cardList = [];

    public Zone(int id)
    {
        Id = id;
        cardList = [];
    }

    protected Zone(int id, int capacity)
    {
        Id = id;
        cardList = new(capacity);
    }

    protected Zone(int id, IEnumerable<int> cardIds)
    {
        Id = id;
        cardList = [.. cardIds];
    }

    /// <summary>A <see cref="ZoneId"/> as a number.</summary>
    public int Id { get; set; }

    /// <summary>The team of the player who owns the zone; none for the shared zones.</summary>
    public int? TeamId { get; set; }

    public List<int> cardList { get; set; }
    public bool IsPublic { get; set; }

    public void AddCards(ReadOnlySpan<int> cardIds) => cardList.AddRange(cardIds);

    /// <summary>Takes out every occurrence of the given cards; cards that aren't here are ignored.</summary>
    public void RemoveCards(ReadOnlySpan<int> cardIds)
    {
        var kept = 0;
        for (var i = 0; i < cardList.Count; i++)
            if (!cardIds.Contains(cardList[i]))
                cardList[kept++] = cardList[i];
        cardList.RemoveRange(kept, cardList.Count - kept);
    }

    public override string ToString() => $"[Zone: Id={Id}, TeamId={TeamId}, cardList={cardList.JoinToString()}, IsPublic={IsPublic}]";

    private protected string Print(string kind) => $"[{kind}: [{cardList.JoinToString()}]]";
}

public sealed class Deck : Zone
{
    public Deck() { }
    public Deck(int id) : base(id) { }
    public Deck(int id, int capacity) : base(id, capacity) { }
    public Deck(int id, IEnumerable<int> cardIds) : base(id, cardIds) { }

    public override string ToString() => Print(nameof(Deck));
}

public sealed class PlayerHand : Zone
{
    public PlayerHand(int id) : base(id) { }
    public PlayerHand(int id, int capacity) : base(id, capacity) { }
    public PlayerHand(int id, IEnumerable<int> cardIds) : base(id, cardIds) { }

    public override string ToString() => Print(nameof(PlayerHand));
}

/// <summary>The card that a player has put on the table in the current trick.</summary>
public sealed class PlayerGame : Zone
{
    public PlayerGame(int id) : base(id) { }
    public PlayerGame(int id, int capacity) : base(id, capacity) { }
    public PlayerGame(int id, IEnumerable<int> cardIds) : base(id, cardIds) { }

    public override string ToString() => Print(nameof(PlayerGame));
}

/// <summary>The cards of the tricks that a player won.</summary>
public sealed class PlayerCollectedCards : Zone
{
    public PlayerCollectedCards(int id) : base(id) { }
    public PlayerCollectedCards(int id, int capacity) : base(id, capacity) { }
    public PlayerCollectedCards(int id, IEnumerable<int> cardIds) : base(id, cardIds) { }

    public override string ToString() => Print(nameof(PlayerCollectedCards));
}
