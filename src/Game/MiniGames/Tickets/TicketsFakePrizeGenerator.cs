using Harbinet.Economy;
using static Harbinet.MiniGames.TicketFakePrizeConfig;
using static Harbinet.MiniGames.TicketSectionClickedEvent;
using static Zivazo.ScratchTicketHelper;

namespace Harbinet.MiniGames;

/// <summary>
/// What lies under the tickets that weren't chosen, and the most that a ticket can hold. The server draws the
/// real prizes from the same tables.
/// </summary>
public sealed class TicketsFakePrizeGenerator
{
    const int Unset = -1;

    TicketData[] ticketData = [];
    int gradeOfData = Unset;

    /// <summary>One or two currencies: coins first.</summary>
    /// <param name="division">The averages go by the player's grade instead.</param>
    public Currency[] GenerateFakePrize(int division, TicketSection section, CurrencyType[] excludedCurrencyTypes)
    {
        var data = DataOf(TicketConfigs.ConvertEnum(section));
        NormalizeProbability(out var weights, out var categories, excludedCurrencyTypes, data.masterValues);
        var held = GetExtractedCurrency(weights, categories);
        CurrencyFakePrize coins = new(data.coinAverage, data.coinValues), tokens = new(data.tokenAverage, data.tokenValues);
        Currency Draw(CurrencyType type) => new(type.ToString(), (type == CurrencyType.Coins ? coins : tokens).GetExtractedValue(0));
        return held == CurrencyType.XP ? [Draw(CurrencyType.Coins), Draw(CurrencyType.Tokens)] : [Draw(held)];
    }

    public RuzuraDeze.Currencies GetMaxExtractions(ScratchTicketType ticketType)
    {
        var data = DataOf(ticketType);
        return new(Highest(data.coinValues, data.coinAverage), Highest(data.tokenValues, data.tokenAverage), experience: 0);

        static long Highest(WeightValue[] values, long average) => (long)(values.Max(static row => row.value) * average);
    }

    /// <summary>Shares the weight of what is excluded among the rest. XP stands for both currencies together.</summary>
    public static void NormalizeProbability(
        out List<float> weights, out List<CurrencyType> categories, CurrencyType[] excluded, MasterWeightValue[] masterValues)
    {
        if (excluded.Length > 3)
            throw new ArgumentException("Can't exclude everything!", nameof(excluded));
        weights = [.. masterValues.Select(static row => row.weight)];
        categories = [.. masterValues.Select(static row =>
            row.value is { HasCoins: true, HasTokens: true } ? CurrencyType.XP
                : row.value.HasCoins ? CurrencyType.Coins : CurrencyType.Tokens)];
        foreach (var type in excluded)
        {
            var place = categories.IndexOf(type);
            var share = weights[place] / (weights.Count - 1);
            weights.RemoveAt(place);
            categories.RemoveAt(place);
            for (var i = 0; i < weights.Count; i++)
                weights[i] += share;
        }
    }

    public static CurrencyType GetExtractedCurrency(List<float> weights, List<CurrencyType> categories) =>
        WeightedDraw.IndexOf(Chance.Shared.NextSingle(), weights) is >= 0 and var place
            ? categories[place]
            : throw new ArgumentException("General Probability does not add up to 1", nameof(weights));

    TicketData DataOf(ScratchTicketType type)
    {
        Initialize();
        return Array.Find(ticketData, data => data.type == type)!;
    }

    /// <summary>Anew for another grade, which the server's prizes follow too.</summary>
    void Initialize()
    {
        var grade = ServiceLocator.RuzuraDeze?.Grade ?? 0;
        if (grade == gradeOfData)
            return;
        var config = ServiceLocator.MainConfig.ticketsFakePrizeConfig;
        ticketData = [.. TypeToShortcodeMap.Select(entry =>
        {
            var (average, prize) = (config.GetAverageValues(entry.Value), config[entry.Value]);
            return new TicketData(entry.Value, entry.Key,
                TicketsAverageValues.At(average.Coins, grade), TicketsAverageValues.At(average.Tokens, grade),
                prize.coinsPrizeDistribution, prize.tokensPrizeDistribution, prize.master);
        })];
        gradeOfData = grade;
    }

    public sealed record TicketData(
        string shortcode, ScratchTicketType type, long coinAverage, long tokenAverage,
        WeightValue[] coinValues, WeightValue[] tokenValues, MasterWeightValue[] masterValues);

    /// <summary>One currency's draw.</summary>
    public readonly record struct CurrencyFakePrize(long currencyAverage, WeightValue[]? values)
    {
        /// <param name="league">The average already goes by it.</param>
        public long GetExtractedValue(long league) =>
            (values ?? throw new ArgumentException("Not initialized"))[GetProbabilityIndex(Chance.Shared.NextSingle())].Of(currencyAverage);

        public int GetProbabilityIndex(float draw) =>
            WeightedDraw.IndexOf(draw, (values ?? []).Select(static row => row.weight)) is >= 0 and var place
                ? place
                : throw new ArgumentException("Probability does not add up to 1");
    }
}

public static class TicketsFakePrizeConfigExtension
{
    extension(TicketsFakePrizeConfig config)
    {
        public TicketsAverageValues LowAvgValues => AverageOf("ScratchTicketLow");

        public TicketsAverageValues MediumAvgValues => AverageOf("ScratchTicketMedium");

        public TicketsAverageValues HighAvgValues => AverageOf("ScratchTicketHigh");

        /// <summary>How many pieces make a free low ticket.</summary>
        public long MatchesForLowTicket => ServiceLocator.MainConfig.freeTickets.matchesForLowTicket;

        public TicketsAverageValues GetAverageValues(string shortCode) => shortCode switch
        {
            "ScratchTicketLow" => config.LowAvgValues,
            "ScratchTicketMedium" => config.MediumAvgValues,
            _ => config.HighAvgValues,
        };
    }

    static TicketsAverageValues AverageOf(string ticket) =>
        Services.Get<ISorvelConfig>().GetCachedConfig<TicketsAverageValues>(ticket)
        ?? throw new ConfigNotFoundException("ticketsAverage." + ticket);
}
