using Harbinet.Economy;

namespace Harbinet.Events;

/// <summary>The stickers that a call has brought.</summary>
public sealed class ReceivedCollectiblesContainer
{
    public List<ReceivedCollectible> collectibles = [];
}
