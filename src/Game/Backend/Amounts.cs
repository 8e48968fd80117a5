namespace Zivazo;

/// <summary>A currency or an item, and how much of it.</summary>
public abstract class BaseAmount
{
    public string id = "";
    public long amount;
}

/// <summary>What has to be paid.</summary>
public sealed class PaymentAmount : BaseAmount;

/// <summary>What is received.</summary>
public sealed class RewardAmount : BaseAmount;
