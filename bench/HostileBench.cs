using System.Diagnostics;
using Harbinet.Foundation;
using Harbinet.Protocol;
using Harbinet.Protocol.Social;
using Harbinet.Robots;
using Harbinet.Sorvel.Chat;
using Harbinet.Sorvel.Friends;

namespace Harbinet.Bench;

/// <summary>
/// What one account with an altered game can do to the others, through real sockets on loopback. It sends the dearest calls that the
/// server's own table offers, as large as they are taken, over as many sockets as it gets, and comes back whenever it is cut off.
/// Fails when the others feel it, or when memory or database go on growing. Arguments: seconds of attack (60); `chat`, for messages to a
/// friend in place of the dearest calls.
/// </summary>
[Bench("hostile")]
static class HostileBench
{
    const int Players = 24;
    const int Rounds = 6;
    const double MostSlower = 3;

    static readonly string[] Everyday = ["GetSafeDate", "PlayerData_GetModulesData", "Purchasing_GetActiveContainers", Teller.Call];

    public static void Run(string[] args)
    {
        var seconds = args.Length > 0 ? int.Parse(args[0]) : 60;
        var isChat = args.Contains("chat");
        var weapons = isChat ? [] : HostileCalls.Dearest(12);
        if (!isChat)
            Console.WriteLine("The dearest calls, alone in the server:");
        foreach (var (call, cost) in weapons)
            Console.WriteLine($"  {cost.TotalMilliseconds,6:F1} ms  {call.Name} ({call.Payload.Length / 1024.0:F1} kB)");

        using var server = new ServerProcess().Start();
        using var crowd = new Crowd();
        var line = server.Connect();
        var (quiet, attacked) = (new List<double>(), new List<double>());
        var delays = quiet;
        for (var i = 0; i < Players; i++)
            KeepPlaying(crowd, crowd.Add(line), i, () => delays);
        crowd.RunFor(TimeSpan.FromSeconds(5));
        quiet.Clear();

        // In turns, so that whatever else the machine does weighs on both alike.
        using var enemy = new Enemy(line, isChat ? [MessageTo(crowd.Robots[0])] : [.. weapons.Select(weapon => weapon.Call)]);
        if (isChat)
        {
            enemy.Request(FriendOps.Add, new AddFriendsRequest([crowd.Robots[0].Id], onlyAccept: false));
            crowd.Robots[0].Start(FriendOps.Add, new AddFriendsRequest([enemy.Id], onlyAccept: false));
            crowd.RunFor(TimeSpan.FromSeconds(1));
        }

        for (var round = 0; round < Rounds; round++)
        {
            delays = quiet;
            crowd.RunFor(TimeSpan.FromSeconds(seconds / 2.0 / Rounds));
            (delays, enemy.IsActive) = (attacked, true);
            crowd.RunFor(TimeSpan.FromSeconds((double)seconds / Rounds));
            enemy.IsActive = false;
        }

        var (usual, slower) = (Percentile(quiet, 0.99), Percentile(attacked, 0.99));
        Console.WriteLine($"{quiet.Count} calls of others without an attack: median {Percentile(quiet, 0.5):F1} ms, 99 % within {usual:F1} ms");
        Console.WriteLine($"{attacked.Count} during {enemy.Sent} hostile messages: median {Percentile(attacked, 0.5):F1} ms, 99 % within {slower:F1} ms");

        crowd.Dispose();
        enemy.IsActive = true;
        Thread.Sleep(TimeSpan.FromSeconds(5));
        var (memory, rows) = Size(server);
        Thread.Sleep(TimeSpan.FromSeconds(seconds));
        var (memoryLater, rowsLater) = Size(server);
        Console.WriteLine($"memory {memory >> 20} MB, {seconds} s later {memoryLater >> 20} MB; database {rows >> 10} kB, later {rowsLater >> 10} kB");

        Target($"99 % of the others' calls take at most {MostSlower} times as long", slower <= MostSlower * usual);
        Target("memory has stopped growing", memoryLater < memory * 1.1);
        Target("the database has stopped growing", rowsLater < rows * 1.1);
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

    static Envelope MessageTo(Robot friend) => Envelope.Call("", ChatSendMessageRequest.Call, RecordJson.Write(new ChatSendMessageRequest
    {
        channelId = friend.Id, channelType = ChannelKind.DirectMessage, messageType = "textual",
        messageContent = RecordJson.Write(new { message = new string('W', 200) }),
    }));

    static double Percentile(List<double> values, double share) => values.Order().ElementAt((int)(values.Count * share));

    static (long Memory, long Rows) Size(ServerProcess server)
    {
        server.Process!.Refresh();
        return (server.Process.WorkingSet64, new DirectoryInfo(server.Folder).EnumerateFiles("*.db*").Sum(static file => file.Length));
    }

    static void Target(string target, bool isMet)
    {
        Console.WriteLine($"{(isMet ? "met   " : "MISSED")} {target}");
        if (!isMet)
            Environment.ExitCode = 1;
    }

    /// <summary>One account on a thread of its own.</summary>
    sealed class Enemy : IDisposable
    {
        const int Sockets = 8;

        /// <summary>A flood of connections is for a firewall, not for the game's server.</summary>
        static readonly TimeSpan TimeToReconnect = TimeSpan.FromMilliseconds(50);

        readonly IServerLine line;
        readonly Envelope[] weapons;
        readonly SessionGrant session;
        readonly Thread thread;
        volatile bool isOver;

        public Enemy(IServerLine line, Envelope[] weapons)
        {
            (this.line, this.weapons) = (line, weapons);
            session = RecordJson.Read<SessionGrant>(line.Request(WebCall.Post(WebPath.SignIn,
                RecordJson.Write(new SignInRequest(new(Identity.Device, $"{Guid.NewGuid()}"), create: true)))).Result.Text);
            thread = new(Run) { IsBackground = true };
            thread.Start();
        }

        public volatile bool IsActive;

        public long Sent { get; private set; }

        public string Id => session.userId;

        public void Request(string call, object request) =>
            line.Request(WebCall.ToCall(Envelope.Call(call, call, RecordJson.Write(request)), session.token)).Wait();

        public void Dispose()
        {
            isOver = true;
            thread.Join();
        }

        void Run()
        {
            var (sockets, opened) = (new ISocketLine?[Sockets], new long[Sockets]);
            while (!isOver)
            {
                Thread.Sleep(IsActive ? 1 : 50);
                for (var i = 0; i < Sockets; i++)
                {
                    if (!IsActive || sockets[i]?.State > SocketState.Open)
                    {
                        sockets[i]?.Dispose();
                        sockets[i] = null;
                    }

                    if (!IsActive || (sockets[i] is null && Stopwatch.GetElapsedTime(opened[i]) < TimeToReconnect))
                        continue;
                    if (sockets[i] is null)
                        (sockets[i], opened[i]) = (line.Open(session.token), Stopwatch.GetTimestamp());
                    var socket = sockets[i]!;
                    while (socket.TryReceive(out _)) { }
                    if (socket.State != SocketState.Open)
                        continue;
                    var weapon = weapons[Sent++ % weapons.Length];
                    socket.Send(Envelope.Call($"{Sent}", weapon.Name, weapon.Payload));
                }

                if (IsActive && Sent % 50 < Sockets)
                    line.Request(WebCall.ToCall(weapons[Sent % weapons.Length] with { Id = $"http-{Sent}" }, session.token));
            }

            Array.ForEach(sockets, socket => socket?.Dispose());
        }
    }
}
