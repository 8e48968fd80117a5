using Harbinet.MiniGames;
using Harbinet.Server.Configuration;
using Harbinet.Server.Prizes;
using Harbinet.Server.Restaurant;
using Harbinet.Server.Store;
using Harbinet.Sorvel.Purchasing;

namespace Harbinet.Tests.Economy;

/// <summary>All that a player of some grade can exchange by the real catalogue without a match, a wait or money.</summary>
sealed class ExchangeBook(GameServer core, int grade)
{
    const string Coins = "currency.coins", Tokens = "currency.tokens", AnyIngredient = "randomIngredient",
        VideoTicket = "currency.rvSkipTicket";

    readonly Dictionary<string, PrizeRule> prizes = core.Catalogue.Read<Dictionary<string, PrizeRule>>("prizes");

    public Exchange[] All => [.. Sales(), .. Tickets(), RedOrBlack(), Spin(), .. Plinko(), .. Market(), .. Kitchen()];

    /// <summary>What is sold only so often is limited by that. A ticket stands for a video.</summary>
    IEnumerable<Exchange> Sales() =>
        from sale in core.Feature<Shop>().Entries.OfType<PurchasableEntry>()
        where sale is { limit: 0, costs.Length: > 0 } && sale.costs.All(static cost => cost.IsCurrency() || cost.IsVideo())
        let factor = 1 + grade * sale.coinsPerGrade
        select Exchange.Of(sale.id, sale.costs.Select(static cost => (cost.IsVideo() ? VideoTicket : cost.id, (double)cost.amount)),
            Contents(sale.rewards).Select(gift => (gift.Currency, gift.Currency == Coins ? gift.Amount * factor : gift.Amount)));

    IEnumerable<Exchange> Tickets()
    {
        var configuration = core.Feature<RemoteConfiguration>();
        foreach (var table in configuration.Read<TicketsFakePrizeConfig>("ticketsPrizeConfig.default").prizes)
        {
            var average = configuration.Read<TicketsAverageValues>("ticketsAverage." + table.vgShortCode);
            double Share(Func<TicketFakePrizeConfig.MasterInternalValue, bool> holds) =>
                table.master.Where(row => holds(row.value)).Sum(static row => row.weight);
            double Mean(TicketFakePrizeConfig.WeightValue[] rows, long[] averages) =>
                rows.Sum(row => row.weight * row.Of(TicketsAverageValues.At(averages, grade)));
            yield return Exchange.Of(table.vgShortCode, [("currency." + table.vgShortCode, 1)],
            [
                (Coins, Share(static held => held.HasCoins) * Mean(table.coinsPrizeDistribution, average.Coins)),
                (Tokens, Share(static held => held.HasTokens) * Mean(table.tokensPrizeDistribution, average.Tokens)),
            ]);
        }
    }

    Exchange RedOrBlack()
    {
        var rules = core.Feature<RemoteConfiguration>().Read<BlackOrRedPrizeMap>("blackOrRedPointPrizeMap.default");
        var expert = new RedOrBlackExpert([.. rules.map.Select(step => prizes[step.prize].always[0].amount)]);
        return Exchange.Of("red or black", [("currency.PlayBlackOrRed", 1)],
            [(Coins, expert.Expected * BlackOrRedPrizeMap.MultiplierFor(rules.divisionMultipliers, grade))]);
    }

    /// <summary>On a wheel that never begins anew.</summary>
    Exchange Spin()
    {
        const int Spins = 100_000;
        var layers = core.Catalogue.Read<Harbinet.Server.MiniGames.LuckyWheel.WheelFile>("wheel").layers;
        var luck = new Random(1);
        var won = new List<RewardAmount>();
        var slices = Enumerable.Repeat(1, layers[0].rewards.Length).ToArray();
        for (var spin = 0; spin < Spins; spin++)
        {
            var slice = luck.Next(slices.Length);
            won.Add(layers[slices[slice]].rewards[slice]);
            if (++slices[slice] == layers.Length)
                Array.Fill(slices, 1);
        }

        return Exchange.Of("lucky wheel", [("currency.lucky_wheel_spin", 1)],
            Contents(won).Select(static gift => (gift.Currency, gift.Amount / Spins)));
    }

