using Harbinet.Zivazo.Core.Rules;
using static Harbinet.Tests.Tables.Matches;

namespace Harbinet.Tests.Tables;

public sealed class StakesTests : IDisposable
{
    static readonly TimeSpan MatchTime = TimeSpan.FromMinutes(2);

    readonly LocalServer server = new();

    public void Dispose()
    {
        Assert.Empty(server.Errors);
        server.Dispose();
    }

    [Theory]
    [InlineData(MatchResult.Won, 1, 1230, 13)]
    [InlineData(MatchResult.Won, 3, 1690, 13)]
    [InlineData(MatchResult.Draw, 2, 1000, 11)]
    [InlineData(MatchResult.Lost, 2, 500, 11)]
    public void AMatchCostsAndPaysByItsStake(MatchResult outcome, float multiplier, long coins, int points)
    {
        var robot = server.NewPlayer(1000, unlockPoints: 10);

        var prize = server.Play(robot, "ZIVAZO_2", outcome, multiplier);

        Assert.Equal(coins, robot.Coins);
        Assert.Equal(coins - 1000 + (long)(250 * multiplier), prize[outcome].Coins);
        Assert.Equal($"{points}", robot.Data["tableUnlockPoints"]);
    }

    [Theory]
    [InlineData("ZIVAZO_1", 99, 1)]
    [InlineData("ZIVAZO_1", 1000, 2)]
    [InlineData("ZIVAZO_2", 499, 2)]
    [InlineData("ZIVAZO_2", 1000, 0.5)]
    [InlineData("ZIVAZO_2", 1000, -1)]
    [InlineData("ZIVAZO_3", 1000, 1)]
    [InlineData("VIDEO_ZIVAZO", 1000, 1)]
    [InlineData("NOWHERE", 1000, 1)]
    public void AStartThatIsNotOnOfferIsNotConfirmedAndCostsNothing(string table, long coins, float multiplier)
    {
        var robot = server.NewPlayer(coins, unlockPoints: 10);

        Assert.False(robot.StartMatch(table, "m", multiplier).confirm);

        Assert.Equal(coins, robot.Coins);
        Assert.Equal("matchNotStarted", robot.Try("Match_End", new { matchId = "m", matchResult = Result(MatchResult.Won) }).Refusal);
    }

    [Fact]
    public void AVictoryIsPaidThoughTheClockWasPutBackMeanwhile()
    {
        var robot = server.NewPlayer(1000);
        robot.StartMatch("ZIVAZO_1", "m");
        server.Clock.AdjustTime(server.Clock.GetUtcNow().AddHours(-1));
        server.Restart();
        server.RunFor(MatchTime);

        Assert.Equal(200, robot.EndMatch("m", Result(MatchResult.Won))[MatchResult.Won].Coins);
    }

    [Fact]
    public void AVictoryIsPaidThoughItsTableWasTakenOutMeanwhile()
    {
        var robot = server.NewPlayer(500, unlockPoints: 10);
        server.Give(robot.Id, "monthlyCoins", 5);
        var promised = robot.StartMatch("MONTHLY_ZIVAZO", "m").outcomeRewards![MatchResult.Won].Coins;
        server.Catalogue.Edit(
            "tables", static file => file["tables"]!.AsArray().RemoveAll(static table => (string?)table!["shortCode"] == "MONTHLY_ZIVAZO"));
        server.Restart();
        server.RunFor(MatchTime);

        Assert.Equal(promised, robot.EndMatch("m", Result(MatchResult.Won))[MatchResult.Won].Coins);
    }

    [Fact]
    public void AVictoryIsPaidThoughSomethingThatItPromisedHasLeftTheCatalogue()
    {
        var robot = server.NewPlayer(1000);
        var promised = robot.StartMatch("ZIVAZO_1", "m").outcomeRewards![MatchResult.Won].Coins;
        server.Run(core => core.Player(robot.Id).Record<Server.Tables.MatchEntries>().Find("m")!.promised.win!.First(
            static reward => reward.id != Goods.Coins).id = "currency.ingredient.renamed");
        server.RunFor(MatchTime);

        Assert.Equal(promised, robot.EndMatch("m", Result(MatchResult.Won))[MatchResult.Won].Coins);
    }

