using Harbinet.Engine;
using Harbinet.Foundation.Async;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;
using Zivazo;
using ZivazoV2;

namespace Harbinet.Tests.Match;

/// <summary>A match of the offline game, turned frame by frame, with every move written down.</summary>
abstract class RecordedMatch : IDisposable
{
    readonly List<(int Seed, int StartingPlayer, List<GameAction> Moves)> deals = [];
    readonly List<string> errors = [];
    GameLoop? watched;

    protected RecordedMatch(Action<SerializationGameTimeoutsConfigV2>? times)
    {
        World.Reset();
        Preferences.UseMemory();
        Log.Echo = false;
        Log.MessageReceived += Remember;
        OfflineStart.Run();
        times?.Invoke(ServiceLocator.MainConfig.gameTimeoutsV2[0]);
    }

    public OfflineMatch Match { get; protected init; } = null!;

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

    /// <summary>What the person does in a frame.</summary>
    protected virtual void Act() { }

    void Step()
    {
        Watch();
        Act();
        World.Step(0.1);
        World.EndFrame();
    }

    void Watch()
    {
        if (Match.GameLoop is not { } loop || loop == watched)
            return;
        watched = loop;
        if (Bot is not null)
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

    public abstract bool IsOver { get; }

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

    public virtual void Dispose()
    {
        Log.MessageReceived -= Remember;
        World.Reset();
        // The frame loop that ran the promises' blocks is gone.
        PromiseCallbackRunner.DefaultRunner = new SyncPromiseCallbackRunner();
    }
}
