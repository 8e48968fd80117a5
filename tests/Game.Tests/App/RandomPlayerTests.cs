using Harbinet.App;
using Harbinet.Engine;
using Harbinet.NewHome;
using Harbinet.Tools.RandomPlay;

namespace Harbinet.Tests.App;

/// <summary>A seed that fails here fails again with `bench random MINUTES SEED`, which also leaves a picture and the log.</summary>
public sealed class RandomPlayerTests
{
    [Theory]
    [Trait(DealtTests.Length, "15")]
    [InlineData(1)]
    [InlineData(2)]
    public void TheGameStandsUpToARandomPlayer(int seed)
    {
        var report = Play(seed, minutes: 12);

        Assert.True(report.Fault is null, report.ToString());
        Assert.True(report.Visits.Count >= 12, $"It hardly got anywhere: {string.Join(", ", report.Visits.Keys)}");
    }

    [Fact]
    [Trait(DealtTests.Length, "15")]
    public void ASeedGoesTheSameWayAgain() => Assert.Equal(Play(4, minutes: 4).Summary, Play(4, minutes: 4).Summary);

    [Theory]
    [InlineData("error")]
    [InlineData("no way out")]
    [InlineData("counter")]
    public void APlantedFaultIsFound(string fault)
    {
        using var player = new RandomPlayer(2);
        World.FrameEnded += Plant;
        try
        {
            Assert.Contains(fault, player.Play(TimeSpan.FromSeconds(5)).Fault);
        }
        finally
        {
            World.FrameEnded -= Plant;
        }

        void Plant()
        {
            if (!player.Rig.IsLoaded)
                return;
            if (fault == "error")
                Log.Error("The server can't be reached, though nobody has cut the line.");
            else if (fault == "counter")
                UserInfoBarComponent.Instance!.CoinsCurrencyPanel.SetValue(-1);
            else
                NavigationSystem.GetActiveSceneController()?.backBehaviour = BackBehaviour.Blocked;
        }
    }

    static RandomPlayReport Play(int seed, int minutes)
    {
        using var player = new RandomPlayer(seed);
        return player.Play(TimeSpan.FromMinutes(minutes));
    }
}
