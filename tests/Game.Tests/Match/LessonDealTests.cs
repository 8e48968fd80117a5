using Harbinet.Tools;
using Harbinet.Zivazo.Core;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;
using Zivazo;
using ZivazoV2;

namespace Harbinet.Tests.Match;

public sealed class LessonDealTests
{
    /// <summary>Plays out every order in which the rules let the learner play the eight cards.</summary>
    [Theory]
    [InlineData(GameMode.Zivazo, false)]
    [InlineData(GameMode.Zivazo, true)]
    [InlineData(GameMode.Coinche, false)]
    public void AnyLegalPlayWinsInOneDeal(GameMode mode, bool passes)
    {
        using var rig = new GameRig(new() { Size = (540, 960) });
        var target = ServiceLocator.GameTableCollection.Get(TableConfig.TutorialCode)!.Config.TargetFor(mode);
        var (open, playedOut) = (new Stack<int[]>([[]]), 0);

        while (open.TryPop(out var cards))
        {
            var game = Play(mode, target, passes, cards);
            foreach (var card in game.GameState.players[0].Hand.cardList)
                if (game.Validate(new PlayCard { PlayerId = 0, SelectedCard = card }) == ActionValidity.Ok)
                    open.Push([.. cards, card]);
            if (cards.Length < 8)
                continue;
            playedOut++;
            if (!MatchCourse.IsDecided(game.MatchState) || game.MatchState.GetMatchResult(0) != MatchResult.Won)
                Assert.Fail($"Not won with {string.Join(", ", cards.Select(GameUtils.GetCardById))}.");
        }

        Assert.InRange(playedOut, 5000, 40320);
    }

    /// <summary>Up to the learner's turn after these cards, or to the end.</summary>
    static Game Play(GameMode mode, int target, bool passes, int[] cards)
    {
        var game = Game.CreateFakeGame(new(new(target), 1, mode, 4), 0, LessonDeal.Deck());
        var (state, bot) = (game.GameState, new TutorialBot(ScoreCalculatorFactory.GetScoreCalculator(mode)));
        game.Process(new StartGame());
        var turnedUp = state.TrumpShown.cardList.FirstOrDefault();
        game.Process(mode == GameMode.Coinche
            ? new JePrendsContractCoinche { PlayerId = 0, Value = TargetScoreZivazoCoinche.A80, Trump = ContractSuit.Hearts }
            : new ContractProposalZivazo { Subscriber = 0, isPassed = passes, CardId = turnedUp, Trump = Card.SuitOf(turnedUp) });
        while (state.gamePhase != GamePhase.Play)
            game.Process(bot.CalculateContractProposal(state.currentPlayerId, state, game.actionValidator, turnedUp)!);

        while (state.gameTricks.Count < 8 && (state.currentPlayerId != 0 || state.gameTricks.Count < cards.Length))
            game.Process(state.currentPlayerId == 0
                ? new PlayCard { PlayerId = 0, SelectedCard = cards[state.gameTricks.Count] }
                : bot.CalculateMove(state.currentPlayerId, state, game.actionValidator)!);
        return game;
    }
}
