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

public sealed class PersonalGoalsContainer : RunTimeData
{
    [Stored("score")] public int Score { get; set; }
    [Stored("hasDoneTutorial")] public bool HasDoneTutorial { get; set; }
    [Stored("hasDoneAnyIngredientsTutorial")] public bool HasDoneAnyIngredientsTutorial { get; set; }
    [Stored("goals")] public List<object> Goals { get; set; } = [];
}

public sealed class RedeemPersonalGoalPrizeResponse
{
    [Stored("successful")] public bool Successful { get; set; }
    [Stored("rewards")] public RewardAmount[] Rewards { get; set; } = [];
    [Stored("scoreThreshold")] public int ScoreThreshold { get; set; }
    [Stored("stepIndex")] public int StepIndex { get; set; }
}

public sealed class RedeemAllAvailablePersonalGoalPrizesResponse
{
    [Stored("successful")] public bool Successful { get; set; }
    [Stored("playerScore")] public int PlayerScore { get; set; }
    [Stored("goalsRedeemed")] public RedeemPersonalGoalPrizeResponse[] GoalsRedeemed { get; set; } = [];
}

public sealed class SetTutorialDoneResponse
{
    [Stored("ingredientsGivenForTutorial")] public int IngredientsGivenForTutorial { get; set; }
}
