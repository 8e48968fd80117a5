namespace Harbinet.Competition;

/// <summary>A track of goals that pay at a score: those of the horse race, or of the club war.</summary>
public interface IGoalSet
{
    int CurrentScore { get; }

    /// <summary>How many prizes were collected.</summary>
    int PrizeRedeemed { get; }

    /// <summary>How many are reached and wait.</summary>
    int AvailablePrizesCount { get; }

    List<IGoalsStep> PersonalGoalsSteps { get; }

    bool HasRedeemedPrize(IGoalsStep? step);

    /// <summary>Whether the score has reached it, collected or not.</summary>
    bool IsPrizeAvailable(IGoalsStep? step);

    void RedeemPrize(IGoalsStep? step, Action<RedeemPersonalGoalPrizeResponse, ReceivedCollectiblesContainer?>? callback,
        Action<Exception>? failed = null);

    void RedeemAllAvailablePrizes(Action<RedeemAllAvailablePersonalGoalPrizesResponse?, ReceivedCollectiblesContainer?>? callback);
}
