using System.IO.Compression;
using System.Text.Json.Nodes;
using Harbinet.Server.Packs;

namespace Harbinet.Tests;

public sealed class CoreTests : IDisposable
{
    readonly LocalServer server = new(extraFeatures: () => [new Bank()]);

    public void Dispose() => server.Dispose();

    [Fact]
    public void AnArrivalGetsManifestInventoryAndUserDataBeforeAllElse()
    {
        var robot = server.NewRobot();
        Assert.Equal(
            [PushCode.ConfigManifest, PushCode.WholeInventory, PushCode.WholeUserData],
            robot.History!.Take(3).Select(message => RecordJson.Read<Notification>(message.Payload).code));
        Assert.Equal(0, robot.Balances["partial.ScratchTicketLow"]);
        Assert.Equal("false", robot.Data["isDev"]);
        Assert.Empty(server.Errors);
    }

    [Fact]
    public void BalancesPrecedeTheAnswerWhichCarriesTheirDelta()
    {
        var robot = server.NewRobot();
        var before = robot.Coins;
        robot.History!.Clear();
        var answer = robot.Try("Give", new Gift(9007199254740993)).Reply!;
        Assert.Equal(before + 9007199254740993, robot.Coins);
        Assert.Equal(PushCode.InventoryChanges, RecordJson.Read<Notification>(robot.History[0].Payload).code);
        Assert.Same(answer, robot.History[^1]);
        Assert.Contains("""{"_map":[{"key":"coins","value":9007199254740993}]}""", answer.Payload);
    }

    [Fact]
    public void ARepeatedCallIsCarriedOutOnceEvenAcrossARestart()
    {
        var robot = server.NewRobot();
        var before = robot.Coins;
        robot.LocalLine().Copies = message => message.Kind == EnvelopeKind.Answer ? 0 : 2;
        var call = robot.Start("Give", new Gift(5));
        server.RunFor(TimeSpan.FromSeconds(1));
        robot.LocalLine().Copies = null;
        server.Restart();
        server.RunUntil(() => call.Succeeded);
        Assert.Equal(before + 5, robot.Coins);
    }

    [Fact]
    public void AnAnswerIsKeptForItsAccountAlone()
    {
        var (robot, other) = (server.NewRobot(), server.NewRobot());
        var before = other.Coins;
        other.Try("Give", new Gift(5), id: robot.Try("Give", new Gift(5)).Request.Id);
        Assert.Equal(before + 5, other.Coins);
    }

    [Fact]
    public void CostsOfOneKindAddUpAndTakeAsManyAsTheySay()
    {
        var id = server.NewRobot().Id;
        server.Run(core =>
        {
            var (wallet, item) = (core.Player(id).Wallet, "items." + core.Goods.Items.Keys.First());
            wallet.Items.Add(item, 5);
            var most = wallet.Balance("coins") / 2 + 1;
            Assert.False(wallet.CanPay([Amounts.Cost("currency.coins", most), Amounts.Cost("currency.coins", most)]));
            Assert.False(wallet.CanPay([Amounts.Cost(item, 3), Amounts.Cost(item, 3)]));
            wallet.Pay([Amounts.Cost(item, 3)], because: "test");
            Assert.Equal(2, wallet.Items.Of(item).Count);
        });
    }

    [Theory]
    [InlineData("refuse", "no", null)]
    [InlineData("break", null, 500)]
    [InlineData("overdraw", "insufficientFunds", null)]
    [InlineData("overflow", "balanceOverflow", null)]
    public void AFailedTurnChangesNothingWhileItsNeighbourIsKept(string then, string? refusal, int? status)
    {
        var (robot, neighbour) = (server.NewRobot(), server.NewRobot());
        var before = robot.Coins;
        neighbour.Start("Give", new Gift(7));
        var call = robot.Try("Give", new Gift(5, then));
        server.RunFor(TimeSpan.FromSeconds(2));

        Assert.Equal((refusal, status), (call.Refusal, call.Failure?.status));
        Assert.Equal((before, before + 7), (robot.Coins, neighbour.Coins));
        Assert.Equal((before, 0, 1), server.Run(core =>
            (core.Player(robot.Id).Wallet.Balance("coins"), core.Player(robot.Id).Record<Gifts>().count, core.Feature<Bank>().Reminders)));
    }

