using Zivazo;

namespace Harbinet.Events;

public sealed class SafeOpenEventDataInput : BaseDataInput
{
    public override string EventName => "SafeOpen";
}

public sealed class SafeOpenEventDataOutput : BaseDataOutput;

/// <summary>A player's safe as it stands. One without an id tells that there is none yet.</summary>
public sealed class SafeData
{
    public string id = "";

    /// <summary>When the next safe begins, empty.</summary>
    public string expireDate = "";

    /// <summary>Buying it opens the safe.</summary>
    public string purchasableId = "";

    public SafeCurrencyData[] currencyData = [];
    public float fillPercentage;
    public TableContribution[] tableContributions = [];
}

/// <summary>What the safe holds of one currency, and how much it can hold.</summary>
public sealed class SafeCurrencyData : RewardAmount
{
    public long maxAmount;
}

/// <summary>What a match at one table adds.</summary>
public sealed class TableContribution
{
    public string tableId = "";
    public RewardAmount[] contributions = [];
}
