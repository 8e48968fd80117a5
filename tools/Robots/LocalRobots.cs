using Harbinet.Server.Social;

namespace Harbinet.Robots;

public static class LocalRobots
{
    /// <summary>A player who has signed in and opened the app, and takes a step at every pump.</summary>
    /// <param name="secret">Another robot's, to be a second device of the same account.</param>
    public static Robot NewRobot(this LocalServer server, long coins = 0, string? secret = null, bool keepsHistory = true)
    {
        var robot = new Robot(server.Connect(), secret)
        {
            WaitUntil = done => server.RunUntil(done, wanted: "a robot's answer"),
            History = keepsHistory ? [] : null,
        };
        server.Pumped += () => robot.Step();
        robot.Call("openapp");
        if (coins > 0)
            server.Give(robot.Id, "coins", coins);
        return robot;
    }

    public static void Give(this LocalServer server, string accountId, string currency, long amount)
    {
        server.Run(core => core.Player(accountId).Wallet.Add(currency, amount, because: "test"));
        server.Pump();
    }

    /// <summary>What the robot was told otherwise than the ledger and the records have it.</summary>
    public static string[] Differences(this LocalServer server, Robot robot) =>
        server.Run(core => Belongings.Of(robot).DifferencesFrom(core.Player(robot.Id)));

    public static void Befriend(this LocalServer server, params string[] accountIds) =>
        server.Run(core => core.Feature<Friendships>().Befriend(accountIds));

    /// <summary>The robot's line, to make it misbehave.</summary>
    public static LocalLine LocalLine(this Robot robot) => (LocalLine)robot.Line;
}
