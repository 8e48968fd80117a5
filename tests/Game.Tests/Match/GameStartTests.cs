using System.Runtime.CompilerServices;
using Harbinet.Engine;
using Harbinet.NewHome;
using Harbinet.Tools;
using Zivazo;
using ZivazoV2;

namespace Harbinet.Tests.Match;

/// <summary>The whole game, from the tables to a match and back.</summary>
public sealed class GameStartTests : IDisposable
{
    readonly GameRig stage = new(new() { Size = (540, 960) });

    public GameStartTests() => stage.Run(1);

    public void Dispose() => stage.Dispose();

    [Fact]
    public void ATableThatWasLeftIsLetGo()
    {
        ServiceLocator.MainConfig.gameTimeoutsV2[0].missedTurnsForKick = 2;

        var first = PlayAndGoAway();
        // The last game loop can be asked for until there is another one.
        PlayAndGoAway();
        GC.Collect();

        Assert.All(first, static part => Assert.False(part.IsAlive, $"Something still holds the {part.Target?.GetType().Name}."));
    }

    [Fact]
    public void MusicPlaysAtTheTablesAndDuringAMatch()
    {
        Assert.Equal("terrace", Playing());
        stage.Click("play-501");
        stage.Run(1);
        Assert.Equal("match", Playing());
        foreach (var button in (string[])["menu", "leave", "leave-yes"])
        {
            stage.Click(button);
            stage.Run(1);
        }

        Assert.Equal("terrace", Playing());

        static string? Playing() => MusicController.Instance.audioSource is { IsPlaying: true, Volume: > 0 } music ? music.Clip!.Name : null;
    }

    [Fact]
    public void TheClockStandsStillWhileTheMenuIsOpen()
    {
        stage.Click("play-501");
        var person = new TablePerson(1);
        RunUntil(() => SceneManager.FindComponent<HandView>()!.IsAsking, person.Act);
        var hand = SceneManager.FindComponent<CardsOwner>()!.Hand;
        var before = hand.Count;
        stage.Click("menu");
        stage.Run(100);
        Assert.Equal(before, hand.Count);
        stage.Click("close");
        stage.Run(50);
        Assert.True(hand.Count < before);
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    WeakReference[] PlayAndGoAway()
    {
        stage.Click("play-501");
        WeakReference[] parts = [new(SceneManager.FindComponent<Marshall>()), new(SceneManager.FindComponent<GameLoop>())];
        var person = new TablePerson(1);
        RunUntil(() => SceneManager.FindComponent<HandView>()!.IsAsking, person.Act);
        stage.Click("chat");
        RunUntil(() => SceneManager.FindComponent<TableChooser>() is not null);
        stage.Run(1);
        return parts;
    }

    void RunUntil(Func<bool> condition, Action? act = null)
    {
        for (var end = Time.Now + 600; !condition(); stage.Step(0.1))
        {
            Assert.True(Time.Now < end, "It takes too long.");
            act?.Invoke();
        }
    }
}
