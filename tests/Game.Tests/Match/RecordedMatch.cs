using System.Runtime.CompilerServices;
using Harbinet.Engine;
using Harbinet.Tools;
using Harbinet.Zivazo.Core.DataModel;
using Zivazo;
using ZivazoV2;

namespace Harbinet.Tests.Match;

/// <summary>A match of the offline game, turned frame by frame, with every move written down.</summary>
abstract class RecordedMatch : IDisposable
{
    readonly MoveRecord record = new();
    readonly LoggedErrors errors = new();

    protected RecordedMatch(Action<SerializationGameTimeoutsConfigV2>? times)
    {
        World.Reset();
        Log.Echo = false;
        BareServices.Run();
        times?.Invoke(ServiceLocator.MainConfig.gameTimeoutsV2[0]);
    }

    public BareMatch Match { get; protected init; } = null!;

    /// <summary>Plays every seat that the person doesn't, in place of the configured bot.</summary>
    public IBot? Bot { get; init; }

    public IReadOnlyList<string> Errors => errors.Texts;

    /// <summary>Turns frames of a tenth of a second until the condition holds, at most for so many seconds of the game.</summary>
    /// <param name="wanted">What is waited for: the first argument as it stands in the code.</param>
    public void RunUntil(Func<bool> condition, double seconds = 3 * 3600, [CallerArgumentExpression(nameof(condition))] string wanted = "")
    {
        for (var end = Time.Now + seconds; !condition(); Step())
        {
            if (Time.Now < end)
                continue;
            var action = SceneManager.FindComponent<ActionQueue>()?.CurrentName ?? "nothing";
            Assert.Fail(
                $"Still waiting after {seconds} s for {wanted}\nThe table is busy with {action}.\n{string.Join('\n', Errors.Take(5))}");
        }
    }

    public void Run(double seconds)
    {
        for (var end = Time.Now + seconds; Time.Now < end;)
            Step();
    }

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
        if (Match.GameLoop is not { } loop || !record.Watch(loop))
            return;
        if (Bot is not null)
            loop.bot = Bot;
        loop.Log = new GameLoopLog { IsZivazo = Match.MatchConfig.gameMode == GameMode.Zivazo };
    }

    /// <inheritdoc cref="MoveRecord.Replay"/>
    public MatchState Replay() => record.Replay();

    public virtual void Dispose()
    {
        errors.Dispose();
        World.Reset();
    }
}
