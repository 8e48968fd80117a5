using Harbinet.MVVM;

namespace Zivazo.StoreV2;

/// <summary>Receives which dot is lit, counted from 1.</summary>
public sealed class StoreOfferCirclesHighlighter : BaseDataReceiver<int>
{
    public override void OnDataReceived(int value) => GetComponent<StoreOfferCirclesHandler>()!.Highlighted = value - 1;
}
