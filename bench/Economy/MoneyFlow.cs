using Harbinet.Robots;

namespace Harbinet.Bench;

/// <summary>Where a player's currencies came from and went, by the ledger.</summary>
/// <param name="Lines">By the part of the game and the currency.</param>
sealed record MoneyFlow(IReadOnlyList<MoneyFlow.Line> Lines)
{
    public const string Matches = "match";

    const string Ingredient = "ingredient.";

    /// <summary>A purchase stands under what was bought, anything else under the beginning of its reason.</summary>
    public static MoneyFlow Of(LocalServer server, Robot robot) => new(server.Run(core => core.Database.Query<(string Reason, string? Sold, string Currency, long Gained, long Spent)>($"""
        select case when purchasable is null then reason else '' end, purchasable, currency, sum(max(change, 0)), sum(max(-change, 0))
        from ledger left join purchases on reason = 'purchase:' || purchases.id where ledger.account = {robot.Id} group by 1, 2, 3
        """).Select(static line => new Line(
            line.Sold ?? line.Reason.Split(':', '_')[0], line.Currency.StartsWith(Ingredient, StringComparison.Ordinal) ? "ingredients" : line.Currency, line.Gained, line.Spent))
        .ToList()));

    /// <summary>Of all coins gained, those that matches paid; their stakes aren't taken off.</summary>
    public double ShareOfMatches => Share(Lines.Where(static line => line.Currency == "coins"), Matches);

    /// <summary>Of the coins gained outside matches.</summary>
    public double CookedShare => Share(Lines.Where(static line => line is { Currency: "coins", Source: not Matches }), "dish");

    public static void Print(IReadOnlyCollection<MoneyFlow> players)
    {
        foreach (var currency in players.SelectMany(static player => player.Lines).GroupBy(static line => line.Currency).OrderBy(static lines => lines.Key))
        {
            Console.WriteLine($"  {currency.Key}: {Sum(static line => line.Gained)}\n  {new string(' ', currency.Key.Length)}  spent on {Sum(static line => line.Spent)}");

            string Sum(Func<Line, long> amount)
            {
                var total = currency.Sum(amount);
                var sources = currency.GroupBy(static line => line.Source, amount).Select(static lines => (Name: lines.Key, Amount: lines.Sum()))
                    .Where(source => source.Amount > total / 200).OrderByDescending(static source => source.Amount);
                return $"{total / players.Count}: {string.Join(", ", sources.Select(source => $"{source.Name} {(double)source.Amount / total:P0}"))}";
            }
        }
    }

    static double Share(IEnumerable<Line> lines, string source) =>
        (double)lines.Where(line => line.Source == source).Sum(static line => line.Gained) / lines.Sum(static line => line.Gained);

    public sealed record Line(string Source, string Currency, long Gained, long Spent);
}
