using Harbinet.DailyMissionsV2;
using Harbinet.Players;
using Harbinet.Server.Home;
using Harbinet.Server.Tables;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.Home;

/// <summary>The features open one after the other as a player comes further.</summary>
public sealed class OneByOneTests
{
    const int MostPopupsAtOnce = 2;

    [Fact]
    public void EachEntryOfTheHomeBringsFewPopupsAndFeaturesComeInTheirOrder()
    {
        // A Saturday on which the fire has just been lit.
        using var rig = new GameRig(new()
        {
            Size = (540, 960), MeetsNotices = true, MeetsEvents = true, MeetsOffers = true, MeetsChampionship = true,
            Now = new DateTime(2027, 3, 13, 12, 30, 0, DateTimeKind.Utc),
            Player = static player =>
            {
                HomeRig.SetFirstSteps(player, done: 1, "ShowHome", "PlayMatch", "FinalPrize");
                player.Data.Set(PlayerKeys.Missions, "");
            },
        });
        ClosePopups("the first visit");
        Assert.False(MissionsManager.IsOpen);

        rig.OnServer(static player => player.Data.Set(FirstSteps.Key, "[]"));
        Enter("the end of the first steps");
        Assert.True(MissionsManager.IsOpen);
        Assert.Null(ServiceLocator.ShortEventDataGetter.RunningFire);

        foreach (var points in (long[])[6, 10, 15, 20, 25, 30, 36, 42, 50])
        {
            rig.OnServer(player => player.Data.Set(UnlockPoints.Key, points));
            Enter($"{points} points");
            Assert.Equal(points >= 20, ServiceLocator.ShortEventDataGetter.RunningFire is not null);
        }

        Assert.Empty(rig.Errors);

        void Enter(string occasion)
        {
            rig.Open("StoreV3Panel");
            rig.Run(2);
            rig.Back();
            rig.Run(3);
            ClosePopups(occasion);
        }

        void ClosePopups(string occasion)
        {
            List<string> seen = [];
            for (rig.Run(3); rig.Scene != HomeRig.Hub; rig.Run(3))
            {
                seen.Add(rig.Scene);
                rig.Back();
            }

            Assert.True(seen.Count <= MostPopupsAtOnce, $"After {occasion}: {string.Join(", ", seen)}");
        }
    }
}
