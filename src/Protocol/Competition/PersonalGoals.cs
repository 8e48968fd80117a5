using Zivazo;

namespace Harbinet.Competition;

/// <summary>A member's own goals in one race.</summary>
public sealed class PersonalGoalsContainer : RunTimeData
{
    public int score;
    public bool hasDoneTutorial;
    public bool hasDoneAnyIngredientsTutorial;
    public HorseRacePersonalGoal[]? goals;

    public IReadOnlyList<IGoalsStep>? Goals => goals;
    public int Score => score;
    public bool TutorialComplete => hasDoneTutorial;
    public bool HasDoneAnyIngredientsTutorial => hasDoneAnyIngredientsTutorial;

    /// <summary>Reached and not yet taken.</summary>
    public int AvailablePrizesCount => Steps.Count(goal => score >= goal.unlockPoints && !goal.redeemed);

    public int CollectedPrizesCount => Steps.Count(static goal => goal.redeemed);

    HorseRacePersonalGoal[] Steps => goals ?? [];

    public bool HasRedeemedStep(int threshold) => Array.Exists(Steps, goal => goal.unlockPoints == threshold && goal.redeemed);

    public void SetTutorialDone() => hasDoneTutorial = true;

    public void SetAnyIngredientsTutorialDone() => hasDoneAnyIngredientsTutorial = true;

    public void Redeem(int threshold) => Array.Find(Steps, goal => goal.unlockPoints == threshold)?.SetRedeemed(true);

    public bool RedeemPrize(int threshold)
    {
        Redeem(threshold);
        return true;
    }
}

public sealed class HorseRacePersonalGoal : IGoalsStep
{
    public int unlockPoints;
    public RewardAmount[] rewards = [];
    public bool redeemed;
    public string spriteId = "";

    public string SpriteId => spriteId;
    public int ScoreThreshold => unlockPoints;
    public RewardAmount[] Rewards => rewards;
    public bool Redeemed => redeemed;

    public void SetRedeemed(bool isRedeemed) => redeemed = isRedeemed;
}

/// <summary>A goal of the race as its catalogue writes it.</summary>
public sealed class HorseRacePersonalGoalStep : PersonalGoalsStep
{
    public HorseRacePersonalGoalStep() { }

    public HorseRacePersonalGoalStep(int unlockPoints, RewardAmount[] rewards, string spriteId) : base(unlockPoints, rewards, spriteId) { }
}
