using AIDecisionTree.Core;
using AIDecisionTree.PKSimpleBot;
using AIDecisionTree.SimpleBot;
using GOAI.Bots;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Tests;

public class MatchTests
{
    [Theory]
    [InlineData("goal", GameMode.Zivazo)]
    [InlineData("goal", GameMode.Coinche)]
    [InlineData("tree", GameMode.Zivazo)]
    [InlineData("tree", GameMode.Coinche)]
    [InlineData("perfect tree", GameMode.Zivazo)]
    [InlineData("perfect tree", GameMode.Coinche)]
    public void Every_family_plays_whole_deals_without_a_refused_move(string family, GameMode mode)
    {
        var score = ScoreCalculatorFactory.GetScoreCalculator(mode);
        IBot player = family switch
        {
            "goal" => new GoalBot(score),
            "tree" => new AITreeBot(new SimpleMoveAITreeBuilder(), null, null, score),
            _ => new AITreeBot(new PKSimpleMoveAITreeBuilder(), null, null, score),
        };
        IBot bidder = family == "perfect tree"
            ? new AITreeBot(null, new PKContractProposalDecisionTreeBuilder(), null, score)
            : new AITreeBot(null, new ContractProposalDecisionTreeBuilder(), null, score);
        var bot = new CompositeBot(player, bidder, bidder);

        var finished = 0;
        for (var seed = 0; seed < 150; seed++)
            finished += PlayDeal(bot, mode, seed) ? 1 : 0;
        Assert.True(finished > 20, $"only {finished} deals got a contract");
    }

    static bool PlayDeal(IBot bot, GameMode mode, int seed)
    {
        var game = Game.CreateGame(new GameInitializer(new MatchState(1001), seed, mode, 4), -1);
        var state = game.GameState;
        game.Process(new StartGame());
        while (state.gamePhase != GamePhase.Shuffle)
        {
            var turnedUp = state.TrumpShown.cardList.FirstOrDefault(0);
            var move = state.gamePhase == GamePhase.Play
                ? bot.CalculateMove(state.currentPlayerId, state, game.actionValidator)
                : bot.CalculateContractProposal(state.currentPlayerId, state, game.actionValidator, turnedUp);
            Assert.NotNull(move);
            Assert.Equal(ActionValidity.Ok, game.Validate(move));
            game.Process(move);
        }

        return game.MatchState.scores.Count > 0;
    }
}
