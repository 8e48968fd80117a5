using AIDecisionTree.SimpleBot;
using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Tests;

public class DecisionTreeTests
{
    [Fact]
    public void TheSecondTurnNeverNamesTheTurnedUpSuit()
    {
        var deal = new Deal(phase: GamePhase.SecondTurnForContractProposal)
            .Contract(SuitType.Spades).Hand(0, "JS 9S AS AH 7D").Table(0, "");
        Assert.True(Bid("7S").isPassed);
        Assert.Equal((false, SuitType.Spades), (Bid("7C").isPassed, Bid("7C").Trump));

        ContractProposalZivazo Bid(string turnedUp) =>
            (ContractProposalZivazo)new ContractProposalDecisionTreeBuilder().Build(null!).Execute(
                new(deal.State.currentPlayerId, deal.State, deal.Validator, deal.Score, Deal.OneCard(turnedUp).Id))!;
    }
}
