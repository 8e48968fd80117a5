using System.Diagnostics;
using Harbinet.Analytics;
using Harbinet.ClubWarTower.V2;
using Harbinet.Foundation;
using Harbinet.Players;
using Harbinet.Protocol;
using Harbinet.Protocol.Matches;
using Harbinet.Protocol.Social;
using Harbinet.Robots;
using Harbinet.Sorvel.Chat;
using Harbinet.Sorvel.Clubs;
using Harbinet.Sorvel.Friends;
using Zivazo;

namespace Harbinet.Bench;

/// <summary>
/// What strangers can do to the others, through real sockets on loopback, on a server where it hurts most. One account with an altered game
/// sends the dearest calls that the server's own table offers, as large as they are taken; the owner of a full club does again and again
/// what all its members hear of; and many accounts, or lines without any, do the same at once. Fails when a call takes too long, when the
/// others feel the attacks, or when memory or database go on growing. Arguments: seconds of each attack (20), then words of their names, to
/// see only those; "calls" alone lists what the calls cost.
/// </summary>
[Bench("hostile", IsCrowded = true)]
static class HostileBench
{
    const int Players = 24;
    const int Rounds = 5;

    /// <summary>In milliseconds.</summary>
    const double LongestTurn = 10, MostLonger = 25;

    /// <summary>By how much an attack may raise the memory.</summary>
    const long MostMemory = 100 << 20;

    /// <summary>The attacks bring rows of their own, of which so much is kept.</summary>
    const long MostGrowth = 2 << 20;

    const string Ranking = "UserLeagues_FetchGlobalLeaderboard";

    static readonly string[] Everyday =
        ["GetSafeDate", "PlayerData_GetModulesData", "Purchasing_GetActiveContainers", Ranking, Teller.Call];

