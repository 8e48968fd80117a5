using Harbinet.Foundation;
using Zivazo;

namespace Harbinet.Competition;

public class PersonalGoals_RedeemPrizeEventDataInput : BaseDataInput
{
    /// <summary>Names the step.</summary>
    [Stored("scoreThreshold")] public int ScoreThreshold { get; set; }

    public override string EventName => "XR_RedeemPersonalGoal";
}

public sealed class PersonalGoals_RedeemPrizeEventDataOutput : BaseDataOutput
{
    [Stored("redeemPrizeResult")] public RedeemPersonalGoalPrizeResponse? RedeemPrizeResult { get; set; }
}

public sealed class PersonalGoals_SetTutorialDoneEventDataInput : BaseDataInput
{
    public override string EventName => "XR_SetGoalTutorialDone";
}

public sealed class PersonalGoals_SetTutorialDoneEventDataOutput : BaseDataOutput
{
    [Stored("hashInfo")] public SetTutorialDoneResponse? HashInfo { get; set; }
}

public sealed class SetAnyIngredientsTutorialDoneEventDataInput : BaseDataInput
{
    public override string EventName => "XR_SetAnyIngredientsTutorialDone";
}

public sealed class SetAnyIngredientsTutorialDoneEventDataOutput : BaseDataOutput;

/// <summary>A checksum that the game only carries.</summary>
public class HashCodeResponse
{
    public string hashString = "";
    public int hashCode;
}

public sealed class RedeemPersonalGoalPrizeResponse : HashCodeResponse
{
    [Stored("successful")] public bool Successful { get; set; }
    [Stored("rewards")] public RewardAmount[] Rewards { get; set; } = [];
    [Stored("scoreThreshold")] public int ScoreThreshold { get; set; }
    [Stored("stepIndex")] public int StepIndex { get; set; }
}

public sealed class RedeemAllAvailablePersonalGoalPrizesResponse
{
    [Stored] RedeemPersonalGoalPrizeResponse[] goalsRedeemed = [];

    [Stored("successful")] public bool Successful { get; set; }
    [Stored("playerScore")] public int PlayerScore { get; set; }

    public IReadOnlyList<RedeemPersonalGoalPrizeResponse> GoalsRedeemed
    {
        get => goalsRedeemed;
        init => goalsRedeemed = [.. value];
    }

    /// <summary>What one of the steps paid.</summary>
    public sealed class GoalPrizeReward
    {
        public RewardAmount[] rewards = [];
        public int stepIndex;
        public int scoreThresholds;
    }
}

public sealed class SetTutorialDoneResponse : HashCodeResponse
{
    [Stored("ingredientsGivenForTutorial")] public int IngredientsGivenForTutorial { get; set; }
}
