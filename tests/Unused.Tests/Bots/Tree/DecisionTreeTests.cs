using AIDecisionTree.Core;
using AIDecisionTree.SimpleBot;
using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Tests;

public class DecisionTreeTests
{
    static GameContext ContextOf(Deal deal, int chosenCard = -1) =>
        new(deal.State.currentPlayerId, deal.State, deal.Validator, deal.Score, chosenCard);

    [Fact]
    public void The_second_turn_never_names_the_turned_up_suit()
    {
        var deal = Spades().Hand(0, "JS 9S AS AH 7D").Table(0, "");
        var contracts = new ContractProposalDecisionTreeBuilder();
        deal.State.gamePhase = GamePhase.SecondTurnForContractProposal;

        var bid = (ContractProposalZivazo)contracts.Build(null!).Execute(ContextOf(deal, Deal.OneCard("7S").Id))!;
        Assert.True(bid.isPassed);
        bid = (ContractProposalZivazo)contracts.Build(null!).Execute(ContextOf(deal, Deal.OneCard("7C").Id))!;
        Assert.Equal((false, SuitType.Spades), (bid.isPassed, bid.Trump));
    }

    static Deal Spades() => new Deal().Contract(SuitType.Spades);
}
