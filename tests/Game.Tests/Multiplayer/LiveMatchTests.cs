using Harbinet.Protocol.Matches;
using Harbinet.Robots;
using Harbinet.Server.Matches;
using Harbinet.Support;
using Harbinet.Tools;
using Harbinet.Zivazo.Core.Rules;
using Zivazo;
using Zivazo.ChatPacks.UI.Balloon;
using ZivazoV2;

namespace Harbinet.Tests.Multiplayer;

/// <summary>The real game, played with the pointer, at a table with robots.</summary>
public class LiveMatchTests
{
    const long Purse = 1000;

    /// <summary>A dozen matches, or as many as ZIVAZO_MATCHES says: four at each table and seed.</summary>
    public static IEnumerable<object[]> Rounds =>
        Enumerable.Range(0, (int.TryParse(Environment.GetEnvironmentVariable("ZIVAZO_MATCHES"), out var matches) ? matches : 12) / 4)
            .Select(round => new object[] { round % 2 == 0 ? "ZIVAZO_1" : "COINCHE_1", round + 1 });

    static MatchSceneController Match => SceneManager.FindComponent<MatchSceneController>()!;

    /// <summary>The seed decides which arrival gets which seat, so four orders of arrival give every seat.</summary>
    [Theory]
    [MemberData(nameof(Rounds))]
    public void EveryMatchEndsAlikeOnAllSidesInBadWeather(string table, int seed) =>
        Assert.Equal([0, 1, 2, 3], Enumerable.Range(0, 4).Select(arrival => PlayInBadWeather(table, seed, arrival)).Order());

    static int PlayInBadWeather(string table, int seed, int arrival)
    {
        using var rig = new GameRig(new() { Coins = Purse, Seed = seed, Size = (400, 700) });
        var robots = SitDown(rig, table, robots: 3, arrival);
        using (new BadWeather(rig.Server, 4 * seed + arrival, [rig.Line, .. robots.Select(robot => robot.Robot.LocalLine())]))
        {
            // At first the robots sleep, so that the game alone must play when a time is up.
            Array.ForEach(robots, robot => robot.ThinkTime = null);
            rig.RunUntil(() => robots[0].MovesApplied >= 2, within: 200, frame: MatchRoad.LongFrame);
            Array.ForEach(robots, robot => robot.ThinkTime = TimeSpan.FromSeconds(0.3));
            rig.PlayUntil(() => MatchCourse.IsDecided(Match.MatchState), new(seed) { LongestThought = 0.4, Impatience = 0.2 });
        }

        AssertEndsWell(rig, robots);
        return Array.IndexOf(robots[0].Seats, rig.UserId);
    }

    [Theory]
    [InlineData("ZIVAZO_1", 3, 2, 11)]
    [InlineData("COINCHE_1", 1, 1, 9)]
    [InlineData("COINCHE_1", 1, 0, 0)]
    public void AGameThatIsKilledIsOfferedItsMatchAndPlaysOnWithTheRightHand(string table, int others, int deal, int moves)
    {
        using var rig = new GameRig(new() { Coins = Purse, Size = (400, 700), Server = LongerMatches });
        var robots = SitDown(rig, table, others, arrival: 0, thinkTime: moves == 0 ? null : 0.3);
        var course = robots[0].Course!;
        var seat = Array.IndexOf(robots[0].Seats, rig.UserId);
        rig.PlayUntil(() => course.DealsBefore >= deal && course.MovesOfDeal.Count >= moves);
        Array.ForEach(robots, robot => robot.ThinkTime = null);
        rig.Relaunch();

        rig.WaitFor("RecoverMatchPopup");
        rig.Click("accept");
        rig.WaitForCards();
        rig.RunUntil(() => GameLoop.Instance!.Game!.history.Count == course.MovesOfDeal.Count + 1);
        Assert.Equal(course.Deal.GameState.players[seat].Hand.cardList, GameLoop.Instance!.Game!.GameState.players[seat].Hand.cardList);
        Assert.Equal(course.Turn, Match.MatchConfig.movesCounter);
        Array.ForEach(robots, robot => robot.ThinkTime = TimeSpan.Zero);
        AssertEndsWell(rig, robots);
    }

