using System.Runtime.CompilerServices;
using System.Text;
using Harbinet.AccountDeletion;
using Harbinet.Analytics;
using Harbinet.Protocol.Social;
using Harbinet.Server.Analytics;
using Harbinet.Server.Clubs;
using Harbinet.Server.Home;
using Harbinet.Server.Restaurant;
using Harbinet.Sorvel.Chat;
using Harbinet.Sorvel.Clubs;
using Harbinet.Sorvel.Donations;
using Harbinet.Sorvel.Friends;
using Harbinet.Tests.Clubs;

namespace Harbinet.Tests.Accounts;

public sealed class ErasureTests : IDisposable
{
    const string Name = "Zoltanquibble", Device = "zoltans-device", Words = "goodbye, cruel table";

    readonly string folder = Directory.CreateTempSubdirectory("zivazo-erasure-").FullName;

    string Path => System.IO.Path.Combine(folder, DatabaseFile.Name);

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>Every table is looked through, so one that is yet to come has to let go of players, too.</summary>
    [Fact]
    public void NothingIsLeftOfAPlayerWhoWasErasedAndTheOthersPlayOn()
    {
        string gone;
        using (var server = new LocalServer(SoonErased, database: DatabaseFile.Open(Path)))
        {
            var (zoltan, ben, cal) = (NewPlayer(server), NewPlayer(server), NewPlayer(server));
            gone = zoltan.Robot.Id;
            LiveAmongOthers(server, zoltan, ben, cal);
            string[] tables =
            [
                "answers", "channel_messages", "clubs", "deadlines", "donation_gifts", "events",
                "ledger", "matches", "race_members", "records", "referrals", "reports",
            ];
            foreach (var table in tables)
                Assert.Contains(TracesOf(server, gone), trace => trace.StartsWith(table));
            var pending = zoltan.Robot.Call<AccountDeletionResponse>(AccountDeletionCall.Request, new { reason = "Other", other = Words });
            Assert.Equal(server.Now.AddHours(1), pending.DeletionDate, TimeSpan.FromSeconds(2));
            server.RunFor(TimeSpan.FromMinutes(62), TimeSpan.FromSeconds(5));
            Assert.NotEqual(gone, zoltan.Robot.Id);
            zoltan.Robot.Leave();
            // By now no game repeats a call that names the player.
            server.RunFor(TimeSpan.FromMinutes(25), TimeSpan.FromSeconds(1));

            Assert.Empty(TracesOf(server, gone));
            Assert.DoesNotContain(gone, ReadOpenFile($"{Path}-wal"));
            Assert.Equal([0, 0], new[] { ben, cal }.Select(player => server.Run(core => Owing(core, player.Robot.Id))));
            GoOn(server, ben.Robot, cal.Robot);
            server.RunFor(TimeSpan.FromDays(2), TimeSpan.FromMinutes(10));
            Assert.Empty(server.Errors);
        }

        var bytes = File.ReadAllBytes(Path).AsSpan();
        foreach (var trace in (string[])[gone, Name, Device, Words])
            Assert.Equal(-1, bytes.IndexOf(Encoding.UTF8.GetBytes(trace)));
    }

    /// <summary>The server has it open for writing, which Windows wants to be allowed.</summary>
    static string ReadOpenFile(string path)
    {
        using var file = new StreamReader(File.Open(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete));
        return file.ReadToEnd();
    }

    static void SoonErased(LocalServer server) =>
        server.Catalogue.Edit("configuration/account", static file => file["accountDeletion.default"]!["deletionDelay"] = "1h");

    static MatchRobot NewPlayer(LocalServer server)
    {
        var player = server.NewMatchRobot("DUEL_ZIVAZO_2", coins: 5000);
        server.Run(core =>
        {
            var account = core.Player(player.Robot.Id);
            account.Data.Set("tableUnlockPoints", 60);
            account.Wallet.Add("tokens", 50, because: "test");
            account.Wallet.Add("ingredient.eggs", 5, because: "test");
            core.Feature<FeatureSwitches>().Set(account, ClubRegister.Switch, true);
            core.Feature<FeatureSwitches>().Set(account, Tower.Switch, true);
            core.Feature<FeatureSwitches>().Set(account, "horseRace", true);
        });
        server.Pump();
        return player;
    }

