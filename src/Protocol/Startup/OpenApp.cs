namespace Zivazo;

/// <summary>Tells the server at each start who and where the device is.</summary>
public sealed class OpenApp2EventDataInput : BaseDataInput
{
    public string acquisitionChannel = "";
    public string acquisitionCampaign = "";

    /// <summary>The offset from universal time: 01:00:00, -05:30:00.</summary>
    public string timezone = "";
    public string deviceId = "";
    public string deviceOs = "";
    public string deviceOsVersion = "";
    public string deviceModel = "";

    public override string EventName => "OpenApp2";
}

/// <summary>Whether the season's coupons were taken away at this start, and how many.</summary>
public sealed class CouponResetInfo
{
    public long resetAmount;
    public bool resetPerformed;

    public long ResetAmount => resetAmount;
    public bool ResetPerformed => resetPerformed;
}

/// <summary>The currencies that are set back from time to time.</summary>
public sealed class Currency_EnsureResetResponse : BaseDataOutput
{
    public CurrencyResetRewardAmount[] resettables = [];
    public string resetDate = "";

    public CurrencyResetRewardAmount[] Resettables => resettables;
    public string ResetDate => resetDate;
}

/// <summary>The amount is what the reset has changed.</summary>
public sealed class CurrencyResetRewardAmount : RewardAmount
{
    public string nextResetDate = "";

    public string NextResetDate => nextResetDate;
}
