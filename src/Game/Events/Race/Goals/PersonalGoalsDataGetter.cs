using Harbinet.Analytics.Events;
using Harbinet.Competition;

namespace Harbinet.Events;

/// <summary>The player's own goals in the race, with what was given and isn't confirmed yet.</summary>
public interface IPersonalGoalsData
{
    bool HasDoneTutorial { get; }
    bool HasPersonalGoals { get; }
    SceneEvent<int> ScoreChanged { get; }

    void SetTutorialDone(Action<SetTutorialDoneResponse?>? callback);
    void AddTemporaryScore(int n);
    void ResetTemporaryScore();
}

/// <summary>Reads the record that <see cref="RaceManager"/> got last, and makes the goals' calls.</summary>
public sealed class PersonalGoalsDataGetter : IPersonalGoalsData, IGoalSet
{
    public static readonly string PersonalGoalsId = "race_personal_goals";

    readonly SceneEvent<int> scoreChanged = new();
    string playerId = "";

    /// <summary>What was given since the last reload.</summary>
    int temporaryScore;

    public List<IGoalsStep> PersonalGoalsSteps => [.. Data?.Goals ?? []];

    public bool HasPersonalGoals => Data?.goals is { Length: > 0 };

    public bool HasDoneTutorial => HasPersonalGoals && Data!.hasDoneTutorial;

    public int CurrentScore => HasPersonalGoals ? Data!.score + temporaryScore : 0;

    public int PrizeRedeemed => Data?.CollectedPrizesCount ?? 0;

    public int AvailablePrizesCount => PersonalGoalsSteps.Count(step => IsPrizeAvailable(step) && !HasRedeemedPrize(step));

    public bool HasUnredeemedPreviousGoals => Manager.previousRace is { CanRedeem: true } && AvailablePrizesCount > 0;

    /// <summary>Gets the new <see cref="CurrentScore"/>.</summary>
    public SceneEvent<int> ScoreChanged => scoreChanged;

    static RaceManager Manager => ServiceLocator.RaceManager;

    static PersonalGoalsContainer? Data => Manager.PersonalGoalsContainer;

    /// <summary>After each reload of the race.</summary>
    public void Initialize()
    {
        playerId = ServiceLocator.RuzuraDeze?.UserId ?? "";
        ResetTemporaryScore();
    }

    public void ResetTemporaryScore()
    {
        temporaryScore = 0;
        scoreChanged.Invoke(CurrentScore);
    }

    public void AddTemporaryScore(int n)
    {
        temporaryScore += n;
        scoreChanged.Invoke(CurrentScore);
    }

    public bool HasRedeemedPrize(IGoalsStep? step) => step is not null && Data?.HasRedeemedStep(step.ScoreThreshold) == true;

    public bool IsPrizeAvailable(IGoalsStep? step) => step is not null && Data is not null && CurrentScore >= step.ScoreThreshold;

    public void SetTutorialDone(Action<SetTutorialDoneResponse?>? callback) =>
        ServerEventHandler.GetEvent<PersonalGoals_SetTutorialDoneEventDataInput, PersonalGoals_SetTutorialDoneEventDataOutput>()
            .Then(answer =>
            {
                Data?.SetTutorialDone();
                callback?.Invoke(answer.HashInfo);
            })
            .Send(new());

    public void SetAnyIngredientsTutorialDone() =>
        ServerEventHandler.GetEvent<SetAnyIngredientsTutorialDoneEventDataInput, SetAnyIngredientsTutorialDoneEventDataOutput>()
            .ShowBlackOverlay(false)
            .Then(static _ => Data?.SetAnyIngredientsTutorialDone())
            .Send(new());

    /// <param name="callback">Also after a refusal, which is an answer.</param>
    public void RedeemPrize(
        IGoalsStep? step, Action<RedeemPersonalGoalPrizeResponse, ReceivedCollectiblesContainer?>? callback,
        Action<Exception>? failed = null)
    {
        if (step is null || Data is null)
            return;
        ServerEventHandler.GetEvent<PersonalGoals_RedeemPrizeEventDataInput, PersonalGoals_RedeemPrizeEventDataOutput>()
            .Then(answer =>
            {
                var result = answer.RedeemPrizeResult ?? new();
                if (result.Successful)
                {
                    Data?.Redeem(result.ScoreThreshold);
                    RaceCloudOps.Report(PrizeRedeem.GetWith($"goal_prize_{result.StepIndex}", PersonalGoalsId), answer);
                }

                callback?.Invoke(result, answer.Collectibles);
            })
            .Catch(failed)
            .Send(new() { ScoreThreshold = step.ScoreThreshold });
    }

    public void RedeemAllAvailablePrizes(Action<RedeemAllAvailablePersonalGoalPrizesResponse?, ReceivedCollectiblesContainer?>? callback)
    {
        ExceptionHandler.HandleException(new NotImplementedException("Not yet implemented for horse race personal goal"));
        callback?.Invoke(null, null);
    }

    public int GetScoreFromClientData() => Array.Find(Manager.currentPlayerLeaderboard, entry => entry.id == playerId)?.score ?? 0;
}
