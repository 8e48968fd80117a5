namespace Harbinet.Tests.Economy;

/// <summary>
/// Looks for a chain of exchanges that leaves a player with more of something and less of nothing. "So often each exchange, no currency
/// below zero, the most gain" is a linear programme; the simplex method finds its answer, or that there is none.
/// </summary>
static class GainSearch
{
    const double Nothing = 1e-9;

    /// <returns>Empty when nothing gains.</returns>
    public static IReadOnlyList<string> Find(IReadOnlyList<Exchange> exchanges)
    {
        string[] currencies = [.. exchanges.SelectMany(static exchange => exchange.Changes.Keys).Distinct().Order(StringComparer.Ordinal)];
        var (count, rows) = (exchanges.Count, currencies.Length + 1);
        // A row for each currency, one that bounds the sum, and the gain. A column for each exchange, each row's slack, and the limit.
        var (table, end) = (new double[rows + 1, count + rows + 1], count + rows);
        for (var exchange = 0; exchange < count; exchange++)
        {
            var largest = exchanges[exchange].Changes.Values.Max(Math.Abs);
            for (var row = 0; row < currencies.Length; row++)
            {
                table[row, exchange] = -exchanges[exchange].Changes.GetValueOrDefault(currencies[row]) / largest;
                table[rows, exchange] -= table[row, exchange];
            }

            table[rows - 1, exchange] = 1;
        }

        var basis = Enumerable.Range(count, rows).ToArray();
        for (var row = 0; row < rows; row++)
            table[row, basis[row]] = 1;
        table[rows - 1, end] = 1;

        // Always the first column that gains, and the first of equal rows, or it could go round for ever.
        while (Enumerable.Range(0, end).Cast<int?>().FirstOrDefault(column => table[rows, column!.Value] > Nothing) is { } column)
        {
            var row = Enumerable.Range(0, rows).Where(row => table[row, column] > Nothing)
                .MinBy(row => (table[row, end] / table[row, column], basis[row]));
            Pivot(table, row, column);
            basis[row] = column;
        }

        return table[rows, end] > -Nothing
            ? []
            : [.. basis.Index().Where(entry => entry.Item < count && table[entry.Index, end] > Nothing)
                .Select(entry => exchanges[entry.Item].Name).Order(StringComparer.Ordinal)];
    }

    static void Pivot(double[,] table, int row, int column)
    {
        var (rows, columns, pivot) = (table.GetLength(0), table.GetLength(1), table[row, column]);
        for (var i = 0; i < columns; i++)
            table[row, i] /= pivot;
        for (var other = 0; other < rows; other++)
            if (other != row && table[other, column] is not 0 and var factor)
                for (var i = 0; i < columns; i++)
                    table[other, i] -= factor * table[row, i];
    }
}
