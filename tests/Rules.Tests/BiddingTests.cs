using Harbinet.Rules;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Tests;

public class BiddingTests
{
    [Theory]
    [InlineData("90 Hearts", "81 Spades", ActionValidity.ContractValueMustIncrease)]
    [InlineData("90 Hearts", "90 Spades", ActionValidity.ContractValueMustIncrease)]
    [InlineData("90 Hearts, pass", "90 AllTrump", ActionValidity.ContractValueMustIncrease)]
    [InlineData("250 Hearts", "250 Spades", ActionValidity.ContractValueMustIncrease)]
    [InlineData("90 Hearts", "100 Hearts", ActionValidity.Ok)]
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

    // Seats are counted from the one that opens.
    [Theory]
    [InlineData("pass, pass, pass, pass", "dealt again")]
    [InlineData("pass, pass, pass, 81 Clubs", "seat 0 speaks")]
    [InlineData("pass, pass, pass, 81 Clubs, pass, pass, pass", "seat 3 plays 81 Clubs x1")]
    [InlineData("81 Hearts, pass, pass", "seat 3 speaks")]
    [InlineData("81 Hearts, pass, pass, pass", "seat 0 plays 81 Hearts x1")]
    [InlineData("81 Hearts, 90 NoTrump, pass, pass", "seat 0 speaks")]
    [InlineData("81 Hearts, 90 NoTrump, pass, pass, pass", "seat 1 plays 90 NoTrump x1")]
    [InlineData("81 Hearts, pass, 90 Hearts, pass, pass, pass", "seat 2 plays 90 Hearts x1")]
    [InlineData("pass, 81 Spades, pass, pass, 90 Diamonds, pass, pass, pass", "seat 0 plays 90 Diamonds x1")]
    [InlineData("250 Hearts, 500 Spades, pass, pass, pass", "seat 1 plays 500 Spades x1")]
    [InlineData("81 Hearts, coinche, pass, pass", "seat 0 speaks")]
    [InlineData("81 Hearts, coinche, pass, pass, pass", "seat 0 plays 81 Hearts x2")]
    [InlineData("81 Hearts, pass, pass, coinche, pass", "seat 0 plays 81 Hearts x2")]
    [InlineData("100 AllTrump, coinche, coinche", "seat 0 plays 100 AllTrump x4")]
    [InlineData("pass, 110 Clubs, coinche, pass, pass, coinche", "seat 1 plays 110 Clubs x4")]
    public void AnAuctionEndsWithTheLastWhoCouldAnswerAndItsOpenerLeads(string auction, string outcome)
    {
        for (var opener = 0; opener < 4; opener++)
        {
            var state = Deal.Auction(auction, opener).GameState;
            Assert.Equal(outcome, state.gamePhase switch
            {
                GamePhase.Shuffle => "dealt again",
                GamePhase.Play when state.currentPlayerId == opener =>
                    $"seat {(state.contract!.Subscriber + 4 - opener) % 4} plays {Print(state.contract)}",
                GamePhase.FirstTurnForContractProposal => $"seat {(state.currentPlayerId + 4 - opener) % 4} speaks",
                _ => $"{state}",
            });
        }

        static string Print(Contract contract) =>
            $"{contract.TargetScore} {(contract.AllTrump ? "AllTrump" : contract.NoTrump ? "NoTrump" : $"{contract.Trump}")} "
            + $"x{(contract.Double ? 2 : 1) * (contract.ReDouble ? 4 : 1)}";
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
    public void AClassicBidCannotPromiseMoreThanTheOthersWin()
    {
        var game = ClassicBids(passes: 0);
        var bid = ClassicBid(game, isPassed: false, SuitType.Clubs);
        bid.TargetScore = 9999;
        Assert.Equal(ActionValidity.ContractError, game.Validate(bid));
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
