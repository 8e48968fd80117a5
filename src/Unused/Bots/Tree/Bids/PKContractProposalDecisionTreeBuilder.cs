/*
 * Filters the bids that the own-hand rules propose through a comparison of both sides' actual
 * cards. ShouldTake and BestBid are called from the tree in ContractTreeBuilder; each first
 * obtains the plain judgement from the game state and then has TeamStrength total up the two
 * sides. The comparison can keep, lower or drop a bid but does not raise one. Higher bids need a
 * wider margin over the opponents than lower ones.
 */
using AIDecisionTree.Core;
using Harbinet.Zivazo.Core;
using Harbinet.Zivazo.Core.DataModel;

namespace AIDecisionTree.PKSimpleBot;

/// <summary>
/// Bids on its own hand, then sets the cards of its side against the opponents' and withdraws or lowers a bid that
/// they would beat.
/// </summary>
public sealed class PKContractProposalDecisionTreeBuilder : ContractTreeBuilder
{
    protected override bool ShouldTake(GameContext context, SuitType trump, List<Card> hand) =>
        PKTeamBasedZivazoShouldTakeContract(context.GameState, context.PlayerId, trump, hand);

    protected override JePrendsContractCoinche? BestBid(GameContext context, List<Card> hand)
    {
        var (gameState, playerId, hasDeclaration) = (context.GameState, context.PlayerId, context.PKHasDeclarations());
        return BestOf(
            PKTeamBasedCalcCoincheSAContract(gameState, playerId, hand, hasDeclaration),
            PKTeamBasedCalcCoincheTAContract(gameState, playerId, hand, hasDeclaration),
            PKTeamBasedCalcCoincheTrumpContract(gameState, playerId, hand, hasDeclaration));
    }

    public static bool PKTeamBasedZivazoShouldTakeContract(GameState gameState, int playerId, SuitType trumpSuit, List<Card> playerHand)
    {
        if (!gameState.ZivazoShouldTakeContract(trumpSuit, playerHand))
            return false;
        var values = TeamStrength.CalculateTeamCardValues(gameState, playerId, trumpSuit);
        // The side must beat the opponents by 15%, with its distribution bonus counted in. Against
        // 60 it needs more than 69, so 50 in cards and a bonus of 20 are enough.
        return 1.15f * values.OpponentTotalValue
            < values.TeamTotalValue + TeamStrength.EvaluateTeamCardDistribution(gameState, playerId, trumpSuit);
    }

    public static JePrendsContractCoinche? PKTeamBasedCalcCoincheSAContract(
        GameState gameState, int playerId, List<Card> playerHand, bool hasDeclaration)
    {
        var strength = TeamStrength.CalculateTeamSAStrength(gameState, playerId);
        return WeighMasters(
            gameState.CalcCoincheSAContract(playerId, playerHand, hasDeclaration), strength.TeamAceValue, strength.OpponentAceValue);
    }

    public static JePrendsContractCoinche? PKTeamBasedCalcCoincheTAContract(
        GameState gameState, int playerId, List<Card> playerHand, bool hasDeclaration)
    {
        var strength = TeamStrength.CalculateTeamTAStrength(gameState, playerId);
        return WeighMasters(
            gameState.CalcCoincheTAContract(playerId, playerHand, hasDeclaration), strength.TeamJackValue, strength.OpponentJackValue);
    }

    /// <summary>
    /// Ties between suits depend on the order of Seats.Suits, as the suits are folded pairwise in
    /// that order.
    /// </summary>
    public static JePrendsContractCoinche? PKTeamBasedCalcCoincheTrumpContract(
        GameState gameState, int playerId, List<Card> playerHand, bool hasDeclaration) =>
        Seats.Suits.Select(suit => PKTeamBasedCalcCoincheTrumpContractForSuit(gameState, playerId, playerHand, suit, hasDeclaration))
            .Aggregate(GameStateExtensions.ChooseCoincheContract);

    public static JePrendsContractCoinche? PKTeamBasedCalcCoincheTrumpContractForSuit(
        GameState gameState, int playerId, List<Card> playerHand, SuitType trumpSuit, bool hasDeclaration)
    {
        if (gameState.CalcCoincheTrumpContractForSuit(playerId, playerHand, trumpSuit, hasDeclaration) is not { } bid)
            return null;
        var strength = TeamStrength.CalculateTeamTrumpStrengthForSuit(gameState, playerId, trumpSuit);
        // Without exceptional trumps the side needs more than 1.3 times the opponents' strength.
        // Exceptional trumps lift this hurdle but not the next one.
        if (1.3f * strength.OpponentTrumpValue >= strength.TeamTrumpValue
            && !TeamStrength.HasExceptionalTrumpCards(gameState, playerId, trumpSuit))
            return null;
        // From A100 up the margin rises to 1.5. With 28 against 20 the first test passes (26), but
        // an A110 bid is lowered because 30 is not below 28; an A90 bid stands.
        return bid.Value < TargetScoreZivazoCoinche.A100 || 1.5f * strength.OpponentTrumpValue < strength.TeamTrumpValue ? bid : Lower(bid);
    }

    /// <summary>
    /// Up to A90 a bid stands or falls; above that it is lowered instead of dropped. With 41
    /// against 30, a bid of A90 stands (36 is below 41) and a bid of A100 is lowered to A90 (42 is
    /// not).
    /// </summary>
    static JePrendsContractCoinche? WeighMasters(JePrendsContractCoinche? bid, int team, int opponents) => bid?.Value switch
    {
        null => null,
        <= TargetScoreZivazoCoinche.A90 => 1.2f * opponents < team ? bid : null,
        _ => 1.4f * opponents < team ? bid : Lower(bid),
    };

    /// <summary>
    /// Meant for bids of A100 or more, which both callers ensure: a lower bid would come out raised
    /// to A90. A new object is returned, so the bid passed in keeps its value.
    /// </summary>
    static JePrendsContractCoinche Lower(JePrendsContractCoinche bid) => new()
    {
        PlayerId = bid.PlayerId,
        Value = bid.Value == TargetScoreZivazoCoinche.A110 ? TargetScoreZivazoCoinche.A100 : TargetScoreZivazoCoinche.A90,
        Trump = bid.Trump,
    };
}
