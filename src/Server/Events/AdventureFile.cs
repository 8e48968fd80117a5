using Harbinet.Events;
using Harbinet.Server.Tables;

namespace Harbinet.Server.Events;

/// <summary>What the designer writes in adventure.json.</summary>
/// <param name="firstSwapCost">What the first swap of each step costs; the later ones cost <paramref name="swapCost"/>.</param>
/// <param name="welcome">Given once, when the adventure opens to a player.</param>
/// <param name="coinsByGrade">What the prizes' coins are multiplied by at each grade; the last one holds from there on.</param>
/// <param name="tiers">The missions that the steps draw from, by their names.</param>
sealed record AdventureFile(
    AdventureConfig config, string skin, PaymentAmount[] firstSwapCost, PaymentAmount[] swapCost, RewardAmount[] welcome,
    double[] coinsByGrade, AdventureFile.Step[] steps, Dictionary<string, MissionNormalConfig>[] tiers)
{
    public const string Name = "adventure";

    public MissionNormalConfig Mission(string name) =>
        tiers.Select(tier => tier.GetValueOrDefault(name)).First(mission => mission is not null)!;

    public bool Has(string? mission) => mission is not null && tiers.Any(tier => tier.ContainsKey(mission));

    public bool IsTable(TableConfig table) => table.shortCode == config.zivazoTableId || table.shortCode == config.coincheTableId;

    public RewardAmount[] PrizeOf(int step, int grade)
    {
        var factor = coinsByGrade.Nearest(grade);
        return [.. steps[step].prize.Select(reward => Amounts.Reward(
            reward.id, reward.id == Goods.Coins ? (long)Math.Round(reward.amount * factor) : reward.amount, reward.properties))];
    }

    public void Check(GameServer server)
    {
        var tables = server.Feature<TableCatalogue>();
        foreach (var table in (string[])[config.zivazoTableId, config.coincheTableId])
            if (tables.Find(table) is null)
                throw Catalogue.Fault(Name, table, "there is no such table");
        if (steps is [] || steps.Any(step => step.tier < 0 || step.tier >= tiers.Length) || coinsByGrade is [])
            throw Catalogue.Fault(Name, "steps", "there are steps, each with a tier of missions, and coinsByGrade");
        if (tiers.Any(static tier => tier.Count < 2 || tier.Values.Any(static mission => mission.attempts < 1)))
            throw Catalogue.Fault(
                Name, "tiers", "each needs two missions at least, so that one can be swapped, and each mission an attempt");
    }

    public sealed record Step(int tier, RewardAmount[] prize);
}
