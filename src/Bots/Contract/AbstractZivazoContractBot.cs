/*
 * Turns a rating of two hands into a take-or-pass proposal for the Zivazo auction. The player's
 * cards with the turned-up one, and the partner's cards, go to the subclass's
 * EvaluateContractScore: for the turned-up suit in the first round, for each other suit in the
 * second. The outcome is reported through isPassed, so a pass is a proposal too and not null.
 */
namespace AIContract.Bots;

/// <summary>Takes in Zivazo when the score that a subclass gives the two hands reaches the target.</summary>
public abstract class AbstractZivazoContractBot(int targetScore) : AbstractContractBot
{
    protected readonly int _targetScore = targetScore;

    public override GameAction? CalculateContractProposal(
        int player, GameState gameState, IActionValidator actionValidator, int choosenCardID)
    {
        if (gameState.gameMode != GameMode.Zivazo)
            throw WrongMode(gameState);

        var turnedUp = GameUtils.GetCardById(choosenCardID);
        List<Card> hand = [.. Seats.CardsOf(gameState, player), turnedUp];
        var companionHand = Seats.CardsOf(gameState, GetCompanionId(player));

        // A first-round pass still names the turned-up suit as trump, while a second-round pass
        // and any other phase name Undefined. Whoever reads the proposal must go by isPassed, not
        // by Trump.
        var (trump, taken) = gameState.gamePhase switch
        {
            GamePhase.FirstTurnForContractProposal =>
                (turnedUp.Suit, EvaluateContractScore(turnedUp.Suit, hand, companionHand) >= _targetScore),
            GamePhase.SecondTurnForContractProposal => BestOtherSuit(turnedUp.Suit, hand, companionHand),
            _ => (SuitType.Undefined, false),
        };

        return new ContractProposalZivazo
        {
            Subscriber = player,
            TargetScore = 0,
            Trump = trump,
            isPassed = !taken,
            CardId = choosenCardID,
        };
    }

    /// <summary>How strong the two hands are with this trump. The player's hand includes the turned-up card.</summary>
    public abstract int EvaluateContractScore(SuitType trumpSuit, List<Card> playerHand, List<Card> companionHand);

    (SuitType, bool) BestOtherSuit(SuitType refused, List<Card> hand, List<Card> companionHand)
    {
        // With a start at 0 and a strict comparison, a suit rated 0 is never taken whatever the
        // target, and a tie stays with the earlier suit.
        var (best, bestScore) = (SuitType.Undefined, 0);
        foreach (var suit in Seats.Suits)
        {
            if (suit == refused)
                continue;
            var score = EvaluateContractScore(suit, hand, companionHand);
            if (score > bestScore)
                (best, bestScore) = (suit, score);
        }

        return best != SuitType.Undefined && bestScore >= _targetScore ? (best, true) : (SuitType.Undefined, false);
    }
}
