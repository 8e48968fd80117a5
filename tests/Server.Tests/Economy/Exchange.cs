namespace Harbinet.Tests.Economy;

/// <summary>
/// Something that a player can do at any time and as often as there is enough to pay for it. Chances count with their average.
/// </summary>
/// <param name="Changes">What it gives, and below zero what it takes, by currency.</param>
sealed record Exchange(string Name, IReadOnlyDictionary<string, double> Changes)
{
    public static Exchange Of(
        string name, IEnumerable<(string Currency, double Amount)> takes, IEnumerable<(string Currency, double Amount)> gives) =>
        new(name, takes.Select(static cost => (cost.Currency, Amount: -cost.Amount)).Concat(gives)
            .GroupBy(static change => change.Currency, static change => change.Amount)
            .ToDictionary(static same => same.Key, static same => same.Sum()));
}