    [Theory]
    [InlineData("Nothing", "{}", 404)]
    [InlineData("Give", "{\"amount\":", 400)]
    [InlineData("Give", "[1]", 400)]
    [InlineData("Give", "{\"amount\":{}}", 400)]
    [InlineData("Give", "{\"amount\":\"many\"}", 400)]
    [InlineData("Secret", "{}", 403)]
    public void AMalformedCallIsRefusedWithoutAnErrorOfTheServer(string name, string payload, int status)
    {
        Assert.Equal(status, server.NewRobot().Try(name, payload).Failure?.status);
        Assert.Empty(server.Errors);
    }

    [Fact]
    public void WhatHappensOnceIsUsedUpOnlyByACallThatGoesThrough()
    {
        var (robot, other) = (server.NewRobot(), server.NewRobot());
        var before = robot.Coins;
        robot.Try("Welcome", new Gift(10, "refuse"));
        robot.Call("Welcome", new Gift(10));
        server.Restart();
        robot.Call("Welcome", new Gift(10));
        other.Call("Welcome", new Gift(10));
        Assert.Equal((before + 10, before + 10), (robot.Coins, other.Coins));
    }

    [Fact]
    public void ACapCutsWhatIsGiven()
    {
        server.Catalogue.Edit("goods", goods => goods["currencies"]!["coins"]!["maxValue"] = 1_000_000);
        server.Restart();
        var robot = server.NewRobot();
        robot.Call("Give", new Gift(2_000_000));
        Assert.Equal(1_000_000, robot.Coins);
        Assert.Equal(1_000_000,
            server.Run(core =>
                core.Database.First<long>($"select sum(change) from ledger where account = {robot.Id} and currency = 'coins'")));
    }

    [Fact]
    public void OverdueStoredDeadlinesRunAtTheStartInOrderEachAsOfItsTime()
    {
        var start = server.Now;
        server.Run(core =>
        {
            core.Deadlines.Store("ring", "late", start.AddHours(1));
            core.Deadlines.Store("ring", "early", start.AddHours(2));
            core.Deadlines.Store("ring", "dropped", start.AddHours(2));
            core.Deadlines.Store("ring", "late", start.AddHours(3));
            core.Deadlines.Drop("ring", "dropped");
        });
        server.Stop();
        server.Clock.Advance(TimeSpan.FromDays(1));
        server.Start();
        server.Pump();
        Assert.Equal([("early", start.AddHours(2)), ("late", start.AddHours(3))], server.Run(core => core.Feature<Bank>().Rung));
    }

    [Fact]
    public void ADeadlineThatIsPutOffOrBroughtForwardRunsOnceAndAtItsLastTime()
    {
        var start = server.Now;
        void Store(double hours) => server.Run(core => core.Deadlines.Store("ring", "a", start.AddHours(hours)));
        foreach (var hours in (double[])[5, 1, 3, 2])
            Store(hours);
        server.Advance(TimeSpan.FromHours(2.5));
        Store(7);
        server.Run(core => core.Deadlines.Drop("ring", "a"));
        // A turn that fails leaves nothing that would take the next one's place.
        Assert.Throws<InvalidOperationException>(() => server.Run<int>(core =>
        {
            core.Deadlines.Store("ring", "a", start.AddHours(6));
            throw new InvalidOperationException();
        }));
        Store(8);
        server.Advance(TimeSpan.FromHours(7));
        Assert.Equal([("a", start.AddHours(2)), ("a", start.AddHours(8))], server.Run(core => core.Feature<Bank>().Rung));
    }

    [Fact]
    public void ACallGetsItsTurnAmongManyDeadlinesThatTakeLong()
    {
        var (robot, seen) = (server.NewRobot(), new List<long>());
        var before = robot.Coins;
        server.Run(core =>
        {
            for (var i = 0; i < 20; i++)
                core.Deadlines.After(TimeSpan.Zero, () =>
                {
                    seen.Add(core.Player(robot.Id).Wallet.Balance("coins"));
                    server.Clock.Advance(TimeSpan.FromMilliseconds(10));
                });
        });
        robot.Start("Give", new Gift(5));
        server.Pump();
        Assert.Equal(20, seen.Count);
        Assert.Equal(before + 5, seen[1]);
    }

