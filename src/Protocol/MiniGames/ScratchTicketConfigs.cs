using Harbinet.Foundation;
using Zivazo;

namespace Harbinet.MiniGames;

/// <summary>
/// What scratch tickets can hold. Server and games draw by it: one the prizes, the others what lies under the tickets beside them.
/// </summary>
[ConfigType("ticketsPrizeConfig")]
public sealed class TicketsFakePrizeConfig : ConfigObject
{
    public TicketFakePrizeConfig[] prizes = [];

    /// <param name="shortCode">The ticket's short code, in capitals or not.</param>
    public TicketFakePrizeConfig this[string shortCode] =>
        prizes.First(prize => prize.vgShortCode.Equals(shortCode, StringComparison.OrdinalIgnoreCase));
}

public sealed class TicketFakePrizeConfig
{
    public string vgShortCode = "";

    /// <summary>Sells other symbols for tickets of this kind.</summary>
    public string changeSymbolPurchasableId = "";

    /// <summary>What the kind's average is multiplied by.</summary>
    public WeightValue[] coinsPrizeDistribution = [];
    public WeightValue[] tokensPrizeDistribution = [];

    /// <summary>Which currencies a prize holds.</summary>
    public MasterWeightValue[] master = [];

    /// <param name="weight">The rows of a list add up to 1.</param>
    public readonly record struct WeightValue(float weight, float value)
    {
        /// <summary>Halves go to the even number.</summary>
        public long Of(long average) => (int)MathF.Round(value * average);
    }

    public readonly record struct MasterWeightValue(float weight, MasterInternalValue value);

    /// <summary>1 for a currency that is there.</summary>
    public readonly record struct MasterInternalValue(int coins, int tokens)
    {
        public bool HasCoins => coins == 1 || tokens != 1;

        public bool HasTokens => tokens == 1 || coins != 1;
    }
}

/// <summary>The worth of an average prize, by the player's grade. Named after the ticket.</summary>
[ConfigType("ticketsAverage")]
public sealed class TicketsAverageValues : ConfigObject
{
    public long[] Coins = [];
    public long[] Tokens = [];

    public static long At(long[] byGrade, int grade) => byGrade.Nearest(grade);
}

/// <summary>A draw from rows whose weights add up to 1.</summary>
public static class WeightedDraw
{
    const float RoundingError = 1e-4f;

    /// <returns>The row that a number from 0 to 1 falls on; -1 when the weights stop before it.</returns>
    public static int IndexOf(float draw, IEnumerable<float> weights)
    {
        var (sum, last) = (0f, -1);
        foreach (var weight in weights)
        {
            last++;
            sum += weight;
            if (draw < sum)
                return last;
        }

        // Sums of fractions may end a little below 1.
        return MathF.Abs(1 - sum) < RoundingError ? last : -1;
    }
}
