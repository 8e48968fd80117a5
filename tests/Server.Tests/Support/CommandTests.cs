/*
 * Covers the operator's commands and the rights that `admin` grants. The first test starts the
 * real program as a separate process and runs each command as another process; the rest use a
 * server inside the test and call `Command` on it. Each test makes its own server and robots, so
 * nothing is shared between them. Developer rights are tested from both sides: a call is refused
 * without them, takes effect with them, and is refused again when they are withdrawn.
 */
using Harbinet.Players;
using Harbinet.Support;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Tests.Support;

public sealed class CommandTests
{
    [Fact]
    public void CommandsReachTheServerWhetherItRunsOrNot()
    {
        using var server = new ServerProcess().Start();
        using var crowd = new Crowd();
        var robot = crowd.Add(server.Connect());
        // The robot must be connected before the first command, since the calls below go over its
        // line.
        crowd.RunUntil(() => robot.IsConnected);

        Assert.EndsWith("[no chat for ever]", Run("ban", robot.Id, "chat", "forever").Output);
        // The ban came from another process, yet the running server reports it, so the command
        // reached that server and not just its data.
        Assert.Single(robot.Call<BanSystemData>("Ban_GetData").Bans);
        // A wrong use ends with code 1, leaves standard output empty and explains itself on
        // standard error.
        Assert.Equal((1, "", "It goes like this: ./serve ban PLAYER chat|play|helpdesk 12h|7d|forever"), Run("ban", robot.Id));
        // Neither a missing key nor a player's own session token opens the command address, and
        // the answer is 404 rather than a refusal.
        foreach (var key in (string?[])[null, robot.Session!.token])
        {
            var call = WebCall.Post(WebPath.Command, """{"words":["players","a"]}""");
            Assert.Equal(404, robot.Line.Request(key is null ? call : call.With("Authorization", "Bearer " + key)).Result.Status);
        }

        // From here no server runs, so the commands have to work on the data folder by themselves.
        server.Kill();
        Assert.StartsWith(robot.Id, Run("players", robot.Id).Output);
        Assert.Equal(
            (1, "", "There is no player \"nobody\": `players TEXT` finds them by a piece of the name."), Run("admin", "nobody", "on"));
        Assert.Equal(0, Run("admin", robot.Id, "on").Code);
        Assert.Contains(robot.Id, File.ReadAllText(Path.Combine(server.Folder, "settings.json")));

        (int Code, string Output, string Error) Run(params string[] words)
        {
            using var process = HomeServer.StartProgram(server.Program, ["--data", server.Folder, .. words]);
            // Both streams are read before the wait, because a program blocked on a full pipe
            // would not exit.
            var (output, error) = (process.StandardOutput.ReadToEnd().Trim(), process.StandardError.ReadToEnd().Trim());
            process.WaitForExit();
            return (process.ExitCode, output, error);
        }
    }

    [Fact]
    public void ATerminalObeysNoPlayersName()
    {
        using var server = new LocalServer();
        var (robot, twin) = (server.NewRobot(), server.NewRobot());
        // The name holds an escape character and a line break, followed by text that looks like
        // another entry of the list.
        foreach (var id in (string[])[robot.Id, twin.Id])
            server.Run(core => core.Player(id).Name = "\e[2JBob\nbob-2  admin");
        // Two players give two lines; a line break let through from the names would give more.
        Assert.Equal(2, server.Command("players", "Bob").Split('\n').Length);
        Assert.DoesNotContain('\e', server.Command("players", "Bob"));
        // Two players bear this name, so the command refuses to choose and `Command` throws.
        Assert.Contains("Several players",
            Assert.Throws<InvalidOperationException>(() => server.Command("warn", "\e[2JBob\nbob-2  admin", "game_suspect")).Message);
    }

    [Fact]
    public void AGuestAnswersToTheNamesThatTheTerminalAndTheGamesShow()
    {
        using var server = new LocalServer();
        var robot = server.NewRobot();
        // The stored name holds the marker, while the list shows `Guest`; searches accept the
        // shown form in either case, and the French form too.
        server.Run(core => core.Player(robot.Id).Name = $"{PlayerNames.GuestMarker} 1234567");
        Assert.Equal($"{robot.Id}  Guest 1234567", server.Command("players", "Guest 123"));
        Assert.StartsWith(robot.Id, server.Command("ban", "guest 1234567", "chat", "7d"));
        Assert.StartsWith(robot.Id, server.Command("players", "INVITÉ 1234567"));
    }

