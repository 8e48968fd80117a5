/*
 * Decides in Zivazo whether to take a suit as trump, by asking the strength test about each suit
 * on offer in turn and stopping at the first that passes.
 */
namespace Harbinet.Zivazo.Core;

public sealed partial class BotSimpleAI
{
    /// <summary>Takes the turned-up suit in the first turn, or the first other suit that is strong enough in the second.</summary>
    public ContractProposalZivazo CalculateZivazoBestContract(
        int playerID, GameState gameState, IActionValidator actionValidator, int choosenCardID)
    {
        var turnedUp = GameUtils.GetCardById(choosenCardID);
        // The turned-up card is judged as part of the hand in both turns.
        List<Card> hand = [.. Seats.CardsOf(gameState, playerID), turnedUp];

        IEnumerable<SuitType> offered = gameState.gamePhase == GamePhase.FirstTurnForContractProposal
            ? [turnedUp.Suit]
            : Seats.Suits.Where(suit => suit != turnedUp.Suit);
        // The cast to a nullable suit makes an empty result null; otherwise it would be the enum's
        // default value and look like a take.
        SuitType? taken = offered.Where(suit => ZivazoShouldTakeContract(suit, hand)).Select(suit => (SuitType?)suit).FirstOrDefault();

        return new ContractProposalZivazo
        {
            Subscriber = playerID,
            TargetScore = 0,
            Trump = taken ?? (gameState.gamePhase == GamePhase.FirstTurnForContractProposal ? turnedUp.Suit : SuitType.Spades),
            isPassed = taken is null,
            CardId = choosenCardID,
        };
    }

    public bool ZivazoShouldTakeContract(SuitType trumpSeed, List<Card> playerHand) => ZivazoTake.IsStrongEnough(trumpSeed, playerHand);
}
