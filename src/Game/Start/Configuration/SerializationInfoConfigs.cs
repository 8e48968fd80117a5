namespace Harbinet.App;

/// <summary>A popup that the home screen offers for a while, with news or a gift.</summary>
[ConfigType("infos")]
public sealed class SerializationInfoConfigs : ConfigObject
{
    public string _id = "";
    public bool isActive;

    /// <summary>The popup's scene inside a content pack.</summary>
    public string assetBundleScenePath = "";
    public string start = "";
    public string end = "";
    public bool isGift;
    public int authorityPriority;
    public int priority;
    public bool requireStore;
    public string vg_prize = "";
    public string prize_reason = "";

    public string Id => _id;
    public bool IsActive => isActive;
    public string AssetBundleSceneName => assetBundleScenePath;
    public DateTime Start => start.ToDateTime();
    public DateTime End => end.ToDateTime();
    public bool IsGift => isGift;
    public int AuthorityPriority => authorityPriority;
    public int Priority => priority;
    public bool RequireStore => requireStore;
    public string VgPrize => vg_prize;
    public string PrizeReason => prize_reason;
}
