using Harbinet.Server.Tables;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.Pass;

public sealed class PassByDoubleClicksTests
{
    [Fact]
    public void TheTipStaysOpenAndNoSpecialChestIsLeftOut()
    {
        using var rig = new GameRig(new() { Player = static player => player.Data.Set(UnlockPoints.Key, 62) });
        rig.NewTwin().Call("MonthlyPass_SetTutorialDone");
        rig.Run(1);
        rig.Open(MonthlyPassSceneController.SceneName);
        rig.Run(3);
        var afterOne = ChestAfterAClick(rig);
        rig.Click("to-my-step");
        rig.Run(2);

        rig.PauseToSecondClick = static () => 0.2;
        rig.Click("my-step");
        rig.Run(1);
        Assert.True(rig.Shows("tip"));
        Assert.Equal(afterOne, ChestAfterAClick(rig));
    }

    static string ChestAfterAClick(GameRig rig)
    {
        rig.Click("next-special-chest");
        rig.Run(2);
        return rig.TextOf("next-special-chest");
    }
}
