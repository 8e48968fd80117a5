namespace ZivazoV2;

/// <summary>Who plays the cards of the computer players. The names are those of the configuration.</summary>
public enum FakeBotType
{
    DUMMY = 0,
    SIMPLE_AI = 1,
    TREE_AI = 2,
    GOAL_AI = 3,
}

/// <summary>Who bids for the tree and goal players.</summary>
public enum ContractBotType
{
    SIMPLE_AI = 0,
    CONTRACT_AI = 1,
}

public interface IZivazoBotSettings
{
    /// <summary>The score that a hand needs to be taken with.</summary>
    int TargetScore { get; }
}

public interface ICoincheBotSettings
{
    float CompanionWeight { get; }
    bool EnableDefensiveBidding { get; }
    int DefensiveBiddingMargin { get; }
}

/// <summary>How the bidding bots are tuned.</summary>
public class BotSettings : IZivazoBotSettings, ICoincheBotSettings
{
    public int targetScore = 31;
    public float companionWeight = 0.75f;
    public bool enableDefensiveBidding;
    public int defensiveBiddingMargin = 10;

    public virtual int TargetScore => targetScore;
    public virtual float CompanionWeight => companionWeight;
    public virtual bool EnableDefensiveBidding => enableDefensiveBidding;
    public virtual int DefensiveBiddingMargin => defensiveBiddingMargin;
}
