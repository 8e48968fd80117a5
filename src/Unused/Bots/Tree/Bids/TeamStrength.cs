/*
 * Measures how strong a player's side is against the opponents, looking into the hands of all
 * players. The Calculate methods differ in the value they give a hand and share SumBySide, which
 * adds those values up per team. The two remaining public methods look at the player's own side
 * alone, through TeamHands. Totals from different methods use different scales, so they are fit
 * for comparing sides, not contracts.
 */
using AIDecisionTree.Core;
using Harbinet.Zivazo.Core;
using Harbinet.Zivazo.Core.DataModel;

namespace AIDecisionTree.PKSimpleBot;

public readonly record struct TeamCardAnalysis(int TeamTotalValue, int OpponentTotalValue);

/// <summary>
/// Despite the names, the totals also contain tens and the bonus for pairs.
/// </summary>
public readonly record struct TeamSAAnalysis(int TeamAceValue, int OpponentAceValue);

/// <summary>
/// Nines and pairs are part of these totals as well as jacks.
/// </summary>
public readonly record struct TeamTAAnalysis(int TeamJackValue, int OpponentJackValue);

public readonly record struct TeamTrumpAnalysis(int TeamTrumpValue, int OpponentTrumpValue);

/// <summary>Sets the hands of a player's side against the opponents'.</summary>
public static class TeamStrength
{
    public static TeamCardAnalysis CalculateTeamCardValues(GameState gameState, int playerId, SuitType trumpSuit)
    {
        var (team, opponents) = SumBySide(gameState, playerId,
            hand => hand.Sum(card => ZivazoCardEvaluationUtilities.GetCardPointValue(card, trumpSuit)));
        return new(team, opponents);
    }

    /// <summary>A bonus for trumps in both hands of the side, and for each plain ace it holds.</summary>
    public static int EvaluateTeamCardDistribution(GameState gameState, int playerId, SuitType trumpSuit)
    {
        // The bonus is for two hands that work together, so any other number of hands gives 0.
        // Trumps in both hands bring 10, or 25 if the side has the jack or nine of trumps. Plain
        // aces add 5 each even when one hand has no trump: 25 and two aces make 35.
        var hands = TeamHands(gameState, playerId);
        if (hands.Count != 2)
            return 0;
        var cards = hands.SelectMany(hand => hand).ToList();
        var bonus = !hands.TrueForAll(hand => hand.Exists(card => card.Suit == trumpSuit)) ? 0
            : cards.Exists(card => card.Suit == trumpSuit && card.Rank is CardRank.Jack or CardRank.Nine) ? 25
            : 10;
        return bonus + 5 * cards.Count(card => card.Suit != trumpSuit && card.Rank == CardRank.Ace);
    }

    public static TeamSAAnalysis CalculateTeamSAStrength(GameState gameState, int playerId)
    {
        // A hand with one ace, one ten and one pair counted is worth 11 + 10 + 5 = 26.
        var (team, opponents) = SumBySide(gameState, playerId, hand => MasterValue(hand, CardRank.Ace, 11, CardRank.Ten, 10, 5));
        return new(team, opponents);
    }

    public static TeamTAAnalysis CalculateTeamTAStrength(GameState gameState, int playerId)
    {
        var (team, opponents) = SumBySide(gameState, playerId, hand => MasterValue(hand, CardRank.Jack, 20, CardRank.Nine, 14, 10));
        return new(team, opponents);
    }

    public static TeamTrumpAnalysis CalculateTeamTrumpStrengthForSuit(GameState gameState, int playerId, SuitType trumpSuit)
    {
        var (team, opponents) = SumBySide(gameState, playerId, hand => hand
            .Where(card => card.Suit == trumpSuit)
            .Sum(card => ZivazoCardEvaluationUtilities.GetTrumpRank(card, trumpSuit) + 2));
        return new(team, opponents);
    }

    /// <summary>
    /// True for jack and nine together, for six or more trumps, or for jack and ace with at least
    /// four trumps, counted over both hands of the side.
    /// </summary>
    public static bool HasExceptionalTrumpCards(GameState gameState, int playerId, SuitType trumpSuit)
    {
        var trumps = TeamHands(gameState, playerId).SelectMany(hand => hand).Where(card => card.Suit == trumpSuit).ToList();
        bool Has(CardRank rank) => trumps.Exists(card => card.Rank == rank);
        return (Has(CardRank.Jack) && Has(CardRank.Nine))
            || trumps.Count > 5
            || (Has(CardRank.Jack) && Has(CardRank.Ace) && trumps.Count > 3);
    }

    /// <summary>
    /// The value function gets one hand at a time, so it cannot see combinations split between
    /// partners. The player's id is used as an index into players, so ids must match positions in
    /// that list.
    /// </summary>
    static (int Team, int Opponents) SumBySide(GameState gameState, int playerId, Func<List<Card>, int> value)
    {
        var (team, opponents) = (0, 0);
        foreach (var player in gameState.players)
        {
            var worth = value(Seats.CardsOf(gameState, player.Id));
            if (player.TeamId == gameState.players[playerId].TeamId)
                team += worth;
            else
                opponents += worth;
        }

        return (team, opponents);
    }

    /// <summary>
    /// Pairs are counted within this hand alone: a highest card here and its second at the
    /// partner's earn no pair value.
    /// </summary>
    static int MasterValue(List<Card> hand, CardRank highest, int highestValue, CardRank second, int secondValue, int pairValue) =>
        highestValue * hand.Count(card => card.Rank == highest)
        + secondValue * hand.Count(card => card.Rank == second)
        + pairValue * GameStateExtensions.CountPairs(hand, highest, second);

    static List<List<Card>> TeamHands(GameState gameState, int playerId) =>
        [.. gameState.players.Where(player => player.TeamId == gameState.players[playerId].TeamId)
            .Select(player => Seats.CardsOf(gameState, player.Id))];
}
