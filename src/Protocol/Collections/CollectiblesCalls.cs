using Harbinet.Foundation;
using Zivazo;

namespace Harbinet.Collections;

public sealed class Collectibles_RedeemCollectedEventDataInput : BaseDataInput
{
    public override string EventName => "Collectibles_RedeemCollected";
}

public sealed class Collectibles_RedeemCollectedEventDataOutput : BaseDataOutput
{
    [Stored("rewards")] public List<RewardAmount> Rewards { get; set; } = [];
}

public sealed class Collectibles_RedeemCollectionEventDataInput : BaseDataInput
{
    [Stored("collectionId")] public string CollectionId { get; set; } = "";

    /// <summary>"special" or "division".</summary>
    [Stored("collectionType")] public string CollectionType { get; set; } = "";

    public override string EventName => "Collectibles_RedeemCollection";
}

public sealed class Collectibles_RedeemCollectionEventDataOutput : BaseDataOutput
{
    [Stored("rewards")] public List<RewardAmount> Rewards { get; set; } = [];
}
