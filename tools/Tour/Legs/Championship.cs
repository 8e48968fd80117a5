using Harbinet.Players;
using Zivazo;

namespace Harbinet.Tools.Touring;

/// <summary>The weekly championship: its explanation, the group, the ranking, and the end of the week.</summary>
sealed class Championship : Leg
{
    public override RigOptions Start => new()
    {
        MeetsChampionship = true,
        Player = static player =>
        {
            player.Data.Set(PlayerKeys.TableUnlockPoints, 12);
            player.Data.Set(PlayerKeys.League, 3);
            player.Wallet.Grant([new RewardAmount { id = "league.coinPoint", amount = 152_000 }], because: "test");
        },
    };

    public override void Walk(Tourist you, GameRig rig)
    {
        you.See("championship-explained", after: 2);
        you.Tap("continue").See("championship-explained-2", after: 1).Tap("continue").See("championship-button", after: 1);
        you.Tap("next-hint").See("championship-play", after: 1).Tap("next-hint").Wait(1);
        you.Tap("championship_menu").Reach("ChampionshipPanel").See("championship", after: 2);
        you.Tap("ranking").Reach("ChampionshipGlobalLeaderboardPopup").See("championship-ranking", after: 1).Back().Back();
        rig.OnServer(static player => player.Server.Feature<Harbinet.Server.Groups.Scores>().Add(
            "victoriesWeek", player.Server.Feature<Harbinet.Server.Calendar>().At("week").Number, player.Id, 0, 12));
        you.Tap("leaderboards_menu").Reach("LeaderboardsPanel").See("leaderboards", after: 2);
        you.Tap("victoriesWeek").Reach("LeaderboardsScenePanel").See("victories", after: 1).Back();
        you.Tap("victoriesMonth").Reach("LeaderboardsScenePanel").See("no-victories", after: 1).Back().Back();

        rig.Skip(TimeSpan.FromDays(5));
        rig.Relaunch();
        you.Reach("ChampionshipConcludedPopup").See("championship-result", after: 2).Tap("list").See("championship-recap", after: 1);
        you.Tap("continue").See("championship-grade", after: 3).Tap("continue").Reach("HomePanel");

        rig.Skip(TimeSpan.FromDays(14));
        rig.Relaunch();
        you.Reach("ChampionshipConcludedPopup").See("championship-unplayed", after: 2)
            .Tap("continue").See("relegation", after: 3).Tap("continue").Reach("HomePanel");
    }
}
