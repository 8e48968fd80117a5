using System.Globalization;
using Harbinet.Server.Home;

namespace Harbinet.Server.Prizes;

/// <summary>
/// The named prizes. Any feature grants one by its name, or lists "prizes.NAME" among its rewards. A prize is drawn anew each
/// time, unless the player has been shown today's draw: then that is what is paid.
/// </summary>
public sealed class PrizeBook : Feature
{
    const string File = "prizes";

    Dictionary<string, PrizeRule> rules = [];

    public bool Has(string prizeId) => RuleOf(prizeId) is not null;

    /// <summary>What the prize would give now; nothing is granted or kept.</summary>
    public RewardAmount[] Draw(Caller player, string prizeId)
    {
        var rule = RuleOf(prizeId) ?? throw new ArgumentException($"\"{prizeId}\" is none of the prizes in {File}.json.", nameof(prizeId));
        return ShownToday(player, PrizeConfig.NameOf(prizeId))?.prizes
            ?? rule.Draw(player.Grade(), Server.Chance, feature => Server.Feature<FeatureSwitches>().IsOn(player, feature));
    }

    /// <summary>By how much the coins of this prize have grown with the player's grade.</summary>
    public double CoinsFactor(Caller player, string prizeId) => RuleOf(prizeId)!.FactorAt(player.Grade());

    protected internal override void SetUp(Setup setup)
    {
        rules = Server.Catalogue.Read<Dictionary<string, PrizeRule>>(File);
        setup.Reward(PrizeConfig.IdPrefix, Grant, Has);
        foreach (var (name, rule) in rules)
        {
            setup.Config(File, name, new { prizes = rule.always, parts = rule.Parts });
            setup.Check(() => Check(name, rule));
        }
    }

    static string DayOf(Caller player) => player.Now.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);

    [Call("Prizes_GenerateSome")]
    Dictionary<string, GeneratedPrize> GenerateSome(Caller player, Prizes_GenerateSomeEventDataInput request)
    {
        var answer = new Dictionary<string, GeneratedPrize>();
        foreach (var id in request.prizeIds.Where(id => id is not null && RuleOf(id) is { isSecret: false }).Distinct())
        {
            var name = PrizeConfig.NameOf(id);
            answer[name] = player.Record<ShownPrizes>().byName[name] =
                new() { id = id, prizes = Draw(player, id), version = VersionOf(name), date = DayOf(player), division = player.Grade() };
        }

        return answer;
    }

    PrizeRule? RuleOf(string prizeId) => rules.GetValueOrDefault(PrizeConfig.NameOf(prizeId));

    string VersionOf(string name) => Server.Feature<RemoteConfiguration>().VersionOf(PrizeConfig.IdPrefix + name);

    GeneratedPrize? ShownToday(Caller player, string name) =>
        player.Record<ShownPrizes>().byName.GetValueOrDefault(name) is { } shown
        && (shown.date, shown.division, shown.version) == (DayOf(player), player.Grade(), VersionOf(name)) ? shown : null;

    RewardAmount[] Grant(Caller player, RewardAmount reward, string because) =>
        player.Wallet.Grant([.. Enumerable.Range(0, checked((int)reward.amount)).SelectMany(_ => Draw(player, reward.id))], because);

    void Check(string name, PrizeRule rule)
    {
        var wrongReward = rule.Possible.FirstOrDefault(reward =>
            reward.amount < 1 || reward.id.StartsWith(PrizeConfig.IdPrefix, StringComparison.Ordinal));
        var problem = name.Contains('.') ? "a prize's name holds no point"
            : wrongReward is not null ? $"{wrongReward.amount} of \"{wrongReward.id}\" can't be won"
            : rule.draws.Any(lots => lots.Length == 0 || lots.Any(lot => lot.weight < 1)) ? "every draw needs lots, and every lot a weight"
            : rule.coinsByGrade.Length == 0 || rule.coinsByGrade.Any(factor => factor <= 0) ? "coinsByGrade needs factors above 0"
            : null;
        if (problem is not null)
            throw Catalogue.Fault(File, name, problem);
    }

    sealed class ShownPrizes
    {
        public Dictionary<string, GeneratedPrize> byName = [];
    }
}

public static class PlayerPrizes
{
    /// <param name="prizeId">Its name, with or without "prizes.".</param>
    /// <returns>What was really given.</returns>
    public static RewardAmount[] GrantPrize(this Caller player, string prizeId, string because) =>
        player.Wallet.Grant(player.DrawPrize(prizeId), because);

    /// <inheritdoc cref="PrizeBook.Draw"/>
    public static RewardAmount[] DrawPrize(this Caller player, string prizeId) => player.Server.Feature<PrizeBook>().Draw(player, prizeId);
}