    [Theory]
    [InlineData(101)]
    [InlineData(701)]
    public void AMatchIsEnteredAgainWithThePointsToWhichItBegan(int points)
    {
        using var rig = new GameRig(new() { Coins = Purse, Size = (400, 700) });
        var robots = SitDown(rig, "ZIVAZO_1", robots: 3, arrival: 0, thinkTime: 0.3);
        rig.PlayUntil(() => robots[0].Course!.DealsBefore >= 1 && robots[0].Course!.MovesOfDeal.Count >= 3);
        Array.ForEach(robots, robot => robot.ThinkTime = null);
        rig.Relaunch(() =>
        {
            rig.Server.Catalogue.Edit("tables", file => file["tables"]!.AsArray()
                .Single(static table => (string?)table!["shortCode"] == "ZIVAZO_1")!["targetScore"] = points);
            rig.Server.Restart();
        });

        rig.WaitFor("RecoverMatchPopup");
        rig.Click("accept");
        rig.WaitForCards();
        Array.ForEach(robots, robot => robot.ThinkTime = TimeSpan.Zero);
        AssertEndsWell(rig, robots);
    }

    [Fact]
    public void WhoeverComesBackPlaysAtOnceForAPlayerWhoIsAway()
    {
        using var rig = new GameRig(new() { Coins = Purse, Size = (400, 700), Server = LongerMatches });
        var other = SitDown(rig, "ZIVAZO_1", robots: 1, arrival: 0)[0];
        rig.PlayUntil(() => other.MovesApplied >= 6);
        other.ThinkTime = null;
        other.Send(OpCodes.Pause, new SorvelData().SetInt(1, 1));
        rig.Relaunch();

        rig.WaitFor("RecoverMatchPopup");
        rig.Click("accept");
        rig.WaitForCards();
        rig.PlayUntil(() => other.IsOnTurn);
        rig.RunUntil(() => !other.IsOnTurn, within: 8, frame: MatchRoad.LongFrame);
    }

    /// <summary>The question before the window closes says that the seat stays the player's for a while.</summary>
    [Fact]
    public void WhoeverClosesTheWindowHasntGivenTheMatchUp()
    {
        using var rig = new GameRig(new() { Coins = Purse, Size = (400, 700) });
        var robots = SitDown(rig, "ZIVAZO_1", robots: 3, arrival: 0);
        rig.PlayUntil(() => robots[0].Course!.DealsBefore >= 1);
        rig.Relaunch(() => rig.Server.RunUntil(() => robots[0].IsOver, TimeSpan.FromMinutes(3)));
        rig.WaitFor("MissedMatchPopup", within: 10);
    }

    /// <summary>The result still waited for the line when the server closed the match, and told of its end as well.</summary>
    [Fact]
    public void AnEndThatIsHeardOfLateIsToldOnce()
    {
        using var rig = new GameRig(new() { Coins = Purse, Size = (400, 700) });
        SitDown(rig, "ZIVAZO_1", robots: 3, arrival: 0);
        rig.Line.Copies = static message => message.Name == "Match_End" ? 0 : 1;
        rig.PlayToTheEnd();
        rig.Run(40, frame: MatchRoad.LongFrame);
        rig.Line.Copies = null;
        rig.Open("HomePanel");
        rig.WaitFor("MissedMatchPopup");
        rig.Click("ok");
        rig.Run(60, frame: MatchRoad.LongFrame);
        Assert.NotEqual("MissedMatchPopup", rig.Scene);
    }

