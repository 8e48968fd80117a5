using Harbinet.Foundation;
using Zivazo;

namespace Harbinet.Support;

/// <summary>Adds to one of the player's values; for developers only.</summary>
public sealed class AdminOpsEventDataInput : BaseDataInput
{
    /// <summary>The largest change of coins at a time, up or down.</summary>
    public const long MostCoins = 10_000_000;

    /// <summary>The same for everything else.</summary>
    public const long Most = 100_000;

    [Stored("operation")] public string Operation { get; set; } = "";

    /// <summary>The ingredient, for the operation "Ingredient".</summary>
    [Stored("type")] public string Type { get; set; } = "";
    [Stored("value")] public long Value { get; set; }

    public override string EventName => "AdminOps";
}

public sealed class AdminOpsEventDataOutput : BaseDataOutput;

public sealed class DebugMatch_GetEventDataInput : BaseDataInput
{
    public override string EventName => "DebugMatch_Get";
}

public sealed class DebugMatch_GetEventDataOutput : BaseDataOutput
{
    [Stored("tableShortCode")] public string TableShortCode { get; set; } = "";
    [Stored("cardPreset")] public SerializableMatchPreset? CardPreset { get; set; }
}

/// <summary>The ids of the cards that each seat is dealt; "bot" is the bottom.</summary>
public sealed class SerializableMatchPreset
{
    [Stored("bot")] public List<int> Bot { get; set; } = [];
    [Stored("top")] public List<int> Top { get; set; } = [];
    [Stored("right")] public List<int> Right { get; set; } = [];
    [Stored("left")] public List<int> Left { get; set; } = [];

    public bool IsValid => this is { Bot.Count: 8, Top.Count: 8, Right.Count: 8, Left.Count: 8 };

    public IEnumerable<int> Cards => [.. Bot, .. Top, .. Right, .. Left];
}
