using System.Text.Json.Nodes;
using Harbinet.Home;
using Harbinet.Server.Tables;

namespace Harbinet.Tests;

public sealed class CalendarTests : IDisposable
{
    static readonly DateTime Monday = new(2027, 1, 4, 0, 0, 0, DateTimeKind.Utc);

    readonly LocalServer server = new(prepare => prepare.Catalogue.Edit("switches", switches => switches["events"] = 30), start: Monday);

    public void Dispose()
    {
        Assert.Empty(server.Errors);
        server.Dispose();
    }

    [Fact]
    public void NoTwoEditionsMeetInAnyYear()
    {
        server.Run(core =>
        {
            var calendar = core.Feature<Calendar>();
            foreach (var name in core.Catalogue.Read<Dictionary<string, CalendarEntry>>(Calendar.File).Keys)
            {
                var edition = calendar.Of(name, 0);
                while (edition.Start.Year < 2060)
                {
                    var next = calendar.Of(name, edition.Number + 1);
                    Assert.True(
                        edition.Announced <= edition.Start && edition.Start < edition.End && edition.End <= edition.Gone, edition.Id);
                    Assert.True(edition.Gone <= next.Announced && edition.Start < next.Start, $"{edition.Id} and {next.Id} meet");
                    foreach (var (moment, expected) in new[]
                    {
                        (edition.Start, edition), (edition.End.AddTicks(-1), edition),
                        (edition.Gone.AddTicks(-1), edition), (edition.Gone, next),
                    })
                        Assert.Equal(expected, calendar.At(name, moment));
                    edition = next;
                }
            }
        });
    }

    [Theory]
    [InlineData("month", "2028-02-29", "2028-02-01", "2028-03-01")]
    [InlineData("month", "2027-02-28", "2027-02-01", "2027-03-01")]
    [InlineData("season", "2028-02-29", "2027-12-01", "2028-03-01")]
    [InlineData("festival", "2059-01-03", "2058-12-18", "2059-01-04")]
    [InlineData("festival", "2059-01-04", "2059-12-18", "2060-01-04")]
    [InlineData("week", "2040-02-29", "2040-02-27", "2040-03-05")]
    [InlineData("adventure", "2027-01-08", "2027-01-04", "2027-01-08")]
    [InlineData("adventure", "2027-01-09", "2027-01-11", "2027-01-15")]
    [InlineData("hay", "2024-01-01", "2024-01-12", "2024-01-15")]
    public void AnEditionFollowsFromTheClock(string name, string day, string start, string end)
    {
        var edition = server.Run(core => core.Feature<Calendar>().At(name, Day(day)));

        Assert.Equal((Day(start), Day(end), $"{name}_{start.Replace("-", "")}"), (edition.Start, edition.End, edition.Id));
    }

    [Theory]
    [InlineData("collect", "3d", "longer than its period")]
    [InlineData("every", "", "it repeats")]
    [InlineData("switch", "eventz", "no switch")]
    [InlineData("last", "3d", "no such key")]
    [InlineData("first", "9999-12-31", "before the year 9000")]
    public void AWrongEntryIsNamedAtTheStart(string key, string value, string problem)
    {
        var error = Assert.Throws<ServerStartException>(() => new LocalServer(wrong =>
            wrong.Catalogue.Edit(Calendar.File, calendar => calendar["adventure"]![key] = value)));
        Assert.Contains("adventure", error.Message);
        Assert.Contains(problem, error.Message);
    }

    [Fact]
    public void AMissingEntryIsNamedAtTheStart()
    {
        var names = server.Run(static core => core.Catalogue.Read<Dictionary<string, CalendarEntry>>(Calendar.File).Keys.ToArray());

        Assert.All(names, static name => Assert.Contains($"\"{name}\"", Assert.Throws<ServerStartException>(() =>
            new LocalServer(wrong => wrong.Catalogue.Edit(Calendar.File, calendar => calendar.AsObject().Remove(name)))).Message));
    }

    [Fact]
    public void WhatWasLeftIsPaidOnceHoweverLateAndHoweverTheClockTurns()
    {
        var robot = server.NewRobot();
        server.Run(core => core.Player(robot.Id).Wallet.Take("coins", robot.Coins, because: "test"));
        Assert.Equal(50, Visit(robot, earn: 50));
        var weeks = TimeSpan.FromDays(70);
        server.Advance(weeks);
        Assert.Equal((0, 50), (Visit(robot), robot.Coins));
        Assert.Equal((7, 50), (Visit(robot, earn: 7), robot.Coins));

        // Under a clock that was set back the later edition stays.
        server.Clock.AdjustTime(server.Clock.GetUtcNow() - weeks);
        Assert.Equal((7, 50), (Visit(robot), robot.Coins));
        server.Advance(weeks + TimeSpan.FromDays(7));
        Assert.Equal((0, 57), (Visit(robot), robot.Coins));
    }