    [Theory]
    [InlineData(101, 320, 200)]
    [InlineData(701, 320, 200)]
    [InlineData(101, 120, 0)]
    public void AMatchIsJudgedByThePointsToWhichItBeganThoughItsTableGoesToOthersByThen(int points, int claimed, int prize)
    {
        var robot = server.NewPlayer(1000);
        robot.StartMatch("ZIVAZO_1", "m");
        server.Catalogue.Edit("tables", file => file["tables"]!.AsArray()
            .Single(static table => (string?)table!["shortCode"] == "ZIVAZO_1")!["targetScore"] = points);
        server.Restart();
        server.RunFor(MatchTime);

        Assert.Equal(prize, robot.EndMatch("m", Result(MatchResult.Won, claimed))[MatchResult.Won].Coins);
    }

    [Fact]
    public void NeitherAHigherMultiplierNorASecondEndNorARestartPaysMore()
    {
        var robot = server.NewPlayer(1000, unlockPoints: 10);
        robot.StartMatch("ZIVAZO_2", "m");
        server.Restart();
        var again = robot.StartMatch("ZIVAZO_2", "m", multiplier: 3);
        Assert.Equal((true, 480, 750), (again.confirm, again.outcomeRewards![MatchResult.Won].Coins, robot.Coins));
        server.RunFor(MatchTime);

        var first = robot.EndMatch("m", Result(MatchResult.Won), multiplier: 3);
        server.Restart();
        robot.StartMatch("ZIVAZO_2", "m");
        var second = robot.EndMatch("m", Result(MatchResult.Won), multiplier: 3);

        Assert.Equal((480, 480, 1230), (first[MatchResult.Won].Coins, second[MatchResult.Won].Coins, robot.Coins));
        Assert.Equal("13", robot.Data["tableUnlockPoints"]);
    }

    public static TheoryData<int, Action<CloudOpsMatchResult>> ImpossibleVictories => new()
    {
        { 5, _ => { } },
        { 120, claim => claim.totalPoints = 300 },
        { 120, claim => claim.totalPoints = 573 },
        { 120, claim => claim.oppositeTeamTotalPoints = 540 },
        { 120, claim => claim.playManches = 5 },
        // Four deals, and another one under way.
        { 120, claim => claim.dixDeDers = 6 },
        { 120, claim => claim.wonTricks = 41 },
        { 120, claim => (claim.atoutHearts, claim.atoutClubs) = (3, 3) },
        { 120, claim => claim.wonTricks = -1 },
        { 5, claim => claim.playManches = 3 },
    };

    [Theory]
    [MemberData(nameof(ImpossibleVictories), DisableDiscoveryEnumeration = true)]
    public void AVictoryThatCannotBeTruePaysNothingAndCannotBeMended(int seconds, Action<CloudOpsMatchResult> falsify)
    {
        var robot = server.NewPlayer(100);
        robot.StartMatch("ZIVAZO_1", "m");
        server.RunFor(TimeSpan.FromSeconds(seconds));
        var claim = Result(MatchResult.Won);
        falsify(claim);

        robot.EndMatch("m", claim);
        server.RunFor(MatchTime);
        robot.EndMatch("m", Result(MatchResult.Won));

        Assert.Equal((0, "0"), (robot.Coins, robot.Data["tableUnlockPoints"]));
    }

    /// <summary>The start may come last, over a line that had stalled while the game was closed.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AMatchThatWasHandedInAsUnplayedCostsNothing(bool beginsLast)
    {
        var robot = server.NewPlayer(1000);
        if (!beginsLast)
            robot.StartMatch("ZIVAZO_1", "m");
        robot.Call("Match_End", new EndMatchEventDataInput<CloudOpsMatchResult> { matchId = "m", hasNotBegun = true });
        robot.StartMatch("ZIVAZO_1", "m");
        server.RunFor(MatchTime);
        robot.EndMatch("m", Result(MatchResult.Won));
        Assert.Equal(1000, robot.Coins);
    }

