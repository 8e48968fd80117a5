using Harbinet.Tests.Tables;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Tests.Race;

public sealed class HayTests : IDisposable
{
    const string Hay = "items.horseRaceIngredient";

    /// <summary>The first day of the event, which ends on the following Monday.</summary>
    readonly LocalServer server = new(start: new DateTime(2027, 3, 19, 9, 0, 0, DateTimeKind.Utc));

    readonly Robot robot;

    public HayTests()
    {
        robot = server.NewRacer();
        server.Give(robot.Id, "coins", 100_000);
        server.Give(robot.Id, "tokens", 50);
    }

    public void Dispose() => server.Dispose();

    long Held => server.Run(core => core.Player(robot.Id).Wallet.Items.HeapOf(Hay));

    static long HayIn(RewardAmount[]? prize) => Array.Find(prize ?? [], static reward => reward.id == Hay)?.amount ?? 0;

    void Boost(int minutes) => server.Run(core =>
        core.Player(robot.Id).Wallet.Grant([new RewardAmount { id = "items.hayBooster", amount = minutes }], because: "test"));

    [Theory]
    [InlineData("ZIVAZO_3", MatchResult.Won, 1, false, 4)]
    [InlineData("ZIVAZO_3", MatchResult.Lost, 1, false, 1)]
    [InlineData("ZIVAZO_3", MatchResult.Won, 3, false, 12)]
    [InlineData("ZIVAZO_3", MatchResult.Won, 3, true, 18)]
    [InlineData("ZIVAZO_2", MatchResult.Won, 1, true, 0)]
    public void MatchesBringWhatTheirTablePromises(string table, MatchResult result, int stake, bool isBoosted, int amount)
    {
        if (isBoosted)
            Boost(15);
        var prizes = server.Play(robot, table, result, stake);
        Assert.Equal(amount, HayIn(result == MatchResult.Won ? prizes.win : prizes.lose));
        Assert.Equal(amount, Held);
    }

    [Fact]
    public void HayFeedsTheHorseUntilItsEventEndsAndWhatIsLostIsReportedOnce()
    {
        server.Play(robot, "ZIVAZO_3");
        robot.FoundClub("Golden Hooves");
        Assert.Equal(Hay, robot.EnterRace().HorseRaceStatus!.AllowedIngredientsList[^1]);
        Assert.Equal("insufficientFunds", robot.FeedHorse(5, Hay).Refusal);
        Assert.Null(robot.FeedHorse(3, Hay).Refusal);
        Assert.Equal((1, 3), (Held, robot.RaceState().HorseRaceStatus!.PersonalGoals!.score));

        Boost(60);
        Boost(60);
        var end = server.Run(core => core.Player(robot.Id).Wallet.Items.Of("hayBooster").Single().ExpirationDate);
        Assert.Equal(server.Now.AddHours(2), end, TimeSpan.FromSeconds(1));

        server.Advance(TimeSpan.FromDays(7));
        Assert.Equal((0, 0), (Held, HayIn(server.Play(robot, "ZIVAZO_3").win)));
        var lost = Assert.Single(Shown());
        Assert.Contains("\"amount\":1", lost.properties);
        var update = new { type = "horseRaceIngredient", lost.id, properties = new { isResetAnalyticSent = true, amount = 1000 } };
        robot.Call("Items_UpdateItem", update);
        Assert.Empty(Shown());
        Assert.Null(robot.Try("Items_UpdateItem", update).Refusal);
    }

    [Fact]
    public void HayLastsAsLongAsAnEventThatIsMovedWhileItRuns()
    {
        server.Play(robot, "ZIVAZO_3");
        server.Catalogue.Edit(Calendar.File, static calendar =>
            calendar["hay"]!["first"] = new DateTime(2027, 3, 19, 12, 0, 0, DateTimeKind.Utc));
        server.Restart();
        server.Advance(TimeSpan.FromDays(1));
        server.Play(robot, "ZIVAZO_3");
        server.Advance(new DateTime(2027, 3, 22, 9, 0, 0, DateTimeKind.Utc) - server.Now);
        Assert.Equal(8, Held);
    }

    [Fact]
    public void TheMagnetDonatesAtTheMonthlyTablesForWhoMayFeed()
    {
        server.Give(robot.Id, "monthlyCoins", 100);
        server.Run(core => core.Player(robot.Id)
            .Wallet.Grant([new RewardAmount { id = "horseRace.tableAutoDonationEndDate", amount = 60 }], because: "test"));
        long Donated(float stake) =>
            Array.Find(server.Play(robot, "MONTHLY_ZIVAZO", multiplier: stake).win!, static reward => reward.id == "horseRace.donation")
                ?.amount ?? 0;
        Assert.Equal(0, Donated(1));
        robot.FoundClub("Golden Hooves");
        robot.EnterRace();
        Assert.Equal(3, Donated(1));
        Assert.Equal(3, robot.RaceState().HorseRaceStatus!.PersonalGoals!.score);
        server.Advance(TimeSpan.FromHours(1));
        Assert.Equal(0, Donated(1));
    }

    Item[] Shown()
    {
        robot.Leave();
        robot.ComeBack();
        server.RunUntil(() => robot.IsConnected);
        server.Pump();
        return robot.Pushes<InventoryGetDataResponse>(PushCode.WholeInventory)[^1].items
            .SingleOrDefault(static group => group.type == "horseRaceIngredient")?.items ?? [];
    }
}
