using Harbinet.Foundation;
using Zivazo;

namespace Harbinet.LuckyWheel;

public enum LuckyWheelLayerType { Normal = 0, Free = 1, Jackpot = 2 }

/// <summary>One slice in one of its layers. A slice that is won gives way to that of the next layer.</summary>
public sealed class LuckyWheelSlice : IEquatable<LuckyWheelSlice>
{
    public int sliceIndex;
    public int layerIndex;
    public string layerType = "";
    public RewardAmount[] rewards = [];

    public int SliceIndex => sliceIndex;

    public int LayerIndex => layerIndex;

    public RewardAmount[] Rewards => rewards;

    public LuckyWheelLayerType LayerType =>
        Enum.TryParse<LuckyWheelLayerType>(layerType, ignoreCase: true, out var type) && Enum.IsDefined(type)
            ? type
            : LuckyWheelLayerType.Normal;

    /// <summary>The same place and layer, whatever it pays.</summary>
    public bool Equals(LuckyWheelSlice? other) => other is not null && other.sliceIndex == sliceIndex && other.layerIndex == layerIndex;

    public override bool Equals(object? obj) => Equals(obj as LuckyWheelSlice);

    public override int GetHashCode() => HashCode.Combine(sliceIndex, layerIndex);

    public override string ToString() =>
        $"sliceIndex: {sliceIndex}, layerIndex: {layerIndex}, layerType: {layerType}, rewards: {string.Join(",", rewards.Select(static reward => $"{reward.id}: {reward.amount}"))}";
}

/// <summary>One spin as the server drew it.</summary>
public sealed class LuckyWheelExtraction
{
    /// <summary>The whole wheel afterwards, by index.</summary>
    public LuckyWheelSlice[] slices = [];

    /// <summary>As it was when it was won.</summary>
    public LuckyWheelSlice extractedSlice = new();

    public LuckyWheelSlice[] Slices => slices;

    public LuckyWheelSlice ExtractedSlice => extractedSlice;
}

/// <summary>What a spin has won, for the log.</summary>
public sealed record LuckyWheelReward(int extractionOrder, LuckyWheelSlice extractedSlice)
{
    public int ExtractionOrder => extractionOrder;

    public LuckyWheelSlice ExtractedSlice => extractedSlice;

    public override string ToString() => $"extractionOrder: {extractionOrder}, extractedSlice: {extractedSlice}";
}

public sealed class LuckyWheelGetDataInput : BaseDataInput
{
    [Stored("containerId")] public string ContainerId { get; set; } = "";

    public override string EventName => "LuckyWheel_GetData";
}

public sealed class LuckyWheelGetDataOutput : BaseDataOutput
{
    [Stored("slices")] public LuckyWheelSlice[] Slices { get; set; } = [];
}

/// <summary>Uses up all spins that the player has.</summary>
public sealed class LuckyWheelConsumeAllInput : BaseDataInput
{
    [Stored("containerId")] public string ContainerId { get; set; } = "";

    public override string EventName => "LuckyWheel_ConsumeAll";
}

public sealed class LuckyWheelConsumeAllOutput : BaseDataOutput
{
    /// <summary>One for each spin, in the order in which they were drawn.</summary>
    [Stored("results")] public LuckyWheelExtraction[] Results { get; set; } = [];
}
