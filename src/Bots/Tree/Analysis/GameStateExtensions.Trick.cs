using AIDecisionTree.PKSimpleBot;

namespace AIDecisionTree.Core;

/// <summary>
/// The card analysis of the decision-tree bots. Nothing here changes the state. Functions that begin with PK (perfect
/// knowledge) read the other players' hands; their twins infer from the tricks already played.
/// </summary>
public static partial class GameStateExtensions
{
    // By CardRank.
    static readonly int[] TrumpRanks = [0, 1, 14, 10, 20, 3, 4, 11];

    public static List<Card> GetCardsOnTable(this GameState gameState) => gameState.CardsOnTable();

    public static Card? GetTeammateCardOnTable(this GameState gameState, int playerId) =>
        gameState.TableCardOf(Seats.PartnerOf(playerId));

    public static int? GetPlayerIdByCard(this GameState gameState, Card card)
    {
        for (var seat = 0; seat < gameState.players.Count; seat++)
        {
            if (gameState.TableCardOf(seat) == card)
                return seat;
        }

        return null;
    }

    public static bool IsLastPlayerInTrick(this GameState gameState, int playerId) => gameState.CardsOnTable().Count == 3;

    /// <summary>Whether the first card beats the second one inside a trick.</summary>
    public static bool IsCardStrongerInTrick(Card card1, Card card2, SuitType leadSuit, SuitType trump)
    {
        var isTrump = card1.Suit == trump;
        if (isTrump != (card2.Suit == trump))
            return isTrump;
        if (isTrump)
            return ZivazoCardEvaluationUtilities.GetTrumpRank(card1, trump) > ZivazoCardEvaluationUtilities.GetTrumpRank(card2, trump);
        return card1.Suit == card2.Suit ? GetNormalRank(card1) > GetNormalRank(card2) : card1.Suit == leadSuit;
    }

    /// <summary>The seat that is winning the trick in progress; equal cards stay with the lower seat.</summary>
    public static int? GetWinningPlayer(this GameState gameState)
    {
        if (gameState.CurrentSuit is not { } ledSuit)
            return null;

        int? winner = null;
        Card? best = null;
        for (var seat = 0; seat < gameState.players.Count; seat++)
        {
            if (gameState.TableCardOf(seat) is not { } card)
                continue;
            if (best is null || IsCardStrongerInTrick(card, best, ledSuit, gameState.Trump()))
                (winner, best) = (seat, card);
        }

        return winner;
    }

    public static int? GetWinningTeamID(this GameState gameState) =>
        gameState.GetWinningPlayer() is { } winner ? gameState.players[winner].TeamId : null;

    public static Card? GetCurrentWinningCard(this GameState gameState) =>
        gameState.GetWinningPlayer() is { } winner ? gameState.TableCardOf(winner) : null;

    public static bool IsTeammateWinning(this GameState gameState, int playerId) =>
        gameState.GetWinningTeamID() == gameState.players[playerId].TeamId;

    public static bool DidOpponentPlayTrump(this GameState gameState, int playerId) => gameState.players.Exists(player =>
        player.TeamId != gameState.players[playerId].TeamId && gameState.TableCardOf(player.Id)?.Suit == gameState.Trump());

    public static bool IsCardStrongerThan(Card card1, Card card2, Contract contract) =>
        IsCardStrongerThan(card1, card2, contract, null);

    /// <summary>Whether the first card is the stronger one under the contract. Cards of two plain suits compare by rank.</summary>
    public static bool IsCardStrongerThan(Card card1, Card card2, Contract contract, SuitType? ledSuit)
    {
        if (contract.AllTrump)
            return GetTrumpRank(card1) > GetTrumpRank(card2);

        if (!contract.NoTrump)
        {
            var isTrump = card1.Suit == contract.Trump;
            if (isTrump != (card2.Suit == contract.Trump))
                return isTrump;
            if (isTrump)
                return GetTrumpRank(card1) > GetTrumpRank(card2);
            if (card1.Suit != card2.Suit && (card1.Suit == ledSuit || card2.Suit == ledSuit))
                return card1.Suit == ledSuit;
        }

        return GetNormalRank(card1) > GetNormalRank(card2);
    }

    /// <summary>The card's place among trumps, whatever its suit.</summary>
    public static int GetTrumpRank(Card card) => TrumpRanks[(int)card.Rank];

    public static int GetNormalRank(Card card) => ZivazoCardEvaluationUtilities.GetNormalRank(card);

    public static int GetTrumpScore(this GameState gameState, PlayCard playCard) =>
        ZivazoCardEvaluationUtilities.GetCardPointValue(playCard.ToCard(), gameState.Trump());

    /// <summary>The trump suit; <see cref="SuitType.Undefined"/>, which no card has, without one.</summary>
    static SuitType Trump(this GameState gameState) => gameState.contract?.Trump ?? SuitType.Undefined;

    static Card ToCard(this PlayCard playCard) => GameUtils.GetCardById(playCard.SelectedCard);

    static int[] OpponentsOf(int playerId) => [(playerId + 1) % 4, (playerId + 3) % 4];

    static IEnumerable<int> OpponentsStillToPlay(this GameState gameState, int playerId) =>
        OpponentsOf(playerId).Where(opponent => gameState.TableCardOf(opponent) is null);
}
