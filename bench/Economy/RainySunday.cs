using Harbinet.Robots;
using Harbinet.Server;

namespace Harbinet.Bench;

/// <summary>
/// Ten hours without a pause: somebody who never has to think wins three matches in five and raises every stake as far as it goes.
/// No limit that is meant for altered games may be met on such a day.
/// </summary>
static class RainySunday
{
    /// <summary>From the chooser to the result, as the real table takes it with a person who clicks at once.</summary>
    const double SecondsForPoint = 0.55;

    /// <summary>The matches of one day, and whether all brought what they promised.</summary>
    /// <param name="table">The dearest that is open in the morning, from 0 on.</param>
    public static (int Matches, bool IsUnlimited) Play(int table, int seed)
    {
        using var server = new LocalServer(seed: seed, prepare: static it =>
            it.Settings.stakesWonOnTrustPerDay = new ServerSettings().stakesWonOnTrustPerDay);
        var robot = server.NewRobot(coins: 20_000_000, keepsHistory: false);
        var player = new TablePlayer(server, robot, new(seed), stakesWanted: 1)
        {
            Skill = 0.6, IsGambler = true, MatchTime = static table => TimeSpan.FromSeconds(table.targetScore * SecondsForPoint),
        };
        server.Run(core =>
        {
            core.Player(robot.Id).Data.Set("tableUnlockPoints", player.Ladder[table].MinUnlockPoints);
            core.Player(robot.Id).Wallet.Add("tokens", 1000, "bench");
        });
        server.Pump();
        for (var opened = 0; opened < table; opened++)
            player.OpenNext(day: 1);
        var matches = 0;
        for (var evening = server.Now.AddHours(10); server.Now < evening; matches++)
        {
            player.Play();
            player.OpenNext(day: 1);
        }

        return (matches, !player.HasMetALimit);
    }
}