    /// <summary>Leaves a trace wherever one player can leave any with others.</summary>
    static void LiveAmongOthers(LocalServer server, MatchRobot player, MatchRobot friend, MatchRobot former)
    {
        var (zoltan, ben, cal) = (player.Robot, friend.Robot, former.Robot);
        zoltan.Call("UserName_ChangeUserName", new { name = Name });
        zoltan.Call("MultiDeviceBlocker_SetDeviceAuthenticated", new { device = new { id = Device, platform = "Linux", model = "PC" } });
        server.Befriend(zoltan.Id, ben.Id);
        server.Befriend(zoltan.Id, cal.Id);
        foreach (var (from, to) in ((Robot, Robot)[])[(zoltan, ben), (ben, zoltan), (cal, zoltan)])
            from.Call(ChatSendMessageRequest.Call, new
            {
                channelId = to.Id, channelType = (int)ChannelKind.DirectMessage, messageType = "textual",
                messageContent = RecordJson.Write(new { message = Words }),
            });
        zoltan.Call(FriendOps.Delete, new { userIds = new[] { cal.Id } });
        ben.Call("Referral_Accept", new { referrerId = zoltan.Id });
        zoltan.Call("Ban_ReportUser", new { reportedId = cal.Id, reason = "lose_on_purpose" });
        cal.Call("Ban_ReportUser", new { reportedId = zoltan.Id, reason = "lose_on_purpose" });

        // A club that the player founded, left to others, and came back to.
        var club = zoltan.Found("The Owls");
        ben.Join(club);
        cal.Join(club);
        zoltan.Call("Club_IngredientRequest", new { ingredientId = "eggs" });
        zoltan.Call(ClubsCalls.ChangeOwner, new { newOwnerId = ben.Id });
        ben.Call(ClubsCalls.Promote, new { userId = zoltan.Id });
        ben.Call(ClubsCalls.Kick, new { userId = zoltan.Id });
        zoltan.Join(club);
        var wanted = ben.Call<DonationsOperationResponse>("Club_IngredientRequest", new { ingredientId = "eggs" }).donationData!.id;
        zoltan.Call("Club_DonateIngredient", new { donationId = wanted });
        zoltan.EnterRace();
        zoltan.FeedHorse(1, "currency.ingredient.eggs");

        // A duel as partners, played to its end.
        friend.AcceptsChallenges = true;
        player.Challenge(ben.Id, 2);
        server.RunUntil(() => friend.Course is not null && player.Course is not null);
        server.RunUntil(() => player.EndReport is { IsDone: true } && friend.EndReport is { IsDone: true }, TimeSpan.FromMinutes(40));
        server.Pump();

        Post("/legal/consents",
            $"id={Device}&game=zivazo&lang=English&legal.terms_conditions=%23version-1&legal.privacy_policy=%23version-1");
        Post("/api/v3/zivazo/live/events", Line("own", zoltan.Id, new { name = Name }));
        Post("/api/v3/zivazo/live/events", Line("about", ben.Id, new { user_id = zoltan.Id }));

        void Post(string address, string text)
        {
            var reply = server.Connect().Request(WebCall.Post(address, text));
            server.RunUntil(() => reply.IsCompleted);
            Assert.Equal(200, reply.Result.Status);
        }
    }

    static string Line(string id, string account, object data) => RecordJson.Write(
        new FullEvent(RecordJson.Write(data), [RecordJson.Write(new { sorvel_id = account })], id, "run", "2027-03-10T09:00:00Z", true));

    /// <summary>What the ledger says of a player's coins, less what the player has.</summary>
    static long Owing(GameServer core, string account) =>
        core.Database.First<long>($"select coalesce(sum(change), 0) from ledger where account = {account} and currency = 'coins'")
        - core.Player(account).Wallet.Balance("coins");

    static void GoOn(LocalServer server, Robot ben, Robot cal)
    {
        foreach (var robot in (Robot[])[ben, cal])
        {
            foreach (var call in (string[])
                ["openapp", "PlayerData_Read", "Referral_Query", FriendOps.GetAll, ClubsCalls.GetClubById, NotificationCalls.List])
                robot.Call(call, new { });
            robot.Call("PlayerData_GetModulesData", new { modules = new[] { "duels", "clubs" } });
        }

        var channel = $"3.{ben.Data["club.id"]}";
        Assert.NotEmpty(ben.Call<ChannelMessageList>(ChannelOps.List, new { channelId = channel, limit = 50 }).messages);
        Assert.Single(server.Run(core => core.Feature<ClubRegister>().MembersOf(ben.Data["club.id"])),
            static member => member.Role == ClubRegister.Owner);
    }

    static List<string> TracesOf(LocalServer server, string account) => server.Run(core =>
    {
        List<string> traces =
            [.. core.Feature<EventCollector>().Lines().Where(line => Names(line, account)).Select(static line => $"events: {line}")];
        foreach (var table in core.Database.Query<string>(
            $"select name from sqlite_master where type = 'table' and name not like 'sqlite_%'"))
            foreach (var column in core.Database.Query<string>($"select name from pragma_table_info({table})"))
                traces.AddRange(core.Database
                    .Query<string>(
                        FormattableStringFactory.Create($"select \"{column}\" from \"{table}\" where typeof(\"{column}\") = 'text'"))
                    .Where(value => Names(value, account)).Select(value => $"{table}.{column}: {value}"));
        return traces;
    });

    static bool Names(string text, string account) => text.Contains(account) || text.Contains(Name) || text.Contains(Device);
}
