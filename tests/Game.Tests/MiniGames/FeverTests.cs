using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.MiniGames;

public sealed class FeverTests
{
    [Fact]
    public void TheFeverIsNoticedByAMachineThatSleptOverItsStart()
    {
        using var rig = new GameRig(new() { Coins = 1_000_000, Player = static player => player.Data.Set("tableUnlockPoints", 400) });
        var fever = ServiceLocator.CoinsFeverDataModel;
        Assert.False(fever.IsEventRunning.CurrentValue);
        rig.Skip(new DateTime(2027, 3, 13, 8, 0, 0, DateTimeKind.Utc) - rig.Server.Now);
        rig.Run(5);
        rig.RunUntil(() => rig.Scene == "HomePanel", within: 60, rig.Back);
        rig.RunUntil(() => fever.IsEventRunning.CurrentValue, within: 15);
        Assert.Empty(rig.Errors);
    }
}
