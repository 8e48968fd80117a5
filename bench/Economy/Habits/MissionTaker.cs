using Harbinet.Events;
using Harbinet.Foundation;
using Harbinet.Robots;
using Harbinet.Server.Home;

namespace Harbinet.Bench;

/// <summary>Collects every mission and weekly gift as soon as it is done, and changes none.</summary>
sealed class MissionTaker
{
    readonly Robot robot;

    public MissionTaker(LocalServer server, Robot robot)
    {
        this.robot = robot;
        server.Run(core => core.Player(robot.Id).Data.Set(FirstSteps.Key, "[]"));
        server.Pump();
    }

    public int Missions { get; private set; }

    public int Gifts { get; private set; }

    UserMissionData Data => RecordJson.Read<UserMissionData>(robot.Data["missions"]);

    public void Collect()
    {
        while (Array.Find(Data.normalMissions, static mission => mission.IsDone) is { } done)
            Missions += Take("Mission_Redeem", done);
        if (Data.starMission is { redeemed: false, IsDone: true } star)
            Missions += Take("Mission_RedeemStar", star);
        for (; Data.chest!.score >= Data.chest.target; Gifts++)
            robot.Call("Mission_RedeemChest");
    }

    int Take(string call, NormalMission mission)
    {
        robot.Call(call, new { missionID = mission.id });
        return 1;
    }
}
