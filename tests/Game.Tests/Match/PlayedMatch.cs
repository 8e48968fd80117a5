using Harbinet.Engine;
using Harbinet.Foundation.Async;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;
using Zivazo;
using ZivazoV2;

namespace Harbinet.Tests.Match;

/// <summary>A match of the offline game, turned frame by frame, with every move written down.</summary>
sealed class PlayedMatch : IDisposable
{
    readonly List<(int Seed, int StartingPlayer, List<GameAction> Moves)> deals = [];
    readonly List<string> errors = [];
    GameLoop? watched;

    public PlayedMatch(
        GameMode mode, int seed, Action<ScriptedTable>? person = null, Action<SerializationGameTimeoutsConfigV2>? times = null,
        int target = 301, MatchType type = MatchType.NORMAL)
    {
        World.Reset();
        Preferences.UseMemory();
        Log.Echo = false;
        Log.MessageReceived += Remember;
        OfflineStart.Run();
        times?.Invoke(ServiceLocator.MainConfig.gameTimeoutsV2[0]);
        Table = new SceneObject("Table").AddComponent<ScriptedTable>();
        Table.Seed(seed);
        person?.Invoke(Table);
        Match = OfflineMatch.Begin(new GameTable { ShortCode = "test", GameMode = mode, TargetScore = target, DivisionMaterial = DivisionMaterial.Wood }, seed, type);
    }

    public ScriptedTable Table { get; }
    public OfflineMatch Match { get; }

    /// <summary>Plays every seat that the person doesn't, in place of the configured bot.</summary>
    public IBot? Bot { get; init; }

    public IReadOnlyList<string> Errors => errors;
    public IEnumerable<GameAction> Moves => deals.SelectMany(deal => deal.Moves);

    void Remember(LogMessage message)
    {
        if (message.Level is LogLevel.Error or LogLevel.Exception)
            errors.Add(message.Text);
    }

    /// <summary>Turns frames of a tenth of a second until the condition holds, at most for so many seconds of the game.</summary>
    public bool RunUntil(Func<bool> condition, double seconds = 3 * 3600)
    {
        for (var end = Time.Now + seconds; Time.Now < end;)
        {
            if (condition())
                return true;
            Step();
        }

        return condition();
    }

    public void Run(double seconds) => RunUntil(() => false, seconds);

    void Step()
    {
        Watch();
        World.Step(0.1);
        World.EndFrame();
    }

    void Watch()
    {
        if (Match.GameLoop is not { } loop || loop == watched)
            return;
        watched = loop;
        loop.bot = Bot;
        loop.Log = new GameLoopLog { IsZivazo = Match.MatchConfig.gameMode == GameMode.Zivazo };
        loop.MoveApplied += move =>
        {
            if (move is StartGame)
                deals.Add((loop.currentSeed, loop.Game!.GameState.startingPlayerId, []));
            else
                deals[^1].Moves.Add(move);
        };
    }

    public bool IsOver => Table.EndMatchArgs is not null;

    /// <summary>The score that the rules alone give for the same deals and moves.</summary>
    public MatchState Replay()
    {
        Assert.Equal(deals.Select((_, i) => deals[0].Seed + i), deals.Select(deal => deal.Seed));
        var match = new MatchState(Match.MatchState.MatchTargetScore);
        foreach (var (seed, startingPlayer, moves) in deals)
        {
            var mode = watched!.Game!.GameState.gameMode;
            var game = Game.CreateGame(new(match, seed, mode, 4), startingPlayer);
            game.Process(new StartGame());
            foreach (var move in moves)
            {
                Assert.Equal(ActionValidity.Ok, game.Validate(move));
                game.Process(move);
            }
        }

        return match;
    }

    public void Dispose()
    {
        Log.MessageReceived -= Remember;
        World.Reset();
        // The frame loop that ran the promises' blocks is gone.
        PromiseCallbackRunner.DefaultRunner = new SyncPromiseCallbackRunner();
    }
}