    [Fact]
    public void WhenTheDiskIsFullTheCallerIsToldAndNothingIsHalfDone()
    {
        var robot = server.NewRobot();
        var before = robot.Coins;
        var database = server.Run(core => core.Database);
        database.Query<long>($"pragma max_page_count = 1");
        var call = robot.Try("Give", new Gift(5, "fill"));
        Assert.Equal((CallFailure.DiskFull, true), (call.Failure!.status, call.Failure.message.Contains("is full")));

        database.Query<long>($"pragma max_page_count = 100000");
        robot.Call("Give", new Gift(1));
        Assert.Equal(before + 1, robot.Coins);
    }

    [Fact]
    public void TheServerStaysUpWhenTheDiskIsFullAndAFileIsJustComingIn()
    {
        var robot = server.NewRobot();
        server.Run(core => core.Feature<FileStore>().Begin(core.Player(robot.Id), 1));
        server.Protect();
        Assert.False(robot.Try("Give", new Gift(5)).Succeeded);
        server.RunFor(TimeSpan.FromSeconds(15));

        server.Protect(false);
        server.RunFor(TimeSpan.FromSeconds(15));
        Assert.Equal(0, server.Run(core => core.Database.First<long>($"select count(*) from files")));
        server.Errors.Clear();
    }

    [Theory]
    [InlineData("maxValeu", "5", "goods.json at \"currencies.coins.maxValeu\"")]
    [InlineData("maxValue", "plenty", "goods.json at \"currencies.coins.maxValue\"")]
    public void AWrongCatalogueNamesFileAndEntry(string key, string value, string expected)
    {
        server.Catalogue.Edit("goods", goods => goods["currencies"]!["coins"]![key] = value);
        Assert.Contains(expected, Assert.Throws<ServerStartException>(server.Restart).Message);
    }

    [Theory]
    [InlineData("albums", "albums 0 type", "\"Divison\"", "albums.json at \"albums[0].type\"")]
    [InlineData("duels", "targetScores", "{}", "duels.json at \"targetScores\"")]
    [InlineData("configuration/mini-games", "blackOrRedPointPrizeMap.default map", "[\"redOrBlack0\"]", "configuration/mini-games.json at ")]
    [InlineData("configuration/mini-games", "blackOrRedPointPrizeMap.default map 0 prize", "\"nothing\"", "\"prizes.nothing\"")]
    public void ASlipIsToldWithItsPlace(string file, string path, string slip, string expected)
    {
        server.Catalogue.Edit(file, content =>
        {
            var keys = path.Split(' ');
            keys[..^1].Aggregate(content, static (node, key) => node is JsonArray list ? list[int.Parse(key)]! : node[key]!)[keys[^1]] =
                JsonNode.Parse(slip);
        });
        Assert.Contains(expected, Assert.Throws<ServerStartException>(server.Restart).Message);
    }

    [Theory]
    [InlineData("", null)]
    [InlineData("31.1.2027", null)]
    [InlineData("1/31/2027 18:00", "2027-01-31T18:00:00.0000000Z")]
    public void MaintenanceHasAnEndThatEveryGameCanReadOrStopsTheStart(string end, string? told)
    {
        server.Catalogue.Edit(
            "version", file => file["maintenance"] = new JsonObject { ["isActive"] = true, ["hasTimer"] = true, ["endDate"] = end });
        if (told is null)
            Assert.Contains("endDate", Assert.Throws<ServerStartException>(server.Restart).Message);
        else
        {
            server.Restart();
            var modules = server.NewRobot()
                .Call("PlayerData_GetModulesData", new { moduleInfos = new[] { new { moduleName = "VersionControl" } } });
            Assert.Contains(told, RecordJson.WriteSet(modules));
        }
    }

    [Fact]
    public void MaintenanceOfAServerForOthersLeavesTheHomeServerOpen()
    {
        server.Catalogue.Edit("version", static file => file["maintenance"]!["isActive"] = true);
        server.Settings.isHome = true;
        server.Restart();
        var modules = server.NewRobot()
            .Call("PlayerData_GetModulesData", new { moduleInfos = new[] { new { moduleName = "VersionControl" } } });
        Assert.DoesNotContain("\"isActive\":true", RecordJson.WriteSet(modules));
    }

