/*
 * Chooses a card in three situations, each with its own override: helping the partner, answering a
 * plain suit and leading. Each override tries its candidates in a fixed order and moves on when
 * one is missing or fails its checks; the result can be null. Lead draws on DrawTrumps,
 * LeadStrongestCard and ClearSuit, which judge by the cards already played. A contract must be
 * set, because its trump is read without a null check.
 */
namespace Harbinet.Zivazo.Core;

public sealed partial class BotSimpleAI
{
    /// <summary>Brings the partner points, unless a stronger card may still take them.</summary>
    protected override PlayCard? HelpPartner(
        int player, GameState gameState, IActionValidator actionValidator, PlayerHand hand, List<Card> played)
    {
        var led = LedSuit(gameState);
        var playedOfLedSuit = OfSuit(played, led);
        var isLast = gameState.ClosesRound(player);

        var candidate = LookForMaxOnSameSuit(gameState, player, hand, actionValidator, led);
        // With eight cards to a suit, a count of 7 or less leaves a trump unaccounted for, and 7
        // or more leaves at most one card of the led suit.
        var trumpsStillOut = AccountedFor(gameState, gameState.contract!.Trump, hand, played) <= 7;
        var ledSuitRunsOut = AccountedFor(gameState, led, hand, played) >= 7;
        // A player still to come may then trump the trick, so the best card of the suit is held
        // back; the last player runs no such risk.
        if (trumpsStillOut && ledSuitRunsOut && !isLast)
            candidate = null;
        // The check measures unseen cards against the better of candidate and partner's card: with
        // 4 and 10 points, an unseen led-suit card worth 11 rules the candidate out. For the last
        // player it returns false, so the candidate passes.
        if (candidate is not null && !CheckIfCardsOfTheLeadingSuitAreStillInGame(gameState, playedOfLedSuit, player, candidate))
            return candidate;

        candidate = LookForMaxPointsOnAnotherSuitNotTrump(gameState, player, hand, actionValidator, led);
        if (candidate is not null && !CheckIfCardsOfTheLeadingSuitAreStillInGame(gameState, playedOfLedSuit, player, candidate))
            return candidate;

        return LookForMinTrump(gameState, player, hand, actionValidator);
    }

    protected override PlayCard? FollowPlainSuit(
        int player, GameState gameState, IActionValidator actionValidator, PlayerHand hand, List<Card> played)
    {
        var candidate = LookIfAnyMaxOnSameSuit(player, gameState, actionValidator, hand);
        if (candidate is not null
            && !CheckIfCardsOfTheLeadingSuitAreStillInGame(gameState, OfSuit(played, LedSuit(gameState)), player, candidate))
            return candidate;

        return LookForMinTrump(gameState, player, hand, actionValidator);
    }

    protected override PlayCard? Lead(int player, GameState gameState, IActionValidator actionValidator, PlayerHand hand, List<Card> played)
    {
        var opponentsHaveFinishedTrumps = CheckIfOpponentsFinishedTrumps(gameState, player);

        // A step runs only if the earlier ones gave null, so this is the order of preference. When
        // Wanted drops a trump, the next step follows, not another card of the same step. The two
        // middle steps judge by played cards and are skipped when there are none.
        return Wanted(DrawTrumps(player, gameState, actionValidator, hand, played))
            ?? (played.Count == 0 ? null : Wanted(LeadStrongestCard(player, gameState, actionValidator, hand, played)))
            ?? (played.Count == 0 ? null : Wanted(ClearSuit(player, gameState, actionValidator, hand, played)))
            ?? LookForNotTrumpAces(gameState, player, hand, actionValidator);

        PlayCard? Wanted(PlayCard? candidate) => EvaluateIfPlayATrump(gameState, candidate, opponentsHaveFinishedTrumps);
    }

    /// <summary>The taker's team leads the strongest trump left; only the jack opens the deal.</summary>
    PlayCard? DrawTrumps(int player, GameState gameState, IActionValidator actionValidator, PlayerHand hand, List<Card> played)
    {
        if (!Seats.AreTeam(gameState.contract!.Subscriber, player))
            return null;

        var candidate = LookForMaxTrump(gameState, player, hand, actionValidator);
        if (candidate is null || !CheckIfIsTheStrongestTrump(gameState, played, candidate))
            return null;
        // The points limit holds only for a full hand: 20 points pass, 19 do not.
        return hand.cardList.Count == FullHand && Points(gameState, candidate.SelectedCard) <= 19 ? null : candidate;
    }

    /// <summary>A card that nothing left in its suit can beat. Aces and tens have rules of their own.</summary>
    PlayCard? LeadStrongestCard(int player, GameState gameState, IActionValidator actionValidator, PlayerHand hand, List<Card> played)
    {
        var strongest = GetStrongestCardsInHand(gameState, played, hand, CardRank.Ace, CardRank.Ten);
        var candidate = LookForStrongestCardWithLessCardsOfTheSameSuitInHand(player, gameState, actionValidator, strongest, played);
        if (candidate is null)
            return null;

        var suit = GameUtils.GetCardById(candidate.SelectedCard).Suit;
        // A jack enters the list even if higher cards are still out, so this check can reject it;
        // the step then ends without trying the next suit.
        return CheckIfCardsOfTheLeadingSuitAreStillInGame(gameState, OfSuit(played, suit), player, candidate) ? null : candidate;
    }

    /// <summary>
    /// Gets rid of a plain suit that has mostly been played: first a lone card whose ace is gone, else the lowest
    /// card of a suit without giving away an ace or a ten.
    /// </summary>
    PlayCard? ClearSuit(int player, GameState gameState, IActionValidator actionValidator, PlayerHand hand, List<Card> played)
    {
        var cards = Comparable(gameState, hand);
        var worn = Array.FindAll(Seats.Suits, suit => suit != gameState.contract!.Trump
            && OfSuit(played, suit).Count >= 3
            && cards.Exists(comparable => comparable.card.Suit == suit));
        // With four cards of a suit played, the ace among them, a lone king qualifies; with six
        // played it does not.
        var almostGone = Array.FindAll(worn, suit => OfSuit(played, suit) is { Count: <= 5 } playedOfSuit
            && playedOfSuit.Exists(card => card.Rank == CardRank.Ace)
            && cards.FindAll(comparable => comparable.card.Suit == suit).Count == 1);

        var candidates = new int?[Seats.Suits.Length];
        foreach (var suit in almostGone)
            candidates[(int)suit] = GetMaxCardInHandOnASuit(cards, suit);
        if (almostGone.Length == 0)
        {
            // Aces and tens may go only now: removed earlier, an ace with one low card would have
            // counted as a lone card above. A suit left empty yields null and offers no candidate.
            cards.RemoveAll(comparable => comparable.card.Rank is CardRank.Ace or CardRank.Ten);
            foreach (var suit in worn)
                candidates[(int)suit] = GetMinCardInHandOnASuit(cards, suit);
        }

        var chosen = LookForCardWithMoreCardsOfTheSameSuit(gameState, hand, candidates);
        return chosen == -1 ? null : CreateValidPlayCardAction(gameState, player, chosen, actionValidator);
    }
}