    [Fact]
    public void OnlyADeveloperHasTheDevelopersTools()
    {
        using var server = new LocalServer();
        var robot = server.NewRobot();
        var coins = robot.Coins;
        var request = new AdminOpsEventDataInput { Operation = "SetCoins", Value = 500 };
        Assert.Equal(CallFailure.Forbidden, robot.Try("AdminOps", request).Failure?.status);
        Assert.Null(Module());

        Assert.Contains(server.Settings.adminPassword, server.Command("admin", robot.Id, "on"));
        Assert.True(robot.Try("AdminOps", request).Succeeded);
        // Despite its name, the operation adds: 500 is added to what the robot had.
        Assert.Equal(coins + 500, robot.Coins);
        // The largest permitted deduction exceeds the balance, which stops at 0 instead of going
        // negative.
        request.Value = -AdminOpsEventDataInput.MostCoins;
        robot.Call("AdminOps", request);
        Assert.Equal(0, robot.Coins);
        // One more than the limit is refused. The request keeps this value, so the `Forbidden`
        // further down also shows that the right is checked before the amount.
        request.Value--;
        Assert.Equal("amountTooLarge", robot.Try("AdminOps", request).Refusal);
        Assert.Contains("SetCoins", Module()!.tools);

        server.Command("admin", robot.Id, "off");
        Assert.Equal(CallFailure.Forbidden, robot.Try("AdminOps", request).Failure?.status);

        // Gives null when the answer lacks the module, which is how a player without the right
        // sees it.
        DeveloperData? Module() => robot.Call<Dictionary<string, DeveloperData>>(
            "PlayerData_GetModulesData", new { moduleInfos = new[] { new { moduleName = DeveloperData.Module } } })
            .GetValueOrDefault(DeveloperData.Module);
    }

    /// <summary>Each call with a request that would do something, and what a developer sees of it at the next start.</summary>
    [Fact]
    public void ADevelopersCallsChangeOnlyTheDeveloper()
    {
        using var server = new LocalServer();
        var (developer, player) = (server.NewRobot(), server.NewRobot());
        server.Command("admin", developer.Id, "on");
        Dictionary<string, object> calls = new()
        {
            ["Debug_SetLeagueByDeveloper"] = new LeagueRequest { league = 2 },
            ["Debug_SetUserAudiences"] = new AudienceRequest { audiences = "testers,, early" },
            ["Debug_SetExperimentGroup"] = new ExperimentRequest { experimentName = "ratingPrompt", groupName = "active" },
            ["Debug_SetSegmentation"] =
                new SegmentationRequest { feature = "plinko", segmentationProperties = new() { ["averageBetSegment"] = 5 } },
        };
        var before = Seen(player);

        // The names come from the server, so a newly added developer call is tested for refusal at
        // once. One without an entry in `calls` is sent with no request and is not tried as the
        // developer.
        foreach (var name in server.Run(core => core.Calls.ForDevelopers.ToArray()))
        {
            Assert.Equal(CallFailure.Forbidden, player.Try(name, calls.GetValueOrDefault(name)).Failure?.status);
            if (calls.TryGetValue(name, out var request))
                Assert.True(developer.Try(name, request).Succeeded, name);
        }

        Assert.Equal(before, Seen(player));
        Assert.Equal("2 testers,early ratingPrompt=active 5", Seen(developer));
        Assert.Equal("unknownExperiment",
            developer.Try("Debug_SetExperimentGroup", new ExperimentRequest { experimentName = "x", groupName = "y" }).Refusal);

        // Puts league, audiences, experiments and segment into one text, so one comparison shows a
        // change in any of them.
        string Seen(Robot robot)
        {
            var opening = robot.Call<Opening>("openapp");
            var segments = server.Run(core => Server.Support.Targeting.SegmentsOf(core.Player(robot.Id), "plinko")?["averageBetSegment"]);
            return $"{robot.Data["league"]} {string.Join(',', opening.audiences)} {string.Join(',', opening.abTests.Select(test => $"{test.definition}={test.variant}"))} {segments}";
        }
    }

    [Theory]
    [InlineData(true, 2)]
    [InlineData(false, 0)]
    public void OnlyADevelopersMatchIsBelievedAtOnceAndCanBePlayedAgain(bool isDeveloper, int prizes)
    {
        using var server = new LocalServer();
        var robot = server.NewRobot();
        server.Run(core => core.Player(robot.Id).Wallet.Add("coins", 10_000, "test"));
        if (isDeveloper)
            server.Command("admin", robot.Id, "on");
        var won = 0;
        // Both rounds use the same `matchId`, so a developer's two prizes show that a repeated
        // match pays again.
        for (var match = 0; match < 2; match++)
        {
            robot.Call("Match_Start", new StartMatchEventDataInput { matchConfigKey = "ZIVAZO_1", matchId = "test", tableMultiplier = 1 });
            // Taken after the start, so that whatever the start costs does not hide the prize.
            var before = robot.Coins;
            robot.Call("Match_End", new EndMatchEventDataInput<CloudOpsMatchResult>
            {
                matchConfigKey = "ZIVAZO_1", matchId = "test", matchResult = new() { result = MatchResult.Won },
            });
            // Counts rounds in which the coins rose, not how many coins were won.
            won += robot.Coins > before ? 1 : 0;
        }

        Assert.Equal(prizes, won);
    }

    /// <summary>
    /// Holds just the parts of the `openapp` answer that `Seen` reads.
    /// </summary>
    sealed record Opening(string[] audiences, Variant[] abTests);

    sealed record Variant(string definition, string variant);
}