    [Fact]
    public void ABanInMidMatchLeavesTheOthersTheirNames()
    {
        using var rig = new GameRig(new() { Coins = Purse, Size = (400, 700), Server = LongerMatches });
        var robots = SitDown(rig, "ZIVAZO_1", robots: 3, arrival: 0, thinkTime: 0.3);
        rig.PlayUntil(() => robots[0].MovesApplied >= 6);
        rig.Server.Command("ban", rig.UserId, "play", "forever");
        rig.PlayUntil(() => robots[0].Course!.DealsBefore >= 1 && robots[0].Course!.MovesOfDeal.Count >= 2);

        Assert.True(ServiceLocator.BanSystemDataModel.BanSystemData.IsBanned(BanType.PlayWithFriend));
        Assert.Equal(robots[0].Seats, Enumerable.Range(0, 4).Select(seat => GameLoop.Instance!.GetPlayerInfo(seat).id));
    }

    [Fact]
    public void WhoIsBannedPlaysComputersAtOnce()
    {
        using var rig = new GameRig(new() { Coins = Purse, Size = (400, 700) });
        rig.Server.Command("ban", rig.UserId, "play", "1h");
        rig.ChooseTable("ZIVAZO_1");
        rig.WaitForCards();
        Assert.False(GameLoop.Instance!.IsLive);
        Assert.Equal(1, rig.OnServer(player => player.Data.Number("stat.total.matchesPlayed")));
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void NobodyWaitsLongForAPlayerWhoDoesNothingOrHasLeft()
    {
        using var rig = new GameRig(new() { Coins = Purse, Size = (400, 700) });
        var robots = SitDown(rig, "ZIVAZO_1", robots: 2, arrival: 1, thinkTime: null);
        rig.RunUntil(() => robots[0].MovesApplied >= 4, within: 4 * 41, frame: MatchRoad.LongFrame);

        rig.PlayUntil(() => robots.Any(robot => robot.IsOnTurn));
        var (leaver, stayer) = robots[0].IsOnTurn ? (robots[0], robots[1]) : (robots[1], robots[0]);
        rig.Run(1);
        leaver.Leave();
        rig.RunUntil(() => stayer.MovesApplied > leaver.MovesApplied, within: 8, frame: MatchRoad.LongFrame);

        stayer.ThinkTime = TimeSpan.Zero;
        rig.LeaveTheTable();
        rig.RunUntil(() => stayer.MovesApplied >= 25, within: 10, frame: MatchRoad.LongFrame);
        Assert.Empty(rig.Errors);
    }

    /// <summary>A card that is sent before its declaration has come back is refused, and all would wait until the time is up.</summary>
    [Fact]
    public void AutoPlayDeclaresOnASlowLineWithoutHoldingUpTheOthers()
    {
        // The seed deals the player something to declare.
        using var rig = new GameRig(new() { Coins = Purse, Size = (400, 700), Seed = 4 });
        var robots = SitDown(rig, "COINCHE_1", robots: 3, arrival: 3, thinkTime: 1.5);
        rig.Line.Delay = static _ => TimeSpan.FromSeconds(0.4);
        SceneManager.FindComponent<AutoPlayControl>()!.Press();
        var deal = robots[0].Course!.Deal.GameState;
        // Nobody is asked what has been settled.
        rig.RunUntil(() => deal.gameTricks.Count == 1, within: 40, static () => Assert.Null(SceneManager.FindObject("declarations")));
        var seat = Array.IndexOf(robots[0].Seats, rig.UserId);
        Assert.Contains(deal.setOfDeclarations?.declarations ?? [], made => made.Declarator == seat);
    }

    /// <summary>The card that followed the no was refused, since the declaration was still under way, and never came again.</summary>
    [Fact]
    public void ANoThatIsTooLateForAutoPlayHoldsUpNobody()
    {
        using var rig = new GameRig(new() { Coins = Purse, Size = (400, 700), Seed = 4 });
        var robots = SitDown(rig, "COINCHE_1", robots: 3, arrival: 3);
        rig.Line.Delay = static _ => TimeSpan.FromSeconds(0.2);
        rig.PlayUntil(static () => SceneManager.FindObject("declarations") is not null, new(1) { LongestThought = 0.4, IsSkilled = true });
        var autoPlay = SceneManager.FindComponent<AutoPlayControl>()!;
        autoPlay.Press();
        rig.Run(0.2);
        Assert.True(new TablePerson(1).PressNamed("not-now"));
        rig.Run(0.2);
        autoPlay.Press();
        var hand = robots[0].Course!.Deal.GameState.players[Array.IndexOf(robots[0].Seats, rig.UserId)].Hand.cardList;
        rig.RunUntil(() => hand.Count == 7, within: 5);
    }

    [Fact]
    public void WhoeverGoesAgainInOneTurnGetsTheSameMomentToComeBack()
    {
        using var rig = new GameRig(new() { Coins = Purse, Size = (400, 700) });
        var other = SitDown(rig, "ZIVAZO_1", robots: 1, arrival: 0)[0];
        rig.PlayUntil(() => other.MovesApplied >= 2);
        other.ThinkTime = null;
        rig.PlayUntil(() => other.IsOnTurn);
        Look(away: true, seconds: 3);
        Look(away: false, seconds: 2);
        Look(away: true, seconds: 3);
        Look(away: false, seconds: 4);
        Assert.True(other.IsOnTurn);
        Look(away: true, seconds: 8);
        Assert.False(other.IsOnTurn);

        void Look(bool away, double seconds)
        {
            other.Send(OpCodes.Pause, new SorvelData().SetInt(1, away ? 1 : 0));
            rig.Run(seconds, frame: MatchRoad.LongFrame);
        }
    }

    /// <summary>The table sends it to everybody, and only then does the player see it, too.</summary>
    [Fact]
    public void AnEmojiGoesRoundTheTable()
    {
        using var rig = new GameRig(new() { Coins = Purse, Size = (540, 960) });
        SitDown(rig, "ZIVAZO_1", robots: 1, arrival: 0);
        rig.Click("chat");
        rig.Tap("emoji-sun_200");
        rig.Run(1);
        Assert.Equal("sun_200", rig.Active<AnimatedEmojiChatBalloon>().Single().Transform.Children[^1].Name);
    }

    static void LongerMatches(LocalServer server) => server.Catalogue.Edit("tables", file =>
    {
        foreach (var table in file["tables"]!.AsArray())
            table!["targetScore"] = 401;
    });

    /// <param name="arrival">How many robots have joined when the game comes.</param>
    static MatchRobot[] SitDown(GameRig rig, string table, int robots, int arrival, double? thinkTime = 0.3)
    {
        MatchRobot[] all = [.. Enumerable.Range(0, robots).Select(_ => rig.Server.NewMatchRobot(table, Purse, keepsHistory: false))];
        foreach (var robot in all)
            robot.ThinkTime = thinkTime is { } seconds ? TimeSpan.FromSeconds(seconds) : null;
        Array.ForEach(all[..arrival], robot => robot.Find());
        rig.ChooseTable(table);
        rig.RunUntil(static () => Services.Get<Harbinet.Multiplayer.Transport.ISorvelMultiplayerService>().CurrentMatch is not null);
        Array.ForEach(all[arrival..], robot => robot.Find());
        rig.WaitForCards();
        return all;
    }

    static void AssertEndsWell(GameRig rig, MatchRobot[] robots)
    {
        rig.PlayToTheEnd();
        rig.RunUntil(() => robots.All(robot => robot.EndReport is { IsDone: true }), frame: MatchRoad.LongFrame);
        Assert.All(robots, robot => Assert.Equal(robot.Course!.Score.GetPrintableScores(), Match.MatchState.GetPrintableScores()));

        var (table, id) = (robots[0].Table, robots[0].MatchId!);
        var result = rig.Server.Run(core => core.Feature<LiveMatches>().Find(id)!.ResultOf(rig.UserId));
        var gain = result switch { MatchResult.Won => table.Jackpot[0].amount, MatchResult.Draw => table.Costs[0].amount, _ => 0 };
        rig.RunUntil(() => ServiceLocator.RuzuraDeze!.Coins == Purse - table.Costs[0].amount + gain, frame: MatchRoad.LongFrame);
        Assert.Empty(rig.Errors);
    }
}
