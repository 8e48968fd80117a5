using Zivazo;

namespace Harbinet.Support;

/// <summary>How far the player is with rating the game. Travels as its name.</summary>
public enum RatingState
{
    Disabled = 0,
    WaitingTrigger = 1,
    ShouldVoteAndRedeem = 2,
    ShouldVoteNoRedeem = 3,
    ShouldRedeem = 4,
}

public sealed class RegisterActionRequest(int stars) : BaseDataInput
{
    public RegisterActionRequest() : this(0)
    {
    }

    /// <summary>0 for a popup that was closed without a vote.</summary>
    public int stars = stars;

    public override string EventName => "Rating_RegisterUserAction";
}

public class RegisterActionResponse : BaseDataOutput
{
    public RateUsV2Notification nextState = new();

    public RateUsV2Notification NextState => nextState;
}

public sealed class RedeemRequest : BaseDataInput
{
    public override string EventName => "Rating_Redeem";
}

public sealed class RedeemResponse : RegisterActionResponse
{
    public RewardAmount[] rewards = [];

    public RewardAmount[] Rewards => rewards;
}
