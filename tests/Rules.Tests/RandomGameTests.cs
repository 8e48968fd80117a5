using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Tests;

/// <summary>What must hold in every game, tried on thousands of random ones.</summary>
public class RandomGameTests
{
    const int Games = 3000;

    [Theory]
    [InlineData(GameMode.Zivazo)]
    [InlineData(GameMode.Coinche)]
    public void EveryGameEndsWithAllCardsAndAllPoints(GameMode mode)
    {
        var played = 0;
        var player = new RandomTable(1);
        for (var seed = 0; seed < Games; seed++)
        {
            var match = new MatchState(int.MaxValue);
            var game = RandomTable.Deal(mode, seed, match);
            PreEndGame? asPlayed = null;
            game.GameStateChange += (_, args) => asPlayed = args.GameStateChange as PreEndGame ?? asPlayed;

            for (var moves = 0; !RandomTable.IsOver(game); moves++)
            {
                Assert.True(moves < 100, $"seed {seed} doesn't end");
                game.Process(player.NextMove(game));
                AssertHolds32Cards(game.GameState, seed);
            }
            if (match.scores.Count == 0)
                continue;
            played++;
            AssertPointsAddUp(game.GameState, match.scores[0], asPlayed);
        }
        Assert.InRange(played, Games / 2, Games);
    }

    /// <summary>One client makes the moves, the other gets them over the wire, as the players of a match do.</summary>
    [Theory]
    [InlineData(GameMode.Zivazo)]
    [InlineData(GameMode.Coinche)]
    public void TwoClientsAgreeAfterEveryMove(GameMode mode)
    {
        var serializer = new ZivazoSerializer();
        var player = new RandomTable(2);
        for (var seed = 0; seed < Games / 3; seed++)
        {
            var here = RandomTable.Deal(mode, seed);
            var there = RandomTable.Deal(mode, seed);
            while (!RandomTable.IsOver(here))
            {
                var move = player.NextMove(here);
                var received = serializer.FromBytes<GameAction>(serializer.ToBytes(move));
                Assert.Equal(ActionValidity.Ok, there.Validate(received));
                here.Process(move);
                there.Process(received);
                Assert.Equal(Describe(here), Describe(there));
            }
        }
    }

    static List<int> Describe(Game game)
    {
        var state = game.GameState;
        var contract = state.contract ?? new();
        List<int> all =
        [
            (int)state.gamePhase, state.currentPlayerId, state.startingPlayerId,
            state.winnerId, state.lastTrickTeamid, (int?)state.CurrentSuit ?? -1,
            contract.Subscriber, contract.TargetScore, (int)contract.Trump, contract.Double ? 1 : 0, contract.ReDouble ? 1 : 0,
            state.gameTricks.Count, state.setOfDeclarations?.teamID ?? -2, state.setOfDeclarations?.declarations.Count ?? 0,
            .. state.teams.Select(team => team.countRezivazo + (team.gotRezivazo ? 100 : 0)),
            .. game.MatchState.scores.SelectMany(score => score.TotalScores),
        ];
        foreach (var zone in state.zones)
            all.AddRange([zone.Id, .. zone.cardList]);
        return all;
    }

    static void AssertHolds32Cards(GameState state, int seed)
    {
        var held = state.zones.Distinct().SelectMany(zone => zone.cardList).Order();
        Assert.True(held.SequenceEqual(Enumerable.Range(0, 32)), $"seed {seed}: {string.Join(", ", held)}");
    }

    static void AssertPointsAddUp(GameState state, GameFinalScore final, PreEndGame? asPlayed)
    {
        var contract = state.contract!;
        var cardPoints = contract.AllTrump ? 160 : 152;
        var tookAll = final.capotScore.Sum() > 0 || state.gameTricks.TrueForAll(trick => trick.winnerPlayerId % 2 == state.lastTrickTeamid);

        Assert.Equal(8, state.gameTricks.Count);
        Assert.Equal(cardPoints, state.gameTricks.Sum(trick => trick.Score));
        Assert.Equal(tookAll ? 0 : 10, final.dixDeDerScore.Sum());
        Assert.Equal(state.gameMode == GameMode.Coinche, asPlayed is not null);
        if (asPlayed?.score is GameFinalScore before)
            Assert.Equal(cardPoints, before.cardsScore.Sum());

        // A failed contract gives the defenders 152 whatever the cards were worth.
        var takers = contract.Subscriber % 2;
        if (final.cardsScore[takers] == 0 && final.contractScore[takers] == 0)
            Assert.Equal(152, final.cardsScore[1 - takers]);
        else
            Assert.Equal(cardPoints, final.cardsScore.Sum());
    }
}
