using GOAI.Core;

namespace GOAI.Bots.Goals;

/// <summary>Questions that several goals ask of the same decision.</summary>
internal static class ContextQueries
{
    const float MasterCardThreshold = 0.4f;

    public static IEnumerable<SuitType> PlainSuits(this Context context) => Seats.Suits.Where(suit => suit != context.Trump);

    public static int GetSuitCardCount(this Context context, SuitType suit)
    {
        var count = 0;
        foreach (var card in context.ValidCards)
        {
            if (card.Suit == suit)
                count++;
        }

        return count;
    }

    public static int GetTrumpCardCount(this Context context) => context.GetSuitCardCount(context.Trump);

    public static bool HasTrumpCards(this Context context) => context.GetTrumpCardCount() > 0;

    public static bool HasNonTrumpCards(this Context context) => context.GetTrumpCardCount() < context.ValidCards.Count;

    public static List<Card> GetAllPlayedCards(this Context context) => context.GameState.PlayedCards();

    /// <summary>How many cards of each suit the completed tricks hold, by suit.</summary>
    public static int[] CalculatePlayedCardsCounters(this Context context)
    {
        var played = context.GetAllPlayedCards();
        return Array.ConvertAll(Seats.Suits, suit => played.Count(card => card.Suit == suit));
    }

    public static int GetPlayedCardsCount(this Context context, SuitType suit) => context.CalculatePlayedCardsCounters()[(int)suit];

    public static bool HasAceBeenPlayed(this Context context, SuitType suit) =>
        context.GetAllPlayedCards().Exists(card => card.Suit == suit && card.Rank == CardRank.Ace);

    public static int CalculateTotalCardsRemaining(this Context context) =>
        context.GameState.players.Sum(player => player.Hand.cardList.Count);

    /// <summary>The points of the cards now on the table.</summary>
    public static int CalculateTrickValue(this Context context) =>
        context.GameState.CardsOnTable().Sum(context.CardScore);

    public static float EstimateWinProbability(this Context context, Card card) =>
        context.Inference.EstimateWinProbability(card);

    public static float PartnerWinProbability(this Context context) => context.Inference.EstimatePartnerWinProbability();

    /// <summary>The highest chance to win among the valid cards that pass the filter, 0 without one.</summary>
    public static float GetBestWinProbability(this Context context, Func<Card, bool>? filter = null)
    {
        var best = 0f;
        foreach (var card in context.ValidCards)
        {
            if (filter is null || filter(card))
                best = MathF.Max(best, context.EstimateWinProbability(card));
        }

        return best;
    }

    /// <summary>The chance that the player holds at least one of the cards.</summary>
    public static float ProbabilityOfAny(this Context context, int playerId, Func<Card, bool> filter)
    {
        var none = 1f;
        foreach (var card in context.GameState.allCards)
        {
            if (filter(card))
                none *= 1f - context.Inference.GetCardProbability(playerId, card);
        }

        return 1f - none;
    }

    public static float EstimateOpponentTrumpCount(this Context context, int opponent) => context.EstimateTrumpCount(opponent);

    public static float EstimatePartnerTrumpCount(this Context context) => context.EstimateTrumpCount(context.GetPartnerId());

    static float EstimateTrumpCount(this Context context, int playerId)
    {
        if (context.Inference.IsVoidInTrump(playerId))
            return 0f;
        var sum = 0f;
        foreach (var card in context.GameState.allCards)
        {
            if (context.CardIsTrump(card))
                sum += context.Inference.GetCardProbability(playerId, card);
        }

        return sum;
    }

    public static bool AreOpponentsLikelyOutOfTrumps(this Context context) =>
        Array.TrueForAll(context.GetOpponentIds(), context.Inference.IsVoidInTrump);

    /// <summary>Whether an opponent probably holds the ace or the ten of a suit that the player doesn't hold itself.</summary>
    public static bool DoOpponentsLikelyHaveMasterCards(this Context context, SuitType suit, float threshold = MasterCardThreshold) =>
        context.DoOpponentsLikelyHold(card => card.Suit == suit && card.Rank is CardRank.Ace or CardRank.Ten, threshold);

    /// <summary>Whether an opponent holds one of the cards, the player's own left out, with more than this probability.</summary>
    public static bool DoOpponentsLikelyHold(this Context context, Func<Card, bool> filter, float threshold)
    {
        foreach (var card in context.GameState.allCards)
        {
            if (!filter(card) || context.ValidCards.Contains(card))
                continue;
            foreach (var opponent in context.GetOpponentIds())
            {
                if (context.Inference.GetCardProbability(opponent, card) > threshold)
                    return true;
            }
        }

        return false;
    }

    /// <summary>The card that took a completed trick, with its seat; none for a trick without its four cards.</summary>
    public static Discard? GetTrickWinningCard(this Context context, Trick trick)
    {
        if (trick.Discards.Count != 4)
            return null;
        var ledSuit = trick.Discards[0].card!.Suit;
        var winning = trick.Discards[0];
        foreach (var discard in trick.Discards.Skip(1))
        {
            if (Inference.IsCardStrongerInTrick(discard.card!, winning.card!, ledSuit, context.Trump))
                winning = discard;
        }

        return winning;
    }

    public static int? GetTrickWinner(this Context context, Trick trick) => context.GetTrickWinningCard(trick)?.PlayerID;

    public static bool IsOurTeammate(this Context context, int playerId) => playerId % 2 == context.PlayerId % 2;
}
