using Zivazo;

namespace Harbinet.Players;

public sealed class Referral_AcceptEventDataInput : BaseDataInput
{
    /// <summary>The player who invited the caller.</summary>
    public string referrerId = "";

    public override string EventName => "Referral_Accept";
}

public sealed class Referral_AcceptEventDataOutput : BaseDataOutput
{
    public bool ReferralAccepted;
}

public sealed class Referral_QueryEventDataInput : BaseDataInput
{
    public override string EventName => "Referral_Query";
}

public sealed class Referral_QueryEventDataOutput : BaseDataOutput
{
    public bool NeedsRewarding;

    /// <summary>The invited players for whom the caller has not been rewarded yet.</summary>
    public List<string> Referrees = [];
}

public sealed class Referral_RewardEventDataInput : BaseDataInput
{
    /// <summary>Empty when the caller claims the reward for having been invited.</summary>
    public List<string> referrees = [];

    public override string EventName => "Referral_Reward";
}

public sealed class Referral_RewardEventDataOutput : BaseDataOutput;
