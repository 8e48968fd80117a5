using Harbinet.Analytics;
using Harbinet.Engine;
using Harbinet.Home;
using Harbinet.Multiplayer;
using Harbinet.Multiplayer.Transport;
using Harbinet.Protocol.Matches;
using Harbinet.Robots;
using Harbinet.Tools;
using Harbinet.Zivazo.Core.DataModel;
using Zivazo;

namespace Harbinet.Tests.Multiplayer;

public class MatchingTests
{
    [Fact]
    public void OnlyTheWidestRangeStaysRequired()
    {
        var query = new MatchmakerQuery("u1");
        for (var distance = 0; distance < 3; distance++)
            query.WithNumericParameterWithinDelta("league", 1, distance, 4 - distance);
        var clone = query.Clone().WithNumericParameterOperator("x", 2, [2], QueryFragmentOperator.Neq, QueryFragmentType.Must);
        Assert.Equal(
            "-properties.blockedUsersId:/.*u1.*/ properties.league:1^4 properties.league:>=0^3 properties.league:<=2^3 " +
            "+properties.league:>=-1^2 +properties.league:<=3^2",
            query.GetFinalArguments().query);
        Assert.EndsWith("+label.properties.league:<=3^2 -label.properties.x:2", clone.GetFinalArguments(formatForMatchListing: true).query);
        Assert.Throws<ArgumentException>(() =>
            query.WithNumericParameterOperator("x", 1, [1], QueryFragmentOperator.Bw, QueryFragmentType.Must));
    }

    [Theory]
    [InlineData("""{"seed": 1234}""", 1234)]
    [InlineData("""{"seed": "77"}""", 77)]
    [InlineData("""{"seed": 0}""", 1099313834)]
    [InlineData("""{"seed": 99999999999}""", 1099313834)]
    [InlineData("no label", 1099313834)]
    public void SeedIsTheLabelsOrElseOfTheId(string label, int seed) =>
        Assert.Equal(
            seed, new SorvelAuthoritativeMatchSeedGenerator().GetSeed(new SorvelMatch(new JoinedMatch { matchId = "abc", label = label })));

    /// <summary>
    /// Two friends agree on a table by telephone. The one who has left the game open for a while needs seven seconds to get there.
    /// </summary>
    [Theory]
    [InlineData("HomePanel", false)]
    [InlineData("SettingsPanel", true)]
    [InlineData("ChooseTablePanel", false)]
    public void WhoeverComesBackToTheGameStillMeetsTheFriendAtTheTable(string panel, bool isMinimised)
    {
        using var rig = new GameRig();
        rig.Open(panel);
        World.Pause(isMinimised);
        rig.Run(12 * 60, 0.5);
        var friend = rig.Server.NewMatchRobot("ZIVAZO_1");
        friend.ThinkTime = null;
        friend.Search();
        rig.Run(1);
        World.Pause(false);
        if (panel == "ChooseTablePanel")
            rig.Drag("tables", new(-400, 0));
        else
            rig.Open("ChooseTablePanel", new ChooseTableSceneContext("ZIVAZO_1"));
        rig.Run(6);
        rig.ChooseTable("ZIVAZO_1");
        rig.RunUntil(() => friend.Course is not null, 20);
        Assert.Equal(2, friend.Seats.Count(static seat => seat != ""));
    }

    [Fact]
    public void OpponentsWhoWereMetTooOftenAreKeptOutFromTheFirstMeetingOn()
    {
        using var rig = new GameRig();
        var config = ServiceLocator.MainConfig.matchmakingIpAddressBlockConfig =
            new() { enabled = true, limit = 3, expire = "1.00:00:00", expireOffense = "4.00:00:00" };
        var (start, sent) = (ServiceLocator.NowProvider.UtcNow, new List<AnalyticsEvent>());
        MatchmakingIpBlockContext On(double day) => new("me", start.AddDays(day), config, sent.Add);
        foreach (var (day, opponents) in new[] { (0, "x y"), (0.5, "x y"), (0.9, "x"), (2, "y") })
            MatchmakingIpBlockDataModel.AddMatchPlayers(["me", "bot-1", .. opponents.Split(' ')], On(day));
        Assert.Single(sent);
        Assert.Equal(["x"], MatchmakingIpBlockDataModel.GetBanUserIds(On(3.9)));
        Assert.Empty(MatchmakingIpBlockDataModel.GetBanUserIds(On(4.1)));

        var converter = new ZivazoSorvelMatchArgsConverter();
        var (code, query) = converter.Convert(new ZivazoMatchArgs(GameMode.Coinche, "R2", blockUsers: true, "COINCHE_2", null));
        Assert.Equal(("ZVZ_001_GroupV3_2021_Rules_Coinche_Range_R2", "x"),
            (code, query.GetFinalArguments().stringParameters["blockedUsersId"]));
        Assert.Contains(" -properties.userId:x ", query.GetFinalArguments().query);
        Assert.Equal("[ZivazoMatchArgs: Table=R2, Rules=Coinche, Bots=True]", converter.Revert(code).ToString());
    }

    /// <summary>They have nobody else to play with. Even quick matches take more than two minutes on average.</summary>
    [Fact]
    public void FriendsStillMeetAfterSixHoursTogether()
    {
        using var rig = new GameRig();
        var friend = rig.Server.NewMatchRobot("ZIVAZO_1");
        for (var match = 0; match < 6 * 30; match++)
            MatchmakingIpBlockDataModel.AddMatchPlayers([rig.UserId, friend.Robot.Id]);
        rig.ChooseTable("ZIVAZO_1");
        friend.Search();
        rig.WaitForCards();
        Assert.Contains(rig.UserId, friend.Seats);
    }
}
