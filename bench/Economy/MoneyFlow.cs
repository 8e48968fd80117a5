using Harbinet.Server;
using Harbinet.Server.Store;

namespace Harbinet.Bench;

/// <summary>Where a player's currencies came from and went.</summary>
/// <param name="Lines">By the part of the game and the currency.</param>
sealed record MoneyFlow(IReadOnlyList<MoneyFlow.Line> Lines)
{
    public const string Matches = "match";

    /// <summary>Of all coins gained, those that matches paid; their stakes aren't taken off.</summary>
    public double ShareOfMatches => Share(Lines.Where(static line => line.Currency == "coins"), Matches);

    /// <summary>The restaurant's share in the coins gained outside matches.</summary>
    public double CookedShare => Share(Lines.Where(static line => line is { Currency: "coins", Source: not Matches }), "dish");

    public static void Print(IReadOnlyCollection<MoneyFlow> players)
    {
        foreach (var currency in players.SelectMany(static player => player.Lines)
            .GroupBy(static line => line.Currency).OrderBy(static lines => lines.Key))
        {
            Console.WriteLine($"  {currency.Key}: {Sum(static line => line.Gained)}\n  {new string(' ', currency.Key.Length)}  spent on {Sum(static line => line.Spent)}");

            string Sum(Func<Line, long> amount)
            {
                var total = currency.Sum(amount);
                var sources = currency.GroupBy(static line => line.Source, amount)
                    .Select(static lines => (Name: lines.Key, Amount: lines.Sum()))
                    .Where(source => source.Amount > total / 200).OrderByDescending(static source => source.Amount);
                return $"{total / players.Count}: {string.Join(", ", sources.Select(source => $"{source.Name} {(double)source.Amount / total:P0}"))}";
            }
        }
    }

    static double Share(IEnumerable<Line> lines, string source) =>
        (double)lines.Where(line => line.Source == source).Sum(static line => line.Gained) / lines.Sum(static line => line.Gained);

    public sealed record Line(string Source, string Currency, long Gained, long Spent);
}

/// <summary>Notes all of it while a server with one player runs. The ledger draws its older lines together.</summary>
sealed class CashBook : Feature
{
    const string Ingredient = "ingredient.";

    readonly Dictionary<(string Source, string Currency), (long Gained, long Spent)> sums = [];
    readonly List<BalanceChanged> ofPurchase = [];

    public MoneyFlow Flow =>
        new([.. sums.Select(static sum => new MoneyFlow.Line(sum.Key.Source, sum.Key.Currency, sum.Value.Gained, sum.Value.Spent))]);

    /// <summary>A purchase stands under what was bought, anything else under the beginning of its reason.</summary>
    protected override void SetUp(Setup setup)
    {
        setup.On<BalanceChanged>(changed =>
        {
            if (changed.Reason.StartsWith("purchase:", StringComparison.Ordinal))
                ofPurchase.Add(changed);
            else
                Note(changed.Reason.Split(':', '_')[0], changed);
        });
        setup.On<Purchased>(purchased =>
        {
            ofPurchase.ForEach(changed => Note(purchased.Purchasable.id, changed));
            ofPurchase.Clear();
        });
    }

    void Note(string source, BalanceChanged changed)
    {
        var key = (source, changed.Currency.StartsWith(Ingredient, StringComparison.Ordinal) ? "ingredients" : changed.Currency);
        var ((gained, spent), change) = (sums.GetValueOrDefault(key), changed.After - changed.Before);
        sums[key] = (gained + Math.Max(change, 0), spent + Math.Max(-change, 0));
    }
}