    IEnumerable<Exchange> Plinko()
    {
        var file = core.Catalogue.Read<Harbinet.Server.MiniGames.Plinko.PlinkoFile>("plinko");
        foreach (var (number, set) in file.sets.Index())
            for (var choice = 0; choice < set.Max(static slot => slot.Length); choice++)
                yield return Exchange.Of($"plinko {number}.{choice}", [("currency.plinkoPlay", 1)], set.Zip(file.weights, (slot, weight) =>
                    (slot[Math.Min(choice, slot.Length - 1)].id,
                        slot[Math.Min(choice, slot.Length - 1)].amount * weight / file.weights.Sum())));
        foreach (var (number, board) in file.boards.Index())
            yield return Exchange.Of($"plinko's board {number}", [("currency.plinkoExp", board.cost)], Contents(board.chest));
    }

    /// <summary>Every box that could be drawn, as if it could be had at once and without a reload.</summary>
    IEnumerable<Exchange> Market()
    {
        var (palace, market) = (core.Feature<PalaceCatalogue>(), core.Feature<PalaceCatalogue>().File.market);
        foreach (var ingredient in palace.Ingredients)
        {
            yield return Exchange.Of("any " + ingredient._id, [(AnyIngredient, 1)], [(ingredient._id, 1)]);
            for (var count = market.least; count <= market.most; count++)
            {
                var coins = count * ingredient.marketValue[0].amount;
                var tokens = Math.Ceiling(Math.Ceiling((double)coins / PalaceCatalogue.CoinsPerToken) * ingredient.tokenMultiplier);
                yield return Exchange.Of($"{count} {ingredient._id} for coins", [(Coins, coins)], [(ingredient._id, count)]);
                yield return Exchange.Of($"{count} {ingredient._id} for tokens", [(Tokens, tokens)], [(ingredient._id, count)]);
            }
        }
    }

    /// <summary>Cooking takes time, but no recipe should need that as its excuse.</summary>
    IEnumerable<Exchange> Kitchen() => core.Feature<PalaceCatalogue>().Recipes.Select(recipe =>
        Exchange.Of(recipe.image_id, recipe.cost.Select(static part => (part.id, (double)part.amount)), Contents(recipe.rewards)));

    /// <summary>Without what can't be exchanged any further, such as pictures and points.</summary>
    IEnumerable<(string Currency, double Amount)> Contents(IEnumerable<RewardAmount> rewards) => rewards.SelectMany(reward =>
        reward.id.StartsWith("prizes.", StringComparison.Ordinal)
            ? Contents(prizes[reward.id["prizes.".Length..]]).Select(gift => (gift.Currency, gift.Amount * reward.amount))
        : reward.id.StartsWith("currency.partial.", StringComparison.Ordinal)
            ? [(reward.id.Replace("partial.", ""), reward.amount / (double)core.Goods.Currencies[reward.id["currency.".Length..]].maxValue)]
        : reward.IsCurrency() || reward.id == AnyIngredient ? [(reward.id, reward.amount)]
        : (IEnumerable<(string Currency, double Amount)>)[]);

    IEnumerable<(string Currency, double Amount)> Contents(PrizeRule prize) => Contents(prize.always)
        .Concat(prize.draws.SelectMany(lots => lots.SelectMany(lot =>
            Contents([lot]).Select(gift => (gift.Currency, Amount: gift.Amount * lot.weight / lots.Sum(static other => other.weight))))))
        .Select(gift => (gift.Currency, gift.Currency == Coins ? gift.Amount * prize.FactorAt(grade) : gift.Amount));
}
