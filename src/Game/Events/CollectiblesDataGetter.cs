using Harbinet.Economy;

namespace Harbinet.Events;

/// <summary>The sticker collections.</summary>
public sealed class CollectiblesDataGetter
{
    public void AddCollectibles(IReadOnlyList<ReceivedCollectible>? collectibles, bool doCgaAnimation) { }
}
