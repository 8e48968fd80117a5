using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;

namespace ZivazoV2;

/// <summary>The keys of the hints that fit the player on turn, the most telling first. They go only by what that player can see.</summary>
public static class HintChoice
{
    /// <summary>None when the deal has gone on to another phase: a table that catches up still shows questions of the past.</summary>
    public static IEnumerable<string> For(GuideMoment moment, GameState state) => (moment, state.gamePhase) switch
    {
        // After a coinche nobody can bid any more.
        (GuideMoment.Bid, _) when state.contract is { Double: true } => [],
        (GuideMoment.Bid, GamePhase.FirstTurnForContractProposal) =>
            [state.gameMode == GameMode.Coinche ? ForAuction(state) : ForTaking(state)],
        (GuideMoment.Bid, GamePhase.SecondTurnForContractProposal) => ["hint_second_round"],
        (GuideMoment.Card, GamePhase.Play) => ForCard(state).Append("hint_clock"),
        _ => [],
    };

    static string ForTaking(GameState state)
    {
        var turnedUp = GameUtils.GetCardById(state.TrumpShown.cardList[0]);
        return IsStrong([.. HandOf(state), turnedUp], turnedUp.Suit) ? "hint_take" : "hint_pass";
    }

    static string ForAuction(GameState state)
    {
        var hand = HandOf(state);
        if (state.contract is not { Taken: true } contract)
            return hand.Exists(card => IsStrong(hand, card.Suit)) ? "hint_bid" : "hint_pass";
        // In all trump aces are no help, and nothing is ten points above a capot.
        var isRaisedByAces = IsOurs(state, contract.Subscriber)
            && contract is { AllTrump: false, TargetScore: < (int)TargetScoreZivazoCoinche.Capot };
        return isRaisedByAces && hand.Exists(static card => card.Rank == CardRank.Ace) ? "hint_raise" : "hint_outbid";
    }

    static IEnumerable<string> ForCard(GameState state)
    {
        var contract = state.contract!;
        if (contract.AllTrump || contract.NoTrump)
        {
            yield return contract.AllTrump ? "hint_all_trump" : "hint_no_trump";
            yield break;
        }

        var hand = HandOf(state);
        var trick = new Trick
        {
            Discards = state.GetPlayedCardSorted(partialIsValid: true).Discards.FindAll(static discard => discard.card is not null)
        };
        if (trick.Discards is not [{ card.Suit: var led }, ..])
        {
            if (IsOurs(state, contract.Subscriber) && hand.Exists(card => card.Suit == contract.Trump && card.Rank == CardRank.Jack))
                yield return "hint_draw_trumps";
            if (hand.Exists(card => card.Suit != contract.Trump && card.Rank == CardRank.Ace))
                yield return "hint_lead_ace";
            yield break;
        }

        var calculator = ScoreCalculatorFactory.GetScoreCalculator(state.gameMode);
        var canFollow = hand.Exists(card => card.Suit == led);
        if (IsOurs(state, calculator.CalculateWinnerID(trick, contract)))
        {
            if (hand.Exists(card => (!canFollow || card.Suit == led) && calculator.GetCardScore(card, contract) > 0))
                yield return "hint_partner_wins";
        }
        else if (!canFollow)
            yield return hand.Exists(card => card.Suit == contract.Trump) ? "hint_trump_in" : "hint_discard";
        if (canFollow)
            yield return led == contract.Trump ? "hint_trump_order" : "hint_follow";
    }

    static bool IsStrong(List<Card> hand, SuitType trump) =>
        hand.FindAll(card => card.Suit == trump) is { Count: >= 3 } trumps && trumps.Exists(static card => card.Rank == CardRank.Jack);

    static List<Card> HandOf(GameState state) => state.GetCards(state.CurrentPlayer!.Hand.cardList);

    static bool IsOurs(GameState state, int player) => state.players[player].TeamId == state.CurrentPlayer!.TeamId;
}