    public static void Run(string[] args)
    {
        using var siege = new Siege();
        var weapons = siege.CallsByCost();
        Console.WriteLine("The dearest calls of a full server, while nobody else asks:");
        foreach (var (call, cost) in weapons.Take(12))
            Console.WriteLine($"  {cost.TotalMilliseconds,6:F1} ms  {call.Name} ({call.Payload.Length / 1024.0:F1} kB)");
        Target($"none holds the others up for more than {LongestTurn} ms", weapons[0].Cost.TotalMilliseconds <= LongestTurn);
        if (args is ["calls"])
            return;

        var seconds = args.Length > 0 ? int.Parse(args[0]) : 20;
        var server = siege.Server.Start();
        using var crowd = new Crowd();
        var line = server.Connect();
        using var audience = new Audience(siege.Server.Address, siege.Members.Skip(4), followed: siege.Members[3].Id);
        var delays = new List<double>();
        for (var i = 0; i < Players; i++)
            KeepPlaying(crowd, crowd.Add(line), i, () => delays);
        crowd.RunFor(TimeSpan.FromSeconds(5));

        Envelope[] dearestCalls = [.. weapons.Take(12).Select(static weapon => weapon.Call)];
        using var dearest = new Enemy(line, dearestCalls);
        using var friend = new Enemy(line, [MessageTo(crowd.Robots[0].Id, ChannelKind.DirectMessage)]);
        using PasswordAttack own = new(line), guesses = new(line, "2001:db8:7:{0:x}::1"), guessesOfMany = new(line, "2001:db8:{0:x}::1");
        using var halves = HalvesAttack.Start(line, siege.Server.Address);
        using var newcomers = new Newcomers(line);
        using var events = new Flood(2, chance => PostEvents(line, chance));
        List<(string Name, Action<bool> Activate, Func<long> Sent)> attacks =
        [
            ("the dearest calls", isActive => dearest.IsActive = isActive, () => dearest.Sent),
            ("messages to a friend", isActive => friend.IsActive = isActive, () => friend.Sent),
            ("everyday events", isActive => events.IsActive = isActive, () => events.Done),
            ("right passwords from two addresses", isActive => own.IsActive = isActive, () => own.Done),
            ("guesses from 256 networks of a line", isActive => guesses.IsActive = isActive, () => guesses.Done),
            ("guesses from 256 lines", isActive => guessesOfMany.IsActive = isActive, () => guessesOfMany.Done),
            ("halves of long messages", isActive => newcomers.IsActive = halves.IsActive = isActive, () => halves.Done),
        ];
        var members = MembersWeapons(siege)
            .Select(weapon => (weapon.Name, Enemy: new Enemy(line, weapon.Calls, siege.Members[weapon.Member].Secret))).ToArray();
        foreach (var (name, member) in members)
            attacks.Add((name, isActive => member.IsActive = isActive, () => member.Sent));
        (string Name, AttackProcess Attacker)[] processes =
            [.. Crowds(siege, dearestCalls), ("sockets with nonsense", NonsenseAttack.Start(line, siege.Server.Address))];
        foreach (var (name, process) in processes)
            attacks.Add((name, isActive => process.IsActive = isActive, () => process.Done));
        friend.Request(FriendOps.Add, new AddFriendsRequest([crowd.Robots[0].Id], onlyAccept: false));
        crowd.Robots[0].Start(FriendOps.Add, new AddFriendsRequest([friend.Id], onlyAccept: false));
        crowd.RunFor(TimeSpan.FromSeconds(1));

        foreach (var (name, activate, sent) in attacks.Where(attack => args.Length < 2 || args[1..].Any(attack.Name.Contains)))
        {
            // What is asked for the first time has to be compiled.
            delays = [];
            activate(true);
            crowd.RunFor(TimeSpan.FromSeconds(2));
            activate(false);
            // In turns, so that whatever else the machine does weighs on both alike.
            var (quiet, attacked, (memory, rows)) = (new List<double>(), new List<double>(), Size(server));
            for (var round = 0; round < Rounds; round++)
            {
                delays = quiet;
                crowd.RunFor(TimeSpan.FromSeconds(seconds / 2.0 / Rounds));
                delays = attacked;
                activate(true);
                crowd.RunFor(TimeSpan.FromSeconds((double)seconds / Rounds));
                activate(false);
                // What is under way still.
                delays = [];
                crowd.RunFor(TimeSpan.FromSeconds(0.5));
            }

            var ((memoryLater, rowsLater), usual, slower) = (Size(server), Percentile(quiet, 0.99), Percentile(attacked, 0.99));
            Console.WriteLine($"{sent()} times {name}: 99 % of {attacked.Count} calls of others within {slower:F1} ms (median {Percentile(attacked, 0.5):F1}, "
                + $"longest {attacked.Max():F0}), without within {usual:F1} ms (median {Percentile(quiet, 0.5):F1}, longest {quiet.Max():F0}); "
                + $"memory {memory >> 20} to {memoryLater >> 20} MB, database {(rowsLater - rows) >> 10} kB more");
            Target($"at most {MostLonger} ms longer", slower <= usual + MostLonger);
            Target($"at most {MostMemory >> 20} MB more", memoryLater <= memory + MostMemory);
        }

        foreach (var (name, attack) in new[] { ("a flood", own), ("guesses", guesses), ("those of many lines", guessesOfMany) })
            if (attack.Honest > 0)
                Target($"of {attack.Honest} others who sign in during {name}, {attack.Refused} were refused", attack.Refused == 0);

        if (newcomers.Came > 0)
            Target($"of {newcomers.Came} first starts among halves of messages, {newcomers.Late} took longer than a second",
                newcomers.Late == 0);

        Array.ForEach(members, static entry => entry.Enemy.Dispose());
        Array.ForEach(processes, static entry => entry.Attacker.Dispose());
        crowd.Dispose();
        GrowsNoMore(server, dearest, seconds);
    }

    static void GrowsNoMore(ServerProcess server, Enemy enemy, int seconds)
    {
        enemy.IsActive = true;
        Thread.Sleep(TimeSpan.FromSeconds(5));
        var (memory, rows) = Size(server);
        Thread.Sleep(TimeSpan.FromSeconds(seconds));
        var (memoryLater, rowsLater) = Size(server);
        Console.WriteLine(
            $"memory {memory >> 20} MB, {seconds} s later {memoryLater >> 20} MB; database {rows >> 10} kB, later {rowsLater >> 10} kB");

        Target("memory has stopped growing", memoryLater < memory * 1.1);
        Target("the database has stopped growing", rowsLater < rows + MostGrowth);
    }

