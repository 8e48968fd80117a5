using Harbinet.Engine;
using Harbinet.Events;
using Harbinet.Foundation;

namespace Harbinet.Tools.Touring;

/// <summary>The daily missions with their weekly gift.</summary>
sealed class Missions : Leg
{
    public override RigOptions Start => new()
    {
        Coins = 5000,
        Player = static player =>
        {
            player.Wallet.Add("tokens", 20, "test");
            var missions = RecordJson.Read<UserMissionData>(player.Data.Text("missions"));
            missions.starMission!.score = missions.starMission.target;
            missions.normalMissions[1].score = missions.normalMissions[1].target;
            missions.normalMissions[2].score = missions.normalMissions[2].target / 2;
            missions.chest!.score = 18;
            player.Data.Set("missions", missions);
        },
    };

    public override void Walk(Tourist you, GameRig rig)
    {
        Preferences.Delete("[MissionHints]mission_hint_swap");
        Preferences.Delete("[MissionHints]mission_hint_gift");
        you.Tap("missions").Reach("DailyMissionsPanel").See("what-a-mission-is-for", after: 3).Back().See("missions");
        you.Tap("change-mission").See("another-mission").Back();
        you.Tap("collect").See("missions-collected", after: 4).See("weekly-gift-full", after: 3);
        you.Tap("open-weekly-gift").Reach("ChestV3Panel").EmptyTheChest().Tap("Continue").Reach("DailyMissionsPanel");
        you.Tap("collect").See("star-mission-collected", after: 4);
    }
}
