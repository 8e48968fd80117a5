using System.Diagnostics;
using Harbinet.Protocol.Matches;
using Harbinet.Robots;
using Harbinet.Server.Matches;

namespace Harbinet.Bench;

/// <summary>
/// The real server in its own process, on loopback: how long a move takes to reach the other three, and what a connected
/// player costs. Arguments: connected robots (10,000), matches (1,000), seconds (20).
/// </summary>
[Bench("matches", IsCrowded = true)]
static class LiveMatchesBench
{
    const string Table = "ZIVAZO_1";

    public static void Run(string[] args)
    {
        var (connected, matches, seconds) = (Number(args, 0, 10_000), Number(args, 1, 1_000), Number(args, 2, 20));
        using var server = new ServerProcess().Start();
        using var crowd = new Crowd();
        var line = server.Connect();
        var table = crowd.Add(line).ReadTable(Table);
        var empty = MemoryOf(server);
        while (crowd.Robots.Count < connected)
        {
            var wave = Enumerable.Range(0, Math.Min(200, connected - crowd.Robots.Count)).Select(_ => crowd.Add(line)).ToArray();
            crowd.RunUntil(() => wave.All(robot => robot.IsConnected));
        }

        var (delays, sentAt) = (new List<double>(), new Dictionary<(string, int), (MatchRobot By, long At)>());
        var players = crowd.Robots.Take(4 * matches)
            .Select(robot => new MatchRobot(robot, table, () => DateTime.UtcNow) { ThinkTime = null }).ToArray();
        foreach (var four in players.Chunk(4))
        {
            Array.ForEach(four, player => player.AddTicket(least: 4));
            crowd.RunUntil(() => four.All(player => player.Course is not null));
        }

        foreach (var player in players)
        {
            player.MoveSent += id => sentAt[(player.MatchId!, id)] = (player, Stopwatch.GetTimestamp());
            player.MoveApplied += id =>
            {
                if (sentAt[(player.MatchId!, id)] is var (by, at) && by != player)
                    delays.Add(Stopwatch.GetElapsedTime(at).TotalMilliseconds);
            };
        }

        var tables = players.Chunk(4).ToArray();
        Play(crowd, tables, seconds: 5);
        delays.Clear();
        var (moves, busy) = (sentAt.Count, server.Process!.TotalProcessorTime);
        Play(crowd, tables, seconds);
        delays.Sort();
        Console.WriteLine($"{connected} connected, {matches} matches, {(sentAt.Count - moves) / seconds} moves a second");
        var (median, most) = (delays[delays.Count / 2], delays[delays.Count * 99 / 100]);
        Console.WriteLine($"a move reaches the others in {median:F1} ms (median), {most:F1} ms (99 %), {delays[^1]:F0} ms at worst");
        Console.WriteLine($"the server holds {(MemoryOf(server) - empty) / connected / 1000} kB for each connected player");
        Console.WriteLine($"and uses {(server.Process.TotalProcessorTime - busy).TotalSeconds / seconds:P0} of a core");
    }

    /// <summary>Each table moves once a second, the tables evenly spread over it.</summary>
    static void Play(Crowd crowd, MatchRobot[][] tables, int seconds)
    {
        var (watch, made) = (Stopwatch.StartNew(), 0);
        crowd.RunUntil(() =>
        {
            for (; made < watch.Elapsed.TotalSeconds * tables.Length; made++)
            {
                var four = tables[made % tables.Length];
                if (four.All(player => player.MovesApplied == four[0].MovesApplied)
                    && Array.Find(four, player => player.IsOnTurn) is { } onTurn)
                    onTurn.Play(onTurn.NextMove);
            }

            return watch.Elapsed.TotalSeconds >= seconds;
        }, TimeSpan.FromSeconds(seconds + 60));
    }

    static long MemoryOf(ServerProcess server)
    {
        server.Process!.Refresh();
        return server.Process.WorkingSet64;
    }

    static int Number(string[] args, int index, int usual) => args.Length > index ? int.Parse(args[index]) : usual;
}

/// <summary>How long the loop is held at most while 10,000 tickets come at once, wait, and are matched.</summary>
[Bench("tickets", IsCrowded = true)]
static class TicketsBench
{
    const int Tickets = 10_000;

    public static void Run(string[] args)
    {
        using var server = new LocalServer();
        var lines = Enumerable.Range(0, Tickets).Select(_ => server.Connect()).ToArray();
        var robots = Array.ConvertAll(lines, line => new Robot(line) { History = null });
        server.Pumped += () => Array.ForEach(robots, robot => robot.Step());
        server.RunUntil(() => robots.All(robot => robot.IsConnected));
        // Nobody looks for a seat that they can't pay for.
        server.Run(core => Array.ForEach(robots, robot => core.Player(robot.Id).Wallet.Add("coins", 1000, "bench")));
        var leagues =
            string.Join(' ', Enumerable.Range(0, 6).Select(k => $"properties.league:>={-k}^{7 - k} properties.league:<={k}^{7 - k}"));

        // Each kind twice: the first time warms the code up.
        foreach (var (name, size) in new[] { ("all suit each other", Tickets), ("pairs that wait for more", 2), ("none suit", 1) })
            for (var round = 0; round < 2; round++)
            {
                foreach (var (i, robot) in robots.Index())
                    robot.Start(MatchOps.AddTicket, new TicketRequest
                    {
                        query = $"-properties.blockedUsersId:/.*{robot.Id}.*/ +properties.version:1 {leagues} +properties.circle:{name[0]}{round}{i / size}",
                        minCount = 2,
                        maxCount = 4,
                        stringProperties = new() { [MatchProperty.Table] = "ZIVAZO_1", ["circle"] = $"{name[0]}{round}{i / size}" },
                    });
                var before = server.Run(core => core.Feature<LiveMatches>().Count);
                server.LongestPump = TimeSpan.Zero;
                server.RunFor(TimeSpan.FromSeconds(6), TimeSpan.FromSeconds(1));
                var opened = server.Run(core => core.Feature<LiveMatches>().Count) - before;
                if (round > 0)
                    Console.WriteLine(
                        $"{Tickets} tickets, {name}: {opened} matches; loop held {server.LongestPump.TotalMilliseconds:F1} ms at most");
            }
    }
}
