using Harbinet.Competition;
using Harbinet.Engine;
using Harbinet.Players;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.Competition;

public sealed class ChampionshipTests
{
    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    [InlineData(6)]
    public void TheOwnGradeIsInTheMiddleFromItsFirstFrameAndInATurnedWindow(int grade)
    {
        using var rig = new GameRig(new()
        {
            Size = (960, 1010),
            Player = player =>
            {
                player.Data.Set(PlayerKeys.TableUnlockPoints, 12);
                player.Data.Set(PlayerKeys.League, grade);
            },
        });
        ServiceLocator.NavigationSystem.EnqueueNavigation(ChampionshipPanelScene.SceneName);
        rig.RunUntil(() => rig.Active<GradeCell>().Any(), frame: 1 / 60.0);
        Assert.Equal(0, OffTheMiddle(), 1f);
        rig.Resize(1010, 960);
        rig.Run(0.1);
        Assert.Equal(0, OffTheMiddle(), 1f);

        float OffTheMiddle()
        {
            var strip = SceneManager.FindComponent<ChampionshipPanelSceneController>()!.gradeScroll;
            return ((RectTransform)strip.Content!.GetChild(grade)).TransformBoundsTo(strip.RectTransform).Center.X
                - strip.RectTransform.Rect.Center.X;
        }
    }

    [Fact]
    public void TheWeeksListOpensAtTheOwnPlace()
    {
        using var rig = new GameRig(new() { Player = static player => player.Data.Set(PlayerKeys.TableUnlockPoints, 12) });
        rig.OnServer(static player => player.Wallet.Grant([new RewardAmount { id = "league.coinPoint", amount = 1 }], because: "test"));
        ServiceLocator.NavigationSystem.EnqueueNavigation(ChampionshipPanelScene.SceneName);
        rig.RunUntil(() => rig.Active<ChampionshipPlayerCellView>().Any());
        var own = Assert.Single(
            rig.Active<ChampionshipPlayerCellView>(), static row => row.CellData!.PlayerEntry.UserId == ServiceLocator.UserId);
        Assert.InRange(own.CellData!.PlayerRank, 10, 30);
    }

    /// <summary>The server tells of a first victory only, and that was won before the championship began.</summary>
    [Fact]
    public void AGameThatIsOpenWhenAChampionshipBeginsJoinsIt()
    {
        using var rig = new GameRig(new() { Player = static player => player.Data.Set(PlayerKeys.TableUnlockPoints, 12) });
        rig.Relaunch(() =>
        {
            rig.Server.Catalogue.Edit(Server.Calendar.File, calendar => calendar["championship"]!["first"] = rig.Server.Now.AddMinutes(10));
            rig.Server.Restart();
        });
        rig.OnServer(static player => player.Wallet.Grant([new RewardAmount { id = "league.coinPoint", amount = 50 }], because: "test"));
        rig.Run(2);
        rig.Skip(TimeSpan.FromMinutes(10));
        rig.Run(5);
        Assert.IsType<RunningData>(ServiceLocator.UserGradeChampionshipDataHandler.StateData);
    }
}