    [Fact]
    public void ANewStartClosesTheFormerMatchOfTheDevice()
    {
        var robot = server.NewPlayer(200);
        robot.StartMatch("ZIVAZO_1", "left");

        server.Play(robot, "ZIVAZO_1", MatchResult.Lost);
        robot.EndMatch("left", Result(MatchResult.Won));

        Assert.Equal(0, robot.Coins);
    }

    /// <summary>The laptop's line was away when the match there ended, so the player went on at the desktop.</summary>
    [Fact]
    public void AMatchOnAnotherDeviceIsStillPaid()
    {
        var robot = server.NewPlayer(300);
        robot.GoTo("laptop");
        robot.StartMatch("ZIVAZO_1", "won");
        robot.GoTo("desktop");
        robot.StartMatch("ZIVAZO_1", "left");
        server.Play(robot, "ZIVAZO_1", MatchResult.Lost);
        robot.EndMatch("left", Result(MatchResult.Won));
        Assert.Equal(0, robot.Coins);
        Assert.NotEmpty(robot.EndMatch("won", Result(MatchResult.Won)).win!);
        Assert.Equal(200, robot.Coins);
    }

    /// <summary>Whoever plays one match after the other comes home, where it is told, only much later.</summary>
    [Fact]
    public void AMissedMatchsEndIsToldHoweverManyHaveFollowed()
    {
        var robot = server.NewPlayer(1000);
        robot.StartMatch("ZIVAZO_1", "missed");
        server.RunFor(MatchTime, step: TimeSpan.FromSeconds(5));
        var prize = robot.EndMatch("missed", Result(MatchResult.Won));
        server.Run(core => core.Player(robot.Id).Data.Set("missedMatchId", "missed"));
        for (var i = 0; i < 6; i++)
            server.Play(robot, "ZIVAZO_1");
        Assert.Equal((prize.win![0].amount, ""), (robot.EndMatch("missed", new()).win![0].amount, robot.Data["missedMatchId"]));

        // One that was forgotten all the same is asked for once.
        server.Run(core => core.Player(robot.Id).Data.Set("missedMatchId", "forgotten"));
        Assert.Null(robot.Call<EndMatchEventDataOutput>("Match_End", new { matchId = "forgotten" }).outcomeRewards);
        Assert.Equal("", robot.Data["missedMatchId"]);
    }

    [Fact]
    public void ATableGivesPointsOnlyUntilTheNextOneOpens()
    {
        var robot = server.NewPlayer(1000, unlockPoints: 1);

        var promised = robot.StartMatch("COINCHE_1", "left").outcomeRewards!.tablePoints!;
        Assert.Equal((1, 3, 2, 1), (promised.collected, promised.needed, promised.forVictory, promised.otherwise));
        server.Play(robot, "COINCHE_1");
        server.Play(robot, "COINCHE_1");

        Assert.Equal("3", robot.Data["tableUnlockPoints"]);
        Assert.True(robot.StartMatch("ZIVAZO_2", "m").confirm);
    }

    [Fact]
    public void TheLessonPaysOnce()
    {
        var robot = server.NewPlayer(0);
        robot.GoTo("laptop");
        robot.StartMatch("TUT", "on the laptop");
        robot.GoTo("desktop");

        server.Play(robot, "TUT");
        server.Play(robot, "TUT");
        robot.EndMatch("on the laptop", Result(MatchResult.Won));

        Assert.Equal((200, "true"), (robot.Coins, robot.Data["matchTutorialDone"]));
    }

    [Fact]
    public void ABoosterDoublesOneVictoryAndIsKeptAtATableThatDoesNotAllowIt()
    {
        var robot = server.NewPlayer(1000);
        server.Run(core => core.Player(robot.Id).Wallet.Add("DoubleMatchCoins", 1, "test"));

        server.Play(robot, "ZIVAZO_1", MatchResult.Draw);
        string[] tables = ["AF1", "ZIVAZO_1", "ZIVAZO_1"];

        Assert.Equal([200, 400, 200], tables.Select(table => server.Play(robot, table)[MatchResult.Won].Coins));
    }

