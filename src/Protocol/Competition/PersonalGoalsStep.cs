using Zivazo;

namespace Harbinet.Competition;

/// <summary>A step of a track of personal goals: a score, and what it pays once.</summary>
public interface IGoalsStep
{
    /// <summary>Names the picture of its gift.</summary>
    string SpriteId { get; }

    int ScoreThreshold { get; }

    RewardAmount[] Rewards { get; }
}

/// <summary>A step as configurations write it.</summary>
public class PersonalGoalsStep : IGoalsStep
{
    public const string defaultId = "base";

    public int unlockPoints;
    public RewardAmount[] rewards = [];
    public string spriteId = "";

    public PersonalGoalsStep(int unlockPoints, RewardAmount[] rewards, string spriteId) =>
        (this.unlockPoints, this.rewards, this.spriteId) = (unlockPoints, rewards, spriteId);

    protected PersonalGoalsStep() { }

    public virtual string SpriteId => string.IsNullOrWhiteSpace(spriteId) ? defaultId : spriteId;

    public virtual int ScoreThreshold => unlockPoints;

    public virtual RewardAmount[] Rewards => rewards;
}
