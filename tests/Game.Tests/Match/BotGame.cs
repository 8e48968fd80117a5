/*
 * Lets the simple bot play all four seats from the start of a deal until the wanted number of
 * moves is reached. StartGame is processed but not put in the list, so a caller that compares with
 * a loop's applied moves has to skip that one first.
 */
using Harbinet.Zivazo.Core;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Tests.Match;

/// <summary>A deal that four computer players have begun.</summary>
static class BotGame
{
    /// <summary>Its first moves after the cards were dealt.</summary>
    public static List<GameAction> Begin(GameMode mode, int seed, int moves)
    {
        var game = Game.CreateGame(new(new MatchState(501), seed, mode, 4), -1);
        game.Process(new StartGame());
        var bot = new BotSimpleAI(ScoreCalculatorFactory.GetScoreCalculator(mode));
        var played = new List<GameAction>();
        while (played.Count < moves)
        {
            var state = game.GameState;
            // Outside the play phase the bot bids; it gets the shown trump card, or -1 if there is
            // none.
            var move = state.gamePhase == GamePhase.Play
                ? bot.CalculateMove(state.currentPlayerId, state, game.actionValidator)
                : bot.CalculateContractProposal(
                    state.currentPlayerId, state, game.actionValidator, state.TrumpShown.cardList.FirstOrDefault(-1));
            game.Process(move!);
            played.Add(move!);
        }

        return played;
    }
}
