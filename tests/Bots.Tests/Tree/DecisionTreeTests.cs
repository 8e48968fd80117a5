using AIDecisionTree.Core;
using AIDecisionTree.PKSimpleBot;
using AIDecisionTree.SimpleBot;
using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Tests;

public class DecisionTreeTests
{
    static GameContext ContextOf(Deal deal, int chosenCard = -1) =>
        new(deal.State.currentPlayerId, deal.State, deal.Validator, deal.Score, chosenCard);

    static string Play(IDecisionTreeBuilder<PlayCard> builder, Deal deal) => deal.CardOf(new AITreeBot(builder, null, null, deal.Score));

    [Fact]
    public void EveryNodeOnThePathAndNoOtherIsLogged()
    {
        var context = ContextOf(Spades().Hand(0, "7H"));
        var tree = DecisionNode<GameAction>.If("A", _ => true)
            .Then(DecisionNode<GameAction>.If(_ => false).Else(new Do<GameAction>(_ => new JePasseContractCoinche(), "Q")))
            .Else(new Do<GameAction>(_ => throw new InvalidOperationException("off the path"), "B"));

        Assert.IsType<JePasseContractCoinche>(tree.Execute(context));
        Assert.Null(DecisionNode<GameAction>.If("X", _ => true).Execute(context));
        Assert.Equal(
            ["[A] → True", "[unnamed] → False", "[Q] → JePasseContractCoinche", "[X] → True", "[missing-then] → null"],
            context.DecisionLog);
    }

    /// <summary>A tree that yields nothing, and one that yields a card the rules refuse.</summary>
    [Theory]
    [InlineData(null)]
    [InlineData("AD")]
    public void ATreeWithoutALegalCardEndsInTheFallbackMove(string? card)
    {
        var deal = Spades().Hand(1, "AD 9H KH").Table(0, "7H").Rest(3);
        var move = card is null ? null : new PlayCard { PlayerId = 1, SelectedCard = Deal.OneCard(card).Id };
        Assert.Equal("9H", Play(new Always<PlayCard>(move), deal));
    }

    [Fact]
    public void ABidThatTheRulesRefuseBecomesAPass()
    {
        var deal = new Deal(GameMode.Coinche).Contract(SuitType.Spades).Table(1, "").Rest();
        deal.State.gamePhase = GamePhase.FirstTurnForContractProposal;
        deal.State.contract!.Double = true;
        var bid = new JePrendsContractCoinche { PlayerId = 1, Value = TargetScoreZivazoCoinche.A160, Trump = ContractSuit.Clubs };

        var bot = new AITreeBot(null, new Always<GameAction>(bid), null, deal.Score);
        Assert.IsType<JePasseContractCoinche>(bot.CalculateContractProposal(1, deal.State, deal.Validator, 0));
    }

    sealed class Always<T>(T? answer) : IDecisionTreeBuilder<T> where T : class
    {
        public DecisionNode<T> Build(GameContext context) => new Do<T>(_ => answer, "Always");
    }

    [Theory]
    [InlineData("JS 9S AH KH 7H 8D 9D 7C", "JS")]   // the trump jack draws trumps at once
    [InlineData("9S 8S AH KH 7H 8D 9D 7C", "AH")]   // the jack is still out: a plain ace
    [InlineData("9S 8S KH 10H 7H 8D 9D 7C", "7H")]  // the cheapest card of the longest suit
    public void LeadingTheFirstTrickForTheTakersSide(string hand, string expected)
    {
        Assert.Equal(expected, Play(new SimpleMoveAITreeBuilder(), Spades().Hand(0, hand).Table(0, "").Rest()));
        Assert.Equal(expected, Play(new PKSimpleMoveAITreeBuilder(), Spades().Hand(0, hand).Table(0, "").Rest()));
    }

    [Fact]
    public void OnlyTheTreeThatSeesTheHandsKnowsThatTheOpponentsAreOutOfTrumps()
    {
        Deal Deal() => Spades().Hand(0, "AS 7S AH 8D").Hand(1, "7D 9D 10D JD").Hand(3, "7C 8C 9C 10C")
            .Played(0, "JS 8S 10S QS").Played(0, "9S KS 7H QC").Played(0, "KH 8H 9H 10H").Played(0, "JH QH KD QD").Table(0, "").Rest(4);

        Assert.Equal("AS", Play(new SimpleMoveAITreeBuilder(), Deal()));
        Assert.NotEqual("AS", Play(new PKSimpleMoveAITreeBuilder(), Deal()));
    }

    [Theory]
    [InlineData("QS 7D 9C", "7S 8S KS", "KS")]
    [InlineData("8S 7D 9C", "7S", "7S")]     // nothing overtrumps: the lowest trump
    [InlineData("10S 7D 9C", "AH 8H", "8H")] // no trump at all: the cheapest card
    public void TheLastSeatOvertrumpsByPoints(string table, string hand, string expected)
    {
        var deal = Spades().Hand(3, hand).Table(0, table);
        Assert.Equal(expected, Deal.CardOf(FollowingPlayerLogicBuilder.GetMinimalOvertrumpForLastPlayer(ContextOf(deal))));
    }

    [Theory]
    [InlineData(0, false, TargetScoreZivazoCoinche.A80)]
    [InlineData(160, true, TargetScoreZivazoCoinche.Capot)]
    [InlineData(500, true, TargetScoreZivazoCoinche.General)]
    public void TheNextBidLevel(int targetScore, bool taken, TargetScoreZivazoCoinche expected)
    {
        var deal = new Deal(GameMode.Coinche).Contract(SuitType.Spades);
        deal.State.contract!.TargetScore = targetScore;
        deal.State.contract.Taken = taken;
        Assert.Equal(expected, ContextOf(deal).GetNextContractScore());
    }

    static Deal Spades() => new Deal().Contract(SuitType.Spades);
}
