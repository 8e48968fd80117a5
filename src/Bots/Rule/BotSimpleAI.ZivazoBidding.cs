namespace Harbinet.Zivazo.Core;

public sealed partial class BotSimpleAI
{
    /// <summary>Takes the turned-up suit in the first turn, or the first other suit that is strong enough in the second.</summary>
    public ContractProposalZivazo CalculateZivazoBestContract(int playerID, GameState gameState, IActionValidator actionValidator, int choosenCardID)
    {
        var turnedUp = GameUtils.GetCardById(choosenCardID);
        List<Card> hand = [.. Seats.CardsOf(gameState, playerID), turnedUp];

        IEnumerable<SuitType> offered = gameState.gamePhase == GamePhase.FirstTurnForContractProposal
            ? [turnedUp.Suit]
            : Seats.Suits.Where(suit => suit != turnedUp.Suit);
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

    /// <summary>Whether the hand, the turned-up card included, is strong enough to play with this trump.</summary>
    public bool ZivazoShouldTakeContract(SuitType trumpSeed, List<Card> playerHand)
    {
        var trump = SuitAnalysis.Of(playerHand, trumpSeed);
        var (jack, nine) = (trump.HasJack, trump.HasNine);
        var lowTrumps = trump.CardCount - (jack ? 1 : 0) - (nine ? 1 : 0);

        var (aces, guardedTen) = (0, false);
        foreach (var suit in Seats.Suits)
        {
            if (suit == trumpSeed)
                continue;
            var side = SuitAnalysis.Of(playerHand, suit);
            aces += side.HasAce ? 1 : 0;
            guardedTen |= side is { HasTen: true, CardCount: > 1 };
        }

        return (jack && nine && (aces >= 1 || lowTrumps >= 1 || guardedTen))
            || (jack && lowTrumps >= 3)
            || (jack && aces >= 1 && lowTrumps == 2)
            || (jack && aces >= 2 && lowTrumps >= 1)
            || (!jack && nine && lowTrumps >= 3)
            || (trump.CardCount >= 3 && aces >= 2)
            || (trump.CardCount >= 4 && aces == 1)
            || trump.CardCount >= 5;
    }
}
