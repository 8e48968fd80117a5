using System.Diagnostics;
using Harbinet.Foundation;
using Harbinet.Protocol.Matches;
using Harbinet.Protocol.Social;
using Harbinet.Robots;
using Harbinet.Server;
using Harbinet.Sorvel.Chat;
using Harbinet.Sorvel.Friends;

namespace Harbinet.Bench;

/// <summary>
/// Whether a player's friends, chats and invitations cost the same in a crowd: the same calls with few accounts, and then with many and a
/// sea of messages. Arguments: accounts (100,000), messages (1,000,000).
/// </summary>
[Bench("social")]
static class SocialBench
{
    const int FewAccounts = 100, Friends = 50, Rounds = 300;

    public static void Run(string[] args)
    {
        var accounts = args.Length > 0 ? int.Parse(args[0]) : 100_000;
        var messages = args.Length > 1 ? int.Parse(args[1]) : 1_000_000;
        var folder = Directory.CreateTempSubdirectory("zivazo-social-").FullName;
        try
        {
            using var server = new LocalServer(database: DatabaseFile.Open(Path.Combine(folder, DatabaseFile.Name)));
            var host = server.NewMatchRobot("DUEL_ZIVAZO_1", coins: 5000, keepsHistory: false);
            var me = host.Robot;
            server.Run(core => core.Player(me.Id).Data.Set("tableUnlockPoints", 30));
            var friends = Enumerable.Range(0, Friends).Select(_ => server.NewRobot(keepsHistory: false)).ToArray();
            foreach (var friend in friends)
            {
                friend.Call(FriendOps.Add, new { userIds = new[] { me.Id } });
                me.Call(FriendOps.Add, new { userIds = new[] { friend.Id } });
            }

            Fill(server, FewAccounts, 0);
            Measure(server, host, friends[0]);
            var few = Measure(server, host, friends[0]);
            Console.WriteLine($"filling up to {accounts} accounts and {messages} messages");
            Fill(server, accounts, messages);
            Measure(server, host, friends[0]);
            var many = Measure(server, host, friends[0]);
            foreach (var (what, before) in few)
                Console.WriteLine($"{what,-24} {before,7:F3} ms with {FewAccounts} accounts, {many[what],7:F3} ms with {accounts}: x {many[what] / before:F2}");
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>The median of each call, in milliseconds.</summary>
    static Dictionary<string, double> Measure(LocalServer server, MatchRobot host, Robot friend)
    {
        var me = host.Robot;
        var channel = me.Call<Channel>(ChannelOps.Join, new { target = friend.Id, type = (int)ChannelKind.DirectMessage }).id;
        return new()
        {
            ["sending"] = Time(() =>
            {
                server.Clock.Advance(TimeSpan.FromSeconds(3));
                if (!me.Call<ChatSendMessageResponse>(ChatSendMessageRequest.Call, new
                {
                    channelId = friend.Id, channelType = (int)ChannelKind.DirectMessage, messageType = "textual",
                    messageContent = RecordJson.Write(new { message = "Good evening!" }),
                }).success)
                    throw new InvalidOperationException("The message was refused.");
            }),
            ["listing 60 messages"] = Time(() => me.Call(ChannelOps.List, new { channelId = channel, limit = 60 })),
            ["loading 50 friends"] = Time(() => me.Call(FriendOps.GetAll)),
            ["inviting to a duel"] = Time(() =>
            {
                server.Clock.Advance(TimeSpan.FromSeconds(21));
                if (!host.Challenge(friend.Id).Succeeded)
                    throw new InvalidOperationException("The invitation was refused.");
                friend.Call(ChallengeCalls.Decline, host.Party);
            }),
        };
    }

    static double Time(Action call)
    {
        var times = new List<double>();
        for (var i = 0; i < Rounds; i++)
        {
            var start = Stopwatch.GetTimestamp();
            call();
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }

        return times.Median();
    }

    /// <summary>Accounts in pairs of friends, and the messages spread over their channels.</summary>
    static void Fill(LocalServer server, int accounts, int messages) => server.Run(core =>
    {
        for (var i = (int)core.Database.First<long>($"select count(*) from accounts"); i < accounts; i++)
        {
            core.Database.Execute($"insert into accounts values({$"a{i}"}, {$"Player {i}"}, {i}, {core.Now})");
            if (i % 2 == 0 || core.Database.First<long>($"select 1 from accounts where id = {$"a{i - 1}"}") != 1)
                continue;
            core.Database.Execute($"insert into friends values({$"a{i}"}, 1, {$"a{i - 1}"}, {core.Now})");
            core.Database.Execute($"insert into friends values({$"a{i - 1}"}, 1, {$"a{i}"}, {core.Now})");
        }

        var json = RecordJson.Write(new { messageType = "textual", content = RecordJson.Write(new { message = "Good evening!" }) });
        for (var i = 0; i < messages; i++)
        {
            var pair = accounts / 2 + i % (accounts / 4) * 2 % (accounts / 2);
            core.Database.Execute($"insert into channel_messages(channel, at, sender, json) values({$"2.a{pair}.a{pair + 1}"}, {(long)i}, {$"a{pair}"}, {json})");
        }
    });
}
