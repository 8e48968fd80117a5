using Harbinet.MVVM;

namespace Zivazo.StoreV2;

/// <summary>Picks one record of the list that it receives.</summary>
public sealed class StoreElementFirstOrDefaultAdapter : BaseDataReceiver<List<SubViewModelData>>
{
    List<SubViewModelData> list = [];

    public int ElementNumber { get; set; }

    public SubViewModelData? Element => list.ElementAtOrDefault(ElementNumber);

    /// <summary>A list that is too short leaves the former one in place.</summary>
    public override void OnDataReceived(List<SubViewModelData>? value) => list = value?.Count > ElementNumber ? value : list;
}

/// <summary>Tells the adapter on its object which record to pick, counted from 1.</summary>
public sealed class StoreOfferDynamicIndexAdapter : BaseDataReceiver<int>
{
    public override void OnDataReceived(int value) => GetComponent<StoreElementFirstOrDefaultAdapter>()!.ElementNumber = value - 1;
}

/// <summary>Which icon stands for which offer.</summary>
public sealed class OfferShortcodesConfig
{
    public List<Entry> entries = [];

    public sealed record Entry(string shortcode, string iconCode, Sprite? sprite);
}

/// <summary>Which element of a list has come into view.</summary>
public sealed class VisibleScrollElementChangeEvent : SceneEvent<int>;
