namespace Harbinet.Server.Store;

/// <summary>How often a player has bought what. A period that is over counts as nothing, so reading never has to write.</summary>
public sealed class PurchaseCounts
{
    public Dictionary<string, Count> counts = [];

    /// <summary>Begins anew, as if it had never been bought.</summary>
    public void Reset(SaleEntry entry) => counts.Remove(entry.CountKey);

    /// <summary>Lets the running period end earlier.</summary>
    public void Shorten(SaleEntry entry, TimeSpan by)
    {
        if (counts.GetValueOrDefault(entry.CountKey) is { ends: { } end } count)
            counts[entry.CountKey] = count with { ends = end - by };
    }

    internal DateTime? LastRepeatOf(SaleEntry entry) => counts.GetValueOrDefault(entry.CountKey)?.repeat;

    /// <summary>A period that would last longer than a whole one was begun while the clock ran ahead.</summary>
    internal Count? Running(SaleEntry entry, DateTime now, DateTime? repeat) =>
        counts.GetValueOrDefault(entry.CountKey) is { } count
        && !(count.ends <= now || count.ends > entry.EndOfPeriod(now)) && count.repeat == repeat
            ? count
            : null;

    internal void Add(SaleEntry entry, int amount, DateTime now, DateTime? repeat)
    {
        var count = Running(entry, now, repeat) ?? new(0, entry.EndOfPeriod(now), repeat);
        counts[entry.CountKey] = count with { bought = count.bought + amount };
    }

    /// <param name="repeat">The start of the repeating window in which they were bought.</param>
    public sealed record Count(int bought, DateTime? ends, DateTime? repeat);
}
