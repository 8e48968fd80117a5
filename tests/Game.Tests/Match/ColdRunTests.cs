using Harbinet.Engine;
using Zivazo;
using ZivazoV2;

namespace Harbinet.Tests.Match;

public class ColdRunTests
{
    /// <summary>A loop that nobody has set up deals, plays through the loop-back room and ends its deal.</summary>
    [Fact]
    public void LoopRunsOnItsOwn()
    {
        World.Reset();
        Preferences.UseMemory();
        Log.Echo = false;
        ServiceLocator.MainConfig = new();
        using var errors = new LoggedErrors();
        var table = new SceneObject("Table").AddComponent<ScriptedTable>();
        var loop = new SceneObject("GameLoop").AddComponent<GameLoop>();
        World.Run(300, 0.1);
        Assert.Equal(1, loop.currentSeed);
        Assert.Single(loop.Game!.MatchState.scores);
        Assert.Contains("CompletedEndGame", table.Calls);
        Assert.Empty(errors.Texts);
        World.Reset();
    }
}