    [Theory]
    [InlineData("tables", "currency.coinz")]
    [InlineData("store", "currency.coinz")]
    [InlineData("prizes", "medal.gold")]
    public void AWrongRewardStopsTheStart(string file, string id)
    {
        server.Catalogue.Edit(file, content => (First(content, "rewards") ?? First(content, "always"))!.AsArray()[0]!["id"] = id);
        var message = Assert.Throws<ServerStartException>(server.Restart).Message;
        Assert.Contains(file, message);
        Assert.Contains(id, message);

        static JsonNode? First(JsonNode? node, string key) => node switch
        {
            JsonObject map when map[key] is JsonArray { Count: > 0 } found => found,
            JsonObject map => map.Select(entry => First(entry.Value, key)).FirstOrDefault(static found => found is not null),
            JsonArray list => list.Select(item => First(item, key)).FirstOrDefault(static found => found is not null),
            _ => null,
        };
    }

    [Fact]
    public void ACatalogueFileThatNothingHasReadStopsTheStart()
    {
        server.Catalogue.Edit("forgotten", static file => file["reward"] = new JsonArray());
        Assert.Contains("forgotten.json", Assert.Throws<ServerStartException>(server.Restart).Message);
    }

    /// <summary>It would be taken for a file that can't be read, and stop the start.</summary>
    [Fact]
    public void WhatAMacPutsBesideACatalogueFileIsNoneItself()
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        foreach (var name in (string[])["tips.json", "._tips.json"])
            File.WriteAllText(Path.Combine(folder, name), "");
        Assert.Equal(["tips"], new Catalogue(folder).FilesIn(""));
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Games refuse a pack that holds anything but data.</summary>
    [Fact]
    public void WhatLiesBesideAPacksDataStaysOutOfIt()
    {
        var folder = Directory.CreateTempSubdirectory();
        foreach (var name in (string[])["season.json", "._season.json", ".DS_Store", "photograph.jpg", "Thumbs.db"])
            File.WriteAllText(Path.Combine(folder.FullName, name), "{}");
        using var zip = new ZipArchive(new MemoryStream(ContentPacks.Zip(folder).Zip));
        Assert.Equal(["season.json"], zip.Entries.Select(static entry => entry.FullName));
        folder.Delete(recursive: true);
    }

    [Fact]
    public void TwoRecordClassesOfOneNameStopTheStart()
    {
        Assert.Contains(typeof(Gifts), RecordNames.In(typeof(Bank).Assembly));
        var message =
            Assert.Throws<ServerStartException>(() => RecordNames.Check([typeof(Gifts), typeof(Gift), typeof(Elsewhere.Gifts)])).Message;
        Assert.Contains($"{typeof(Gifts)} and {typeof(Elsewhere.Gifts)}", message);
    }

    [Theory]
    [InlineData(256, true)]
    [InlineData(257, false)]
    public void ATextOfARequestHasABound(int length, bool isTaken)
    {
        var call = server.NewRobot().Try("Give", $$"""{ "amount": 1, "then": "{{new string('x', length)}}" }""");
        Assert.Equal(isTaken, call.Succeeded);
    }

    [Fact]
    public void ASecretFindsItsAccountAgainAndMakesNoneWhenOnlyLooking()
    {
        var robot = server.NewRobot();
        Assert.Equal(robot.Id, server.NewRobot(secret: robot.Secret).Id);
        Assert.Equal(404, Request(WebCall.Post(WebPath.SignIn,
            RecordJson.Write(new SignInRequest(new("Device", new('x', 40)), create: false)))).Status);
        Assert.Equal(
            400, Request(WebCall.Post(WebPath.SignIn, RecordJson.Write(new SignInRequest(new("Device", "short"), create: true)))).Status);
    }

    /// <summary>With an empty battery, each start of the machine begins at the same old date.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(24 * 365 * 20)]
    public void WhoeverHasSignedInOftenStillCanWhenTheClockIsPutBack(int hours)
    {
        var robot = server.NewRobot();
        for (var i = 0; i < 30; i++)
            server.NewRobot(secret: robot.Secret).Leave();
        server.Clock.AdjustTime(server.Clock.GetUtcNow().AddHours(-hours));
        server.Restart();
        Assert.Equal(robot.Id, server.NewRobot(secret: robot.Secret).Id);
    }

