using Harbinet.Rules;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Tests;

public class BiddingTests
{
    [Theory]
    [InlineData("90 Hearts", "81 Spades", ActionValidity.ContractValueMustIncrease)]
    [InlineData("90 Hearts", "85 Spades", ActionValidity.InvalidTargetScore)]
    [InlineData("100 Hearts, coinche", "85 Spades", ActionValidity.InvalidTargetScore)]
    [InlineData("100 Hearts, coinche", "90 Spades", ActionValidity.AlreadyCoinched)]
    [InlineData("", "coinche", ActionValidity.NoContractSubscribed)]
    [InlineData("90 Hearts, pass", "coinche", ActionValidity.CannotCoincheTeammate)]
    [InlineData("90 Hearts", "coinche", ActionValidity.Ok)]
    [InlineData("90 Hearts, coinche", "coinche", ActionValidity.Ok)]
    [InlineData("90 Hearts, coinche, coinche", "pass", ActionValidity.WrongGamePhase)]
    public void ACoincheBidIsJudgedByTheAuctionSoFar(string auction, string bid, ActionValidity answer)
    {
        var game = Deal.Auction(auction);
        Assert.Equal(answer, game.Validate(Deal.Bid(bid, game.GameState.currentPlayerId)));
    }

    [Theory]
    [InlineData("pass, pass, pass, pass", GamePhase.Shuffle)]
    [InlineData("81 Hearts, pass, pass", GamePhase.FirstTurnForContractProposal)]
    [InlineData("81 Hearts, pass, pass, pass", GamePhase.Play)]
    [InlineData("81 Hearts, 90 NoTrump, pass, pass", GamePhase.FirstTurnForContractProposal)]
    [InlineData("81 Hearts, coinche, pass, pass", GamePhase.FirstTurnForContractProposal)]
    [InlineData("81 Hearts, pass, pass, coinche, pass", GamePhase.Play)]
    [InlineData("81 Hearts, coinche, coinche", GamePhase.Play)]
    public void TheAuctionEndsWithTheLastWhoCouldAnswer(string auction, GamePhase phase)
    {
        var state = Deal.Auction(auction, starter: 1).GameState;
        Assert.Equal(phase, state.gamePhase);
        if (phase == GamePhase.Play)
            Assert.Equal(1, state.currentPlayerId);
    }

    [Fact]
    public void ASurcoincheReplacesTheCoinche()
    {
        var contract = Deal.Auction("100 AllTrump, coinche, coinche").GameState.contract!;
        Assert.Equal((0, 100, SuitType.Undefined), (contract.Subscriber, contract.TargetScore, contract.Trump));
        Assert.True(contract is { AllTrump: true, Double: false, ReDouble: true });
    }

    [Theory]
    [InlineData("", GamePhase.Shuffle)]
    [InlineData("100", GamePhase.Play)]
    [InlineData("250", GamePhase.Play)]
    public void AProposalInOneMoveRunsTheSameAuction(string bid, GamePhase phase)
    {
        var game = Deal.Auction("");
        var state = game.GameState;
        if (bid != "")
            Propose(new() { TargetScore = int.Parse(bid), Trump = SuitType.Spades });
        while (state.gamePhase == GamePhase.FirstTurnForContractProposal)
            Propose(new() { isPassed = true });
        Assert.Equal((phase, bid), (state.gamePhase, $"{state.contract?.TargetScore}"));

        void Propose(ContractProposalCoinche proposal)
        {
            proposal.Subscriber = state.currentPlayerId;
            Assert.Equal(ActionValidity.Ok, game.Validate(proposal));
            game.Process(proposal);
        }
    }

    // The cards 0 to 31 in order: seat 0 opens and the first card of Clubs, 20, is turned up.
    static Game ClassicBids(int passes)
    {
        var game = Deal.New(GameMode.Zivazo);
        game.Process(new StartGame());
        for (var i = 0; i < passes; i++)
            game.Process(ClassicBid(game, isPassed: true, SuitType.Clubs));
        return game;
    }

    static ContractProposalZivazo ClassicBid(Game game, bool isPassed, SuitType trump) =>
        new() { Subscriber = game.GameState.currentPlayerId, isPassed = isPassed, Trump = trump, CardId = 20 };

    [Theory]
    [InlineData(0, SuitType.Clubs, ActionValidity.Ok)]
    [InlineData(0, SuitType.Hearts, ActionValidity.ContractError)]
    [InlineData(4, SuitType.Clubs, ActionValidity.ContractError)]
    [InlineData(4, SuitType.Hearts, ActionValidity.Ok)]
    [InlineData(4, SuitType.Undefined, ActionValidity.ContractError)]
    [InlineData(8, SuitType.Hearts, ActionValidity.WrongGamePhase)]
    public void AClassicBidNamesTheTurnedUpSuitFirstAndAnotherOneThen(int passes, SuitType trump, ActionValidity answer)
    {
        var game = ClassicBids(passes);
        Assert.Equal(answer, game.Validate(ClassicBid(game, isPassed: false, trump)));
    }

    [Fact]
    public void TheTakerGetsTheTurnedUpCardAndOneCardLessOfTheDeck()
    {
        var game = ClassicBids(passes: 3);
        var moved = new List<(int, int, int)>();
        game.GameStateChange += (_, args) =>
        {
            if (args.GameStateChange is CardStateChange cards)
                moved.Add((cards.fromZone, cards.toZone, cards.affectedCards.Length));
        };
        game.Process(ClassicBid(game, isPassed: false, SuitType.Clubs));

        Assert.Equal([(12, 3, 1), (-2, 0, 3), (-2, 1, 3), (-2, 2, 3), (-2, 3, 2)], moved);
        Assert.Equal((GamePhase.Play, 0), (game.GameState.gamePhase, game.GameState.currentPlayerId));
    }

    [Fact]
    public void TheFirstRuleThatABidBreaksDependsOnTheMode()
    {
        var classic = Deal.InTrick(GameMode.Zivazo, "Spades", "", "7H");
        Assert.Equal(ActionValidity.NotYourTurn, classic.Validate(new ContractProposalZivazo { Subscriber = 3 }));
        Assert.Equal(ActionValidity.WrongGameMode, classic.Validate(new JePasseContractCoinche { PlayerId = 0 }));

        var coinche = Deal.InTrick(GameMode.Coinche, "Spades", "", "7H");
        Assert.Equal(ActionValidity.WrongGamePhase, coinche.Validate(new JePasseContractCoinche { PlayerId = 3 }));
        Assert.Equal(ActionValidity.WrongGameMode, coinche.Validate(new ContractProposalZivazo()));
    }
}