    [Fact]
    public void OnlyAWatchedVideoDoublesAVictoryAndAskingTwiceAddsNothing()
    {
        const string call = "Match_DoubleCoins";
        var robot = server.NewPlayer(1000);
        for (var i = 0; i < 3; i++)
            server.Play(robot, "ZIVAZO_1");
        Assert.NotNull(robot.Try(call, new { }).Refusal);

        robot.WatchVideo(server, "DoubleMatchCoins");
        robot.Call(call, new { });
        robot.Call(call, new { });
        server.Play(robot, "ZIVAZO_1", MatchResult.Draw);

        Assert.Equal([400, 200], Enumerable.Range(0, 2).Select(_ => server.Play(robot, "ZIVAZO_1")[MatchResult.Won].Coins));
    }

    /// <summary>The game shows a doubling while the two numbers are the same, and offers another video when they aren't.</summary>
    [Fact]
    public void AVideosDoublingIsShownUntilItIsUsedWhateverIsPlayedBefore()
    {
        using var strangers = new LocalServer(static it => it.Settings.stakesWonOnTrustPerDay = 10);
        var robot = strangers.NewPlayer(100_000, unlockPoints: 3, tokens: 10);
        for (var i = 0; i < 3; i++)
            strangers.Play(robot, "ZIVAZO_2", multiplier: 3);
        robot.WatchVideo(strangers, "DoubleMatchCoins");
        robot.Call("Match_DoubleCoins");
        for (var i = 0; i < 3; i++)
        {
            strangers.Play(robot, "SUPER_ZIVAZO_1", MatchResult.Draw);
            Assert.True(IsShown());
        }

        // The day's limit is reached.
        strangers.Settings.stakesWonOnTrustPerDay = 1;
        Assert.Equal(100, strangers.Play(robot, "ZIVAZO_1")[MatchResult.Won].Coins);
        Assert.True(IsShown());
        strangers.Settings.stakesWonOnTrustPerDay = 10;
        Assert.Equal(400, strangers.Play(robot, "ZIVAZO_1")[MatchResult.Won].Coins);
        Assert.False(IsShown());
        Assert.Equal(200, strangers.Play(robot, "ZIVAZO_1")[MatchResult.Won].Coins);

        bool IsShown() => robot.Data["lastPlayedMatchesDoubled"] == robot.Data["stat.total.matchesPlayed"];
    }

    [Fact]
    public void TheDailyTableAllowsThreeMatchesPaysItsPrizeWithTheLastAndOpensAgainTomorrow()
    {
        const string table = "TIMED_BOT_ZIVAZO";
        var robot = server.NewPlayer(0);

        Assert.Equal([50, 50, 250], Enumerable.Range(0, 3).Select(_ => server.Play(robot, table)[MatchResult.Won].Coins));
        Assert.False(robot.StartMatch(table, "fourth").confirm);
        Assert.True(Told(robot, table).HasNoMatchLeft);
        Assert.Equal("noPrizeDue", robot.Try("TimeTable_Redeem", new { shortCode = table }).Refusal);

        server.RunFor(TimeSpan.FromHours(16), step: TimeSpan.FromMinutes(10));

        Assert.False(Told(robot, table).HasNoMatchLeft);
        Assert.True(robot.StartMatch(table, "tomorrow").confirm);
    }

    /// <summary>For a few seconds the server may take a dead line for a good one, and tell the new day over that.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AGameThatWasAwayOverMidnightHearsOfTheNewDayWhenItIsBack(bool isUnnoticed)
    {
        const string table = "TIMED_BOT_ZIVAZO";
        var robot = server.NewPlayer(0);
        server.Play(robot, table);
        if (isUnnoticed)
            ((LocalLine)robot.Line).Copies = static _ => 0;
        else
            robot.Leave();
        server.RunFor(TimeSpan.FromHours(16), step: TimeSpan.FromMinutes(10));

        ((LocalLine)robot.Line).Copies = null;
        robot.Leave();
        robot.ComeBack();
        server.RunFor(TimeSpan.FromSeconds(30));

        Assert.Equal(0, Told(robot, table).scores.playScore);
    }