    [Theory]
    [InlineData("2027-01-12T00:00:00Z", "1w")]
    [InlineData("2024-01-01T00:00:00Z", "2w")]
    public void AnEventWithNewDatesPaysWhatWasLeftAndBeginsAnew(string first, string every)
    {
        var robot = server.NewRobot();
        Visit(robot, earn: 50);
        var coins = Coins();

        server.Catalogue.Edit(Calendar.File, calendar => calendar["adventure"] = new JsonObject
        {
            ["first"] = first, ["every"] = every, ["lasts"] = "4d", ["variants"] = new JsonArray("harvest", "winter"),
        });
        server.Restart();
        server.Advance(TimeSpan.FromDays(9));

        Assert.Equal((0, coins + 50), (Visit(robot), Coins()));
        server.Restart();
        Assert.Equal((7, coins + 50), (Visit(robot, earn: 7), Coins()));

        long Coins() => server.Run(core => core.Player(robot.Id).Wallet.Balance("coins"));
    }

    /// <summary>It may have been announced, and players may have done something for it.</summary>
    [Fact]
    public void AnEventToComeKeepsItsNumber()
    {
        Edit("first", "2031-01-06T00:00:00Z");
        var number = Number();
        Edit("opensAt", 77);
        Assert.Equal(number, Number());
        Edit("first", "2032-01-05T00:00:00Z");
        Assert.Equal(number, Number());

        int Number() => server.Run(static core => core.Feature<Calendar>().At("adventure").Number);
    }

    [Fact]
    public void WhatWasEndedEarlyKeepsItsDatesHoweverOftenTheNextGetsOthers()
    {
        server.Advance(TimeSpan.FromDays(2));
        Edit("first", "2027-03-01T00:00:00Z");
        var ended = Past();
        Assert.Equal(server.Now, ended.End);
        server.Advance(TimeSpan.FromDays(30));
        Edit("opensAt", 77);
        Assert.Equal(ended, Past());
        Edit("first", "2027-01-04T00:00:00Z");
        Assert.Equal(ended, Past());

        Edition Past() => server.Run(static core => core.Feature<Calendar>().At("adventure", Monday.AddDays(1)));
    }

    [Fact]
    public void FeaturesOpenByPointsAndThePlayerHearsOfIt()
    {
        var robot = server.NewRobot();

        Assert.Equal("", OpenAfter(points: 2));
        Assert.Equal("duels", OpenAfter(points: 29));
        Assert.False(robot.Pushes<FeatureBlockList>(NotificationCodeId.FeatureBlock)[^1].events);
        Assert.Equal("duels adventure", OpenAfter(points: 33));
        Assert.True(robot.Pushes<FeatureBlockList>(NotificationCodeId.FeatureBlock)[^1].events);
        Assert.Equal("duels adventure plinko", OpenAfter(points: 55));
        server.Settings.developers.Add(robot.Id);
        robot.Call("Debug_OpenEventsInDev");
        Assert.Equal("duels adventure plinko wheel", OpenAfter(points: 55));

        string OpenAfter(int points)
        {
            server.Run(core => core.Player(robot.Id).Data.Set(UnlockPoints.Key, points));
            server.Pump();
            return server.Run(core => string.Join(' ', new[] { "duels", "adventure", "plinko", "wheel" }
                .Where(name => core.Feature<Calendar>().IsOpenFor(core.Player(robot.Id), name))));
        }
    }

    void Edit(string field, JsonNode value)
    {
        server.Catalogue.Edit(Calendar.File, calendar => calendar["adventure"]![field] = value);
        server.Restart();
    }

    static DateTime Day(string day) => DateTime.Parse(day, System.Globalization.CultureInfo.InvariantCulture,
        System.Globalization.DateTimeStyles.AssumeUniversal | System.Globalization.DateTimeStyles.AdjustToUniversal);

    /// <summary>Answers what the player has earned in the running edition.</summary>
    int Visit(Robot robot, int earn = 0)
    {
        var earned = server.Run(core =>
        {
            var player = core.Player(robot.Id);
            var share = core.Feature<Calendar>().Record<Share>(player, "adventure",
                (left, edition) => player.Wallet.Add("coins", left.earned, because: edition.Id));
            return share.earned += earn;
        });
        server.Pump();
        return earned;
    }

    sealed class Share : EditionRecord
    {
        public int earned;
    }
}
