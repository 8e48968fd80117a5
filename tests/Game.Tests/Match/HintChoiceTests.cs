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
        game.Process(
            new ContractProposalZivazo { Subscriber = 0, CardId = game.GameState.TrumpShown.cardList[0], Trump = SuitType.Hearts });
        foreach (var card in played == "" ? [] : LessonDeal.Cards(played))
            game.Process(new PlayCard { PlayerId = game.GameState.currentPlayerId, SelectedCard = card });

        Assert.Equal(expected, HintChoice.For(GuideMoment.Card, game.GameState).First());
    }

    /// <summary>Seat 2 holds aces for its partner, seat 1 none.</summary>
    [Theory]
    [InlineData(0, TargetScoreZivazoCoinche.A80, ContractSuit.Hearts, "hint_raise")]
    [InlineData(0, TargetScoreZivazoCoinche.A80, ContractSuit.AllTrump, "hint_outbid")]
    [InlineData(0, TargetScoreZivazoCoinche.Capot, ContractSuit.Hearts, "hint_outbid")]
    [InlineData(3, TargetScoreZivazoCoinche.A80, ContractSuit.Hearts, "hint_outbid")]
    public void ThePartnersBidIsRaisedOnlyByAcesThatHelpIt(int bidder, TargetScoreZivazoCoinche value, ContractSuit trump, string expected)
    {
        var game = Dealt(GameMode.Coinche);
        for (var seat = 0; seat < bidder; seat++)
            game.Process(new JePasseContractCoinche { PlayerId = seat });
        game.Process(new JePrendsContractCoinche { PlayerId = bidder, Value = value, Trump = trump });
        game.Process(new JePasseContractCoinche { PlayerId = (bidder + 1) % 4 });

        Assert.Equal(expected, HintChoice.For(GuideMoment.Bid, game.GameState).Single());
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
                : bot.CalculateContractProposal(
                    state.currentPlayerId, state, game.actionValidator, state.TrumpShown.cardList.FirstOrDefault())!);
            var hints = HintChoice.For(GuideMoment.Bid, state).Concat(HintChoice.For(GuideMoment.Card, state)).ToList();
            Assert.DoesNotContain("hint_take", hints);
            Assert.DoesNotContain("hint_bid", hints);
        }
    }

    static Game Dealt(GameMode mode = GameMode.Zivazo)
    {
        var game = Game.CreateFakeGame(new(new(501), 1, mode, 4), 0, LessonDeal.Deck());
        game.Process(new StartGame());
        return game;
    }
}