    [Fact]
    public void TheEveningTableKeepsItsHoursAndItsChestOpensOnce()
    {
        const string table = "TIMED_ELITE_COINCHE";
        var robot = server.NewPlayer(2000);
        Assert.False(robot.StartMatch(table, "morning").confirm);
        server.RunFor(TimeSpan.FromHours(9), step: TimeSpan.FromMinutes(10));

        for (var i = 0; i < 4; i++)
        {
            Assert.Equal("noPrizeDue", robot.Try("TimeTable_Redeem", new { shortCode = table }).Refusal);
            server.Play(robot, table, MatchResult.Lost);
        }

        robot.Call("TimeTable_Redeem", new { shortCode = table });
        Assert.Equal("noPrizeDue", robot.Try("TimeTable_Redeem", new { shortCode = table }).Refusal);
        Assert.Equal((600, true), (robot.Coins, Told(robot, table).prizes![0].isRedeemed));
    }

    /// <summary>Games count the matches, whichever of the two the prize names.</summary>
    [Fact]
    public void AChestThatNamesVictoriesOpensWhenTheGameShowsItFull()
    {
        server.Catalogue.Edit("tables", static file => file["timeTables"]![0]!["table"]!["prizes"]![0] =
            System.Text.Json.Nodes.JsonNode.Parse("""{ "victoryTarget": 2, "rewards": [{ "id": "currency.coins", "amount": 200 }] }"""));
        server.Restart();
        var robot = server.NewPlayer(0);
        server.Play(robot, "TIMED_BOT_ZIVAZO", MatchResult.Lost);
        Assert.Equal(200, server.Play(robot, "TIMED_BOT_ZIVAZO", MatchResult.Lost)[MatchResult.Lost].Coins);
    }

    /// <summary>Otherwise the server would tell of it without a pause until the next evening, and let everybody in.</summary>
    [Fact]
    public void ATableThatHasClosedIsToldOnceAndTakesNobodyThoughItsHoursLeaveTimeToCollect()
    {
        server.Catalogue.Edit(Calendar.File, static calendar => calendar["eveningFair"]!["collect"] = "3h");
        server.Restart();
        var robot = server.NewPlayer(2000);
        server.Clock.Advance(TimeSpan.FromHours(13.5));
        server.Core!.Pump();
        Assert.True(server.Core.NextDeadline > server.Now, $"The next deadline was at {server.Core.NextDeadline:O}.");
        Assert.False(robot.StartMatch("TIMED_ELITE_COINCHE", "night").confirm);
    }

    [Fact]
    public void OnlyVictoriesAtTheSuperTableClimbItsLadderAndEachStepPaysOnce()
    {
        var robot = server.NewPlayer(2000, tokens: 10);
        var firstStep = new SuperTable_RedeemEventDataInput { index = 0, mode = "Coinche" };
        server.Play(robot, "SUPER_COINCHE_1");
        server.Play(robot, "SUPER_COINCHE_1", MatchResult.Lost);
        server.Play(robot, "SUPER_ZIVAZO_1");
        server.Play(robot, "COINCHE_1");
        Assert.Equal("stepNotRedeemable", robot.Try("SuperTable_Redeem", firstStep).Refusal);
        server.Play(robot, "SUPER_COINCHE_1");
        var before = robot.Coins;

        var data = robot.Call<SuperTable_RedeemEventDataOutput>("SuperTable_Redeem", firstStep).data!;

        Assert.Equal((2, 1, true), (data.Coinche.points, data.Zivazo.points, data.Coinche.steps[0].isRedeemed));
        Assert.Equal("stepNotRedeemable", robot.Try("SuperTable_Redeem", firstStep).Refusal);
        Assert.Equal(before + 200, robot.Coins);
    }

