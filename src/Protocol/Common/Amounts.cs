using Harbinet.Foundation;

namespace Zivazo;

/// <summary>A currency or an item, and how much of it.</summary>
public class BaseAmount
{
    /// <summary>The id of its configuration, such as "currency.coins".</summary>
    public string id = "";
    public long amount;

    /// <summary>A JSON object inside a text; empty when there are none.</summary>
    public string properties = "";

    public string Id => id;
    public long Amount => amount;

    /// <summary>Read anew each time.</summary>
    public Dictionary<string, object?> Properties =>
        string.IsNullOrEmpty(properties) ? [] : RecordJson.Read<Dictionary<string, object?>>(properties);

    /// <summary>The base of typed sets of properties.</summary>
    public abstract class BaseAmountProperties;
}

/// <summary>What has to be paid.</summary>
public class PaymentAmount : BaseAmount;

/// <summary>What is received.</summary>
public class RewardAmount : BaseAmount;