    [Fact]
    public void OnlyALivingTokenCallsAndOnlyARefreshTokenRenewsIt()
    {
        var session = server.NewRobot().Session!;
        int Status(string? token) => Request(WebCall.ToCall(Envelope.Call("1", AccountCall.Get, "{}"), token)).Status;
        WebReply Refresh(string token) => Request(WebCall.Post(WebPath.Refresh, RecordJson.Write(new RefreshRequest(token))));

        Assert.Equal([200, 401, 401, 401, 401],
            [Status(session.token), Status(null), Status("guess"), Status(session.refreshToken), Refresh(session.token).Status]);
        server.Advance(TimeSpan.FromHours(3));
        Assert.Equal(401, Status(session.token));
        Assert.Equal(200, Status(RecordJson.Read<SessionGrant>(Refresh(session.refreshToken).Text).token));
    }

    [Fact]
    public void AnIdentityBelongsToOneAccountWhichKeepsItsLast()
    {
        var (robot, other) = (server.NewRobot(), server.NewRobot());
        Assert.Equal(409, robot.Try(AccountCall.Link, new Identity("Device", other.Secret)).Failure?.status);
        Assert.Equal(CallFailure.Forbidden, robot.Try(AccountCall.Unlink, new Identity("Device", robot.Secret)).Failure?.status);
        robot.Try(AccountCall.Unlink, new Identity("Device", other.Secret));
        Assert.Equal(other.Id, server.NewRobot(secret: other.Secret).Id);

        var second = Guid.NewGuid().ToString();
        robot.Call(AccountCall.Link, new Identity("Device", second));
        robot.Call(AccountCall.Unlink, new Identity("Device", robot.Secret));
        Assert.Equal(robot.Id, server.NewRobot(secret: second).Id);
        Assert.NotEqual(robot.Id, server.NewRobot(secret: robot.Secret).Id);
    }

    [Fact]
    public void TheFormerDeviceIsToldWhoHasTakenOver()
    {
        var first = server.NewRobot();
        var second = server.NewRobot(secret: first.Secret);
        foreach (var (robot, id) in new[] { (first, "one"), (first, "one"), (second, "two") })
            robot.Call("MultiDeviceBlocker_SetDeviceAuthenticated", new { device = new { id, platform = "Standalone" } });
        Assert.Equal(["two"], first.Pushes<LastPlatform>(PushCode.SessionTaken).Select(notice => notice.device));
        Assert.DoesNotContain(second.Pushes<LastPlatform>(PushCode.SessionTaken), notice => notice.device == "two");

        // A game that starts again by itself doesn't take the player back, unless the server has forgotten that they came there afterwards.
        Assert.True(IsRefused(server.Now.AddHours(-1)));
        Assert.False(IsRefused(server.Now.AddHours(1)));

        bool IsRefused(DateTime heldSince) => first.Call<SetDeviceAuthenticatedEventDataOutput>(
            "MultiDeviceBlocker_SetDeviceAuthenticated", new { device = new { id = "one" }, heldSince }).isElsewhere;
    }

    WebReply Request(WebCall call)
    {
        var reply = server.Connect().Request(call);
        server.Pump();
        return reply.Result;
    }

    sealed record Gift(long amount, string then = "");

    sealed class Gifts
    {
        public int count;
        public string filling = "";
    }

    static class Elsewhere
    {
        public sealed class Gifts;
    }

    sealed class Bank : Feature
    {
        public int Reminders { get; private set; }

        public List<(string, DateTime)> Rung { get; } = [];

        protected internal override void SetUp(Setup setup) => setup.Deadline("ring", key => Rung.Add((key, Server.Now)));

        [Call("Secret", DevelopersOnly = true)]
        static void Secret() { }

        [Call("Welcome")]
        void Welcome(Caller player, Gift gift)
        {
            if (player.Once("welcome"))
                Give(player, gift);
        }

        [Call("Give")]
        void Give(Caller player, Gift gift)
        {
            player.Wallet.Add("coins", gift.amount, because: "gift");
            player.Record<Gifts>().count++;
            Server.Deadlines.After(TimeSpan.FromSeconds(1), () => Reminders++);
            switch (gift.then)
            {
                case "refuse": throw new Refusal("no");
                case "break": throw new InvalidOperationException();
                case "overdraw": player.Wallet.Take("coins", long.MaxValue, because: "gift"); break;
                case "overflow": player.Wallet.Add("coins", long.MaxValue, because: "gift"); break;
                case "fill": player.Record<Gifts>().filling = new('x', 100_000); break;
            }
        }
    }
}