    [Fact]
    public void ALadderThatWasBegunWhileTheClockRanAheadEndsWithThisWeek()
    {
        var robot = server.NewPlayer(2000, tokens: 10);
        server.Clock.AdjustTime(server.Clock.GetUtcNow().AddDays(365));
        server.Play(robot, "SUPER_COINCHE_1");
        server.Clock.AdjustTime(server.Clock.GetUtcNow().AddDays(-365));
        server.Restart();
        server.Play(robot, "SUPER_COINCHE_1");
        var ladder = robot.Call<SuperTable_RedeemEventDataOutput>(
            "SuperTable_Redeem", new SuperTable_RedeemEventDataInput { mode = "Coinche" }).data!.Coinche;
        Assert.Equal(2, ladder.points);
        Assert.InRange(DateTime.Parse(ladder.endDate, null, System.Globalization.DateTimeStyles.RoundtripKind) - server.Now,
            TimeSpan.Zero, TimeSpan.FromDays(7));
        Assert.Empty(server.Differences(robot));
    }

    [Fact]
    public void WhatTheLadderOrATimeTableBroughtAndNobodyCollectedIsPaidOnceWhenTheyBeginAnew()
    {
        var robot = server.NewPlayer(2000, tokens: 10);
        server.Play(robot, "SUPER_COINCHE_1");
        server.Play(robot, "SUPER_COINCHE_1");
        server.RunFor(TimeSpan.FromHours(9), step: TimeSpan.FromMinutes(10));
        for (var i = 0; i < 4; i++)
            server.Play(robot, "TIMED_ELITE_COINCHE", MatchResult.Lost);
        var (coins, modules) = (robot.Coins, new { moduleInfos = new[] { new ModuleInfo { moduleName = SuperTablesData.Module } } });

        server.Advance(TimeSpan.FromDays(7));
        for (var start = 0; start < 2; start++)
        {
            robot.Call("openapp");
            robot.Call("PlayerData_GetModulesData", modules);
        }

        // 200 for the ladder's first step, and 600 for four matches in an evening.
        Assert.Equal(coins + 200 + 600, robot.Coins);
    }

    /// <summary>The line was down at the match's end.</summary>
    [Fact]
    public void AVictoryThatIsHeardOfAfterItsWeekStillReachesItsStepOfTheLadder()
    {
        var robot = server.NewPlayer(2000, tokens: 10);
        server.Play(robot, "SUPER_ZIVAZO_1");
        Assert.True(robot.StartMatch("SUPER_ZIVAZO_1", "late").confirm);
        server.Advance(TimeSpan.FromDays(7));
        robot.EndMatch("late", Result(MatchResult.Won));
        server.Play(robot, "SUPER_ZIVAZO_1");
        Assert.Equal(1, server.Run(core => core.Database.First<long>(
            $"select count(*) from ledger where account = {robot.Id} and reason = {"superTable:Zivazo:0"}")));
        Assert.Equal("stepNotRedeemable", robot.Try("SuperTable_Redeem", new SuperTable_RedeemEventDataInput { mode = "Zivazo" }).Refusal);
    }

    [Fact]
    public void AStepOfTheLadderPaysByTheStakesOfItsVictoriesWhateverThePlayerOwnsLater()
    {
        var robot = server.NewPlayer(100_000, tokens: 10);
        server.Play(robot, "SUPER_ZIVAZO_1");
        server.Play(robot, "SUPER_ZIVAZO_2");
        var before = robot.Coins;

        var data = robot.Call<SuperTable_RedeemEventDataOutput>(
            "SuperTable_Redeem", new SuperTable_RedeemEventDataInput { mode = "Zivazo" }).data!;

        Assert.Equal(before + 300, robot.Coins);
        Assert.Equal([300, 12, 1800, 7500], data.Zivazo.steps.Select(step => step.rewards[0].amount));
    }

    static TimeTableConfig Told(Robot robot, string table) =>
        robot.Pushes<TimeTableNotification>(NotificationCodeId.TimeTable)[^1].tables!.Single(record => record.shortCode == table);
}
