using System.Text.Json.Nodes;
using Harbinet.Server.Configuration;
using Harbinet.Server.Prizes;

namespace Harbinet.Tests.Prizes;

public sealed class PrizeTests
{
    const string Lottery = """
        {
          "coinsByGrade": [1, 3],
          "always": [{ "id": "currency.coins", "amount": 100 }],
          "draws": [
            [{ "weight": 3, "id": "currency.coins", "amount": 10 }, { "weight": 1, "id": "currency.coins", "amount": 50 }],
            [{ "weight": 1 }, { "weight": 1, "id": "currency.tokens", "amount": 2 }]
          ]
        }
        """;

    static LocalServer With(string name, string prize) =>
        new(it => it.Catalogue.Edit("prizes", json => json[name] = JsonNode.Parse(prize)));

    static string Text(RewardAmount[] rewards) => string.Join(' ', rewards.Select(reward => $"{reward.id}:{reward.amount}"));

    [Theory]
    [InlineData(0, 1)]
    [InlineData(5, 3)]
    public void LotsFallByTheirWeightsAndOnlyCoinsGrowWithTheGrade(int grade, int factor)
    {
        using var server = With("lottery", Lottery);
        var robot = server.NewRobot();
        var draws = server.Run(core =>
        {
            core.Player(robot.Id).Data.Set("league", grade);
            return Enumerable.Range(0, 2000).Select(_ => core.Player(robot.Id).DrawPrize("lottery")).ToList();
        });

        Assert.Equal([110L * factor, 150L * factor], draws.Select(draw => draw[0].amount).Distinct().Order());
        Assert.InRange(draws.Count(draw => draw[0].amount == 150 * factor), 420, 580);
        Assert.InRange(draws.Count(draw => draw is [_, { id: "currency.tokens", amount: 2 }]), 900, 1100);
    }

    /// <summary>Games say it before a chest is bought.</summary>
    [Theory]
    [InlineData("storeChest1")]
    [InlineData("storeChest2")]
    [InlineData("storeChest3")]
    public void WhatIsSaidOfAChestIsWhatItsDrawsReach(string chest)
    {
        using var server = new LocalServer();
        var robot = server.NewRobot();
        var (said, draws) = server.Run(core => (
            core.Feature<RemoteConfiguration>().Read<PrizeConfig>(PrizeConfig.IdPrefix + chest).parts,
            Enumerable.Range(0, 500).Select(_ =>
                core.Player(robot.Id).DrawPrize(chest).ToDictionary(static reward => reward.id, static reward => reward.amount)).ToList()));

        var reached = draws.SelectMany(static draw => draw.Keys).Distinct()
            .Select(id => (id, draws.Min(draw => draw.GetValueOrDefault(id)), draws.Max(draw => draw.GetValueOrDefault(id))));
        Assert.Equal(said.Select(static part => (part.id, part.amount, part.most)).Order(), reached.Order());
    }

    [Fact]
    public void WhatWasShownTodayIsShownAgainAndPaid()
    {
        using var server = With("lottery", Lottery);
        var robot = server.NewRobot();
        GeneratedPrize Show() => Assert.Single(robot.Call<Dictionary<string, GeneratedPrize>>(
            "Prizes_GenerateSome", new { prizeIds = new[] { "prizes.lottery", "unknown" } }), entry => entry.Key == "lottery").Value;
        string Pay() => Text(server.Run(core => core.Player(robot.Id).Wallet.Grant([Amounts.Reward("prizes.lottery", 1)], "test")));

        var shown = Show();
        Assert.Equal(("prizes.lottery", "2027-03-10", 0, 0L), (shown.id, shown.date, shown.division, robot.Coins));
        server.Restart();
        Assert.All(Enumerable.Range(0, 10), _ => Assert.Equal([Text(shown.prizes), Text(shown.prizes)], [Text(Show().prizes), Pay()]));

        server.Advance(TimeSpan.FromDays(1));
        Assert.InRange(Enumerable.Range(0, 30).Select(_ => Pay()).Distinct().Count(), 2, 30);
    }

    [Theory]
    [InlineData("with.point", """{ "always": [] }""")]
    [InlineData("typo", """{ "always": [{ "id": "currency.coin", "amount": 1 }] }""")]
    [InlineData("circle", """{ "always": [{ "id": "prizes.circle", "amount": 1 }] }""")]
    [InlineData("weightless", """{ "draws": [[{ "id": "currency.coins", "amount": 1 }]] }""")]
    public void AWrongPrizeKeepsTheServerFromStarting(string name, string prize) =>
        Assert.Contains(name, Assert.Throws<ServerStartException>(() => With(name, prize)).Message);
}
