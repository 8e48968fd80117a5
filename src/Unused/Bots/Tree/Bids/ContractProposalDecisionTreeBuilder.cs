/*
 * Supplies the bidding tree of ContractTreeBuilder with judgements drawn from the player's own
 * hand, leaving the turn order and the minimum bid to that base class.
 */
using AIDecisionTree.Core;
using Harbinet.Zivazo.Core.DataModel;

namespace AIDecisionTree.SimpleBot;

/// <summary>Bids on its own hand alone.</summary>
public sealed class ContractProposalDecisionTreeBuilder : ContractTreeBuilder
{
    protected override bool ShouldTake(GameContext context, SuitType trump, List<Card> hand) =>
        context.GameState.ZivazoShouldTakeContract(trump, hand);

    /// <summary>
    /// The order of the arguments settles ties: since BestOf keeps the later of equal bids, a
    /// one-suit contract beats an equal one without trumps.
    /// </summary>
    protected override JePrendsContractCoinche? BestBid(GameContext context, List<Card> hand)
    {
        var (gameState, playerId, hasDeclaration) = (context.GameState, context.PlayerId, context.HasDeclarations());
        return BestOf(
            gameState.CalcCoincheSAContract(playerId, hand, hasDeclaration),
            gameState.CalcCoincheTAContract(playerId, hand, hasDeclaration),
            gameState.CalcCoincheTrumpContract(playerId, hand, hasDeclaration));
    }
}
