using Harbinet.Economy;
using Harbinet.Engine;

namespace Harbinet.Events;

/// <summary>The sticker collections.</summary>
public sealed class CollectiblesDataGetter
{
    /// <summary>The collections whose stickers can be won now; none are delivered yet.</summary>
    public List<ClientCollection> Winnable { get; } = [];

    public bool HasData => Winnable.Count > 0;

    public IReadOnlyList<ClientCollection> GetWinnableCollections() => Winnable;

    public void AddCollectibles(IReadOnlyList<ReceivedCollectible>? collectibles, bool doCgaAnimation) { }
}

public sealed record ClientCollection(string Id, Sprite? BookSprite);

/// <summary>A sticker, and how many copies of it the player has.</summary>
public sealed record ClientCollectible(string Id, Sprite? Sprite, int Quantity)
{
    public bool Owned => Quantity != 0;
}
