using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;
using ZivazoV2;

namespace Harbinet.Tests.Match;

/// <summary>The moves of a match, deal by deal, and what the rules alone make of them.</summary>
sealed class MoveRecord
{
    readonly List<(int Seed, int StartingPlayer, List<GameAction> Moves)> deals = [];
    GameLoop? watched;

    /// <summary>Writes down what this loop applies; true for a loop that wasn't known yet.</summary>
    public bool Watch(GameLoop loop)
    {
        if (loop == watched)
            return false;
        watched = loop;
        loop.MoveApplied += move =>
        {
            if (move is StartGame)
                deals.Add((loop.currentSeed, loop.Game!.GameState.startingPlayerId, []));
            else
                deals[^1].Moves.Add(move);
        };
        return true;
    }

    /// <summary>The score that the rules give for the same deals and moves.</summary>
    public MatchState Replay()
    {
        Assert.Equal(deals.Select((_, i) => deals[0].Seed + i), deals.Select(deal => deal.Seed));
        var match = new MatchState(watched!.Game!.MatchState.MatchTargetScore);
        foreach (var (seed, startingPlayer, moves) in deals)
        {
            var game = Game.CreateGame(new(match, seed, watched.Game.GameState.gameMode, 4), startingPlayer);
            game.Process(new StartGame());
            foreach (var move in moves)
            {
                Assert.Equal(ActionValidity.Ok, game.Validate(move));
                game.Process(move);
            }
        }

        return match;
    }
}
