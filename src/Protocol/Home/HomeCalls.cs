namespace Zivazo;

/// <summary>The player has seen what a "view" step shows.</summary>
public sealed class FTUE_ViewEventDataInput : BaseDataInput
{
    public string id = "";

    public override string EventName => "FTUE_View";
}

public sealed class FTUE_ViewEventDataOutput : BaseDataOutput;

/// <summary>The player takes the prize of a "consume" step.</summary>
public sealed class FTUE_ConsumeEventDataInput : BaseDataInput
{
    public string id = "";

    public override string EventName => "FTUE_Consume";
}

public sealed class FTUE_ConsumeEventDataOutput : BaseDataOutput
{
    /// <summary>Nothing when the step was completed before.</summary>
    public RewardAmount[] rewards = [];
}

/// <summary>Names a gift, as its info does.</summary>
public abstract class FreeGiftInput : BaseDataInput
{
    public string giftReason = "";
    public string giftVgId = "";
}

public sealed class FreeGift_CanShowEventDataInput : FreeGiftInput
{
    public override string EventName => "FreeGift_CanShow";
}

public sealed class FreeGift_CanShowEventDataOutput : BaseDataOutput
{
    public bool canShow;
}

public sealed class FreeGift_RedeemEventDataInput : FreeGiftInput
{
    public override string EventName => "FreeGift_Redeem";
}

public sealed class FreeGift_RedeemEventDataOutput : BaseDataOutput
{
    public RewardAmount[] rewards = [];
}
