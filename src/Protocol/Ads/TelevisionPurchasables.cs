using Harbinet.Sorvel.Purchasing;

namespace Harbinet.Ads;

/// <summary>The Television is made of purchasables: one that turns a video into progress, and steps that cost progress.</summary>
public static class TelevisionPurchasables
{
    public const string TelevisionTag = "Television";
    public const string TelevisionStepTag = "TelevisionStep";
    public const string Progress = "currency.televisionWatch";
    public const string Placement = "TelevisionWatch";

    /// <summary>The user datum that says until when the next step cools down.</summary>
    public const string PauseEnd = "televisionPauseEnd";
}

public sealed class TelevisionPurchasableStepProperties : PurchasableInstance.PurchasableProperties
{
    /// <summary>From 0, without gaps.</summary>
    public int order;

    /// <summary>How long the step waits after the one before it was redeemed.</summary>
    public string cooldown = "";
}
