using AIContract.Core;

namespace AIContract.Bots;

/// <summary>Bids in Coinche, and leaves a contract alone that its partner holds. A subclass judges the hands.</summary>
public abstract class AbstractCoincheContractBot : AbstractContractBot
{
    /// <summary>A bid names at most this many values of the ladder above the contract, counting the contract's own.</summary>
    const int HighestStep = 3;

    static readonly ILogger Log = LogManager.GetLogger<AbstractCoincheContractBot>();

    public override GameAction? CalculateContractProposal(
        int player, GameState gameState, IActionValidator actionValidator, int choosenCardID) =>
        gameState.gameMode == GameMode.Coinche ? CalculateBestContract(player, gameState) : throw WrongMode(gameState);

    public GameAction CalculateBestContract(int player, GameState gameState)
    {
        var hand = Seats.CardsOf(gameState, player);
        var companionHand = Seats.CardsOf(gameState, GetCompanionId(player));
        PrintHand(hand);

        if (gameState.contract is not { Taken: true } contract)
            return EvaluateContract(player, 0, hand, companionHand, opponentHasContract: false);

        if (contract.Subscriber == GetCompanionId(player))
        {
            Log.Info("{0}: Passing, contract taken by companion", player);
            return new JePasseContractCoinche { PlayerId = player };
        }

        return EvaluateContract(player, contract.TargetScore, hand, companionHand, opponentHasContract: contract.Subscriber != player);
    }

    /// <summary>The seat's bid or pass over a contract of the given value, 0 when there is none.</summary>
    public abstract GameAction EvaluateContract(
        int player, int contractValue, List<Card> playerHand, List<Card> companionHand, bool opponentHasContract);

    public int CalcSansAtoutScore(List<Card> hand) => hand.Sum(CardSuitHelper.SansAtoutCardValue);

    public int CalcToutAtoutScore(List<Card> hand) => hand.Sum(CardSuitHelper.ToutAtoutCardValue);

    /// <summary>The highest bid that the score covers, within a few steps of the contract; 80 when it covers none.</summary>
    public TargetScoreZivazoCoinche ConvertScoreToTargetScore(int score, TargetScoreZivazoCoinche contractValue) =>
        CoincheBids.Ladder
            .Where(bid => bid >= contractValue && (int)bid <= score)
            .Take(HighestStep)
            .LastOrDefault(TargetScoreZivazoCoinche.A80);

    // The text is only built when somebody reads the log: it shows a hand.
    public void PrintHand(List<Card> hand) =>
        Log.Debug("{0}", new LazyPrint(() => string.Concat(hand.Select(card => $"{card.Suit}_{card.Rank} "))));
}
