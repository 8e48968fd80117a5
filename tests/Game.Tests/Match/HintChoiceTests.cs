using Harbinet.Zivazo.Core;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;
using ZivazoV2;

namespace Harbinet.Tests.Match;

public sealed class HintChoiceTests
{
    /// <summary>The lesson's deal with hearts taken by seat 0; the hint is for whoever is on turn after the cards.</summary>
    [Theory]
    [InlineData("", "hint_draw_trumps")]
    [InlineData("J♥", "hint_trump_order")]
    [InlineData("J♥ 7♥ A♥ 10♥", "hint_lead_ace")]
    [InlineData("A♠", "hint_follow")]
    [InlineData("A♠ 8♠", "hint_partner_wins")]
    [InlineData("A♠ 8♠ 10♠ J♠ 10♣ 8♣ A♣ 7♣ K♠ Q♠", "hint_follow")]
    [InlineData("10♣ 8♣ A♣ 7♣ J♦ A♦", "hint_trump_in")]
    [InlineData("J♥ 7♥ A♥ 10♥ 9♥", "hint_discard")]
    public void TheFirstHintFitsTheTrick(string played, string expected)
    {
        var game = Dealt();
        game.Process(new ContractProposalZivazo { Subscriber = 0, CardId = game.GameState.TrumpShown.cardList[0], Trump = SuitType.Hearts });
        foreach (var card in played == "" ? [] : LessonDeal.Cards(played))
            game.Process(new PlayCard { PlayerId = game.GameState.currentPlayerId, SelectedCard = card });

        Assert.Equal(expected, HintChoice.For(GuideMoment.Card, game.GameState).First());
    }

    /// <summary>Seats 0 and 2 hold aces; seat 1 has none for its partner.</summary>
    [Theory]
    [InlineData(0, "hint_raise")]
    [InlineData(3, "hint_support_pass")]
    public void ThePartnersBidIsRaisedWithAcesOnly(int bidder, string expected)
    {
        var game = Dealt(GameMode.Coinche);
        var state = game.GameState;
        while (state.currentPlayerId != (bidder + 2) % 4 || state.contract is not { Taken: true })
            game.Process(state.currentPlayerId == bidder
                ? new ContractProposalCoinche { Subscriber = bidder, TargetScore = 80, Trump = SuitType.Hearts }
                : new ContractProposalCoinche { Subscriber = state.currentPlayerId, isPassed = true });

        Assert.Equal(expected, HintChoice.For(GuideMoment.Bid, state).Single());
    }

    [Theory]
    [InlineData(GameMode.Zivazo)]
    [InlineData(GameMode.Coinche)]
    public void ATableThatLagsMayAskAtAnyPointOfTheDeal(GameMode mode)
    {
        var game = Dealt(mode);
        var (state, bot) = (game.GameState, new TutorialBot(ScoreCalculatorFactory.GetScoreCalculator(mode)));
        Assert.Equal(mode == GameMode.Zivazo ? "hint_take" : "hint_bid", HintChoice.For(GuideMoment.Bid, state).Single());

        while (state.gameTricks.Count < 8)
        {
            game.Process(state.gamePhase == GamePhase.Play
                ? bot.CalculateMove(state.currentPlayerId, state, game.actionValidator)!
                : bot.CalculateContractProposal(state.currentPlayerId, state, game.actionValidator, state.TrumpShown.cardList.FirstOrDefault())!);
            var hints = HintChoice.For(GuideMoment.Bid, state).Concat(HintChoice.For(GuideMoment.Card, state)).ToList();
            Assert.False(hints.Contains("hint_take") || hints.Contains("hint_bid"));
        }
    }

    static Game Dealt(GameMode mode = GameMode.Zivazo)
    {
        var game = Game.CreateFakeGame(new(new(501), 1, mode, 4), 0, LessonDeal.Deck());
        game.Process(new StartGame());
        return game;
    }
}
