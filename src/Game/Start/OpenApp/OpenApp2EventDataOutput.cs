using Harbinet.CloudOps;
using Harbinet.Home;

namespace Harbinet.App;

/// <summary>What the server tells at each start: the player, and the first state of what it pushes from then on.</summary>
public sealed class OpenApp2EventDataOutput<TUser> : BaseDataOutput
{
    public List<ABTestVariantDefinition> abTests = [];
    public TUser? user;
    public List<string> audiences = [];
    public CouponResetInfo? couponResetInfo;
    public Currency_EnsureResetResponse? resetData;

    /// <summary>What was lost since the last start because its time was over.</summary>
    public RewardAmount[] lapsed = [];

    /// <summary>The server knows other people.</summary>
    public bool hasCompany;

    public FeatureBlockList? featureBlocks;
    public RateUsV2Notification? rating;
}
