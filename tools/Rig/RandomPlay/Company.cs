using Harbinet.App;
using Harbinet.Robots;
using Harbinet.Server.Tables;
using Zivazo;

namespace Harbinet.Tools.RandomPlay;

/// <summary>Other people: now and then some look for a match at the player's table, and may walk out of it.</summary>
sealed class Company(Session session)
{
    const string WaitingRoom = "WaitingRoomPanel";

    readonly List<(MatchRobot Player, double Until)> guests = [];
    bool wasWaiting;

    public void Step()
    {
        var isWaiting = session.Rig.Scene == WaitingRoom;
        if (isWaiting && !wasWaiting && session.Mishaps.IsOver && session.Happens(0.5)
            && ScenesOmnibus.GetSceneContext(WaitingRoom) is WaitingRoomSceneContext { GameTable: { } table })
            for (var count = session.Chance.Next(1, 4); count > 0; count--)
                Invite(table.ShortCode);
        wasWaiting = isWaiting;

        for (var i = guests.Count - 1; i >= 0; i--)
        {
            var (player, until) = guests[i];
            player.Robot.Step();
            player.Step();
            if (session.Diary.Now < until)
                continue;
            player.Robot.Leave();
            guests.RemoveAt(i);
        }
    }

    void Invite(string table)
    {
        var server = session.Rig.Server;
        Robot robot = null!;
        robot = new(server.Connect())
        {
            History = null,
            WaitUntil = done => server.RunUntil(() =>
            {
                robot.Step();
                return done();
            }),
        };
        robot.Call("openapp");
        var config = server.Run(core => core.Feature<TableCatalogue>().Find(table)!);
        var player = new MatchRobot(robot, config, () => server.Now) { ThinkTime = TimeSpan.FromSeconds(session.Between(0, 2)) };
        player.Find();
        guests.Add((player, session.Diary.Now + session.Between(5, 900)));
        session.Diary.Note($"somebody else looks for a match at {table}");
    }
}