    /// <summary>Many at once. The first names no call: whatever is dearest is asked for.</summary>
    static IEnumerable<(string Name, AttackProcess Attacker)> Crowds(Siege siege, Envelope[] dearest)
    {
        AttackProcess By(IEnumerable<Robot> robots, params Envelope[] calls) =>
            Horde.Start(siege.Server.Address, robots.Select(static robot => robot.Secret), calls);
        var club = siege.Founders[..20];
        var device = new { id = "hostile", platform = "any" };
        return
        [
            ("the dearest calls of sixty", By(siege.Members.Take(60), dearest)),
            ("searches of sixty for a match", By(siege.Founders.Take(60), Siege.SearchForAMatch)),
            ("swords of two clubs", By(siege.Members, Call(ClubWarData.AttackTowerCall, new ClubWarAttack(0, 1)))),
            ("lists of clubs", By(club, Call(ClubsCalls.GetClubsByIds, new { clubIds = siege.Clubs }))),
            ("players of one device", By(club, Call("MultiDeviceBlocker_SetDeviceAuthenticated", new { device }),
                Call("GetHBIDPlayers", new { deviceId = device.id }))),
            ("moves asked for again", By(siege.Endless.Select(static player => player.Robot),
                Call(MatchOps.Join, new { matchId = siege.Endless[0].MatchId }), siege.MovesAgain)),
            ("ids that nobody has",
                By(siege.Founders.Take(60), Call(PresenceOps.Follow, new FollowRequest([.. Enumerable.Repeat(Horde.NewId, 100)])))),
            ("long bodies without a login", new(BodiesAttack.Mode, siege.Server.Address)),
        ];
    }

    static void KeepPlaying(Crowd crowd, Robot robot, int number, Func<List<double>> delays)
    {
        var chance = new Random(number);
        Next();

        void Next()
        {
            var start = Stopwatch.GetTimestamp();
            robot.Start(Everyday[chance.Next(Everyday.Length)]).Then(call =>
            {
                delays().Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
                if (!call.Succeeded)
                    throw new InvalidOperationException(call.Reply!.Payload);
                crowd.After(TimeSpan.FromMilliseconds(chance.Next(100, 300)), Next);
            });
        }
    }

    /// <summary>Each reaches all members of a full club who are there, or both clubs of a war.</summary>
    static (string Name, int Member, Envelope[] Calls)[] MembersWeapons(Siege siege) =>
    [
        ("single swords of one member", 1, [Call(ClubWarData.AttackTowerCall, new ClubWarAttack(0, 1))]),
        ("messages to the club", 2, [MessageTo(siege.Club, ChannelKind.Group)]),
        ("changes of presence", 3,
            [.. Enum.GetNames<OnlineStatus>().Select(static status => Call(PresenceOps.Publish, new StatusUpdate(status)))]),
        ("changes of the club", 0,
        [
            Call(ClubsCalls.Update, Described("one")), Call(ClubsCalls.Promote, new ClubPromoteRequest(siege.Club, siege.Members[9].Id)),
            Call(ClubsCalls.Update, Described("two")), Call(ClubsCalls.Demote, new ClubDemoteRequest(siege.Club, siege.Members[9].Id)),
        ]),
    ];

    static ClubUpdateRequest Described(string description)
    {
        var data = new ClubUpdateData();
        data.SetDescription(description);
        return new() { data = data };
    }

    static Envelope Call(string name, object request) => Envelope.Call("", name, RecordJson.Write(request));

    internal static Envelope MessageTo(string channel, ChannelKind kind) => Call(ChatSendMessageRequest.Call, new ChatSendMessageRequest
    {
        channelId = channel, channelType = kind, messageType = "textual",
        messageContent = RecordJson.Write(new { message = new string('W', 200) }),
    });

    /// <summary>As many games send them on a busy evening.</summary>
    static async Task PostEvents(IServerLine line, Random chance)
    {
        await Task.Delay(50);
        await line.Request(WebCall.Post("/api/v3/zivazo/live/events", string.Join('\n', Enumerable.Range(0, 10).Select(_ =>
            RecordJson.Write(new FullEvent("{}", [], $"{Guid.NewGuid()}", "run", "now", true)))))
            .With("X-Forwarded-For", $"10.0.{chance.Next(256)}.{chance.Next(1, 255)}"));
    }

    static double Percentile(List<double> values, double share) => values.Order().ElementAt((int)(values.Count * share));

    internal static (long Memory, long Rows) Size(ServerProcess server)
    {
        server.Process!.Refresh();
        return (server.Process.WorkingSet64, new DirectoryInfo(server.Folder).EnumerateFiles("*.db*").Sum(static file => file.Length));
    }

    internal static void Target(string target, bool isMet)
    {
        Console.WriteLine($"{(isMet ? "met   " : "MISSED")} {target}");
        if (!isMet)
            Environment.ExitCode = 1;
    }
}
