using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.Match;

public sealed class OutageTests
{
    [Fact]
    public void ATurnOnTheDeviceThatOutlastsAnOutageIsPlayedOnce()
    {
        using var rig = new GameRig();
        rig.ChooseTable("TIMED_BOT_ZIVAZO");
        rig.WaitForCards();
        var match = SceneManager.FindComponent<MatchSceneController>()!.MatchConfig;
        rig.PlayUntil(() => match.movesCounter >= 12 && SceneManager.FindComponent<ZivazoV2.TableView>()!.Hand.IsAsking);

        rig.Server.Stop();
        rig.Run(0.5);
        var (turn, end) = (match.movesCounter, Engine.Time.Now + 45);
        rig.PlayUntil(() => Engine.Time.Now > end);
        rig.Server.Start();
        rig.PlayUntil(() => match.movesCounter > turn + 4);

        Assert.DoesNotContain(rig.Errors, error => error.Contains("Invalid GameAction"));
    }
}
