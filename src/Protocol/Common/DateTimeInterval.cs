namespace Zivazo;

/// <summary>A stretch of time. The default one is empty.</summary>
public readonly record struct DateTimeInterval
{
    /// <summary>Dates outside these are no real ones.</summary>
    public static readonly DateTime SafeMinValue = new(2020, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    /// <inheritdoc cref="SafeMinValue"/>
    public static readonly DateTime SafeMaxValue = new(3020, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    public DateTimeInterval(DateTime from, DateTime to)
    {
        if (from > to)
            throw new ArgumentOutOfRangeException(nameof(from), from, $"An interval can't start after its end, {to:O}.");
        (From, To) = (from, to);
    }

    public DateTime From { get; }

    public DateTime To { get; }

    /// <summary>Neither end is inside.</summary>
    public bool Contains(DateTime instant) => From < instant && instant < To;

    public override string ToString() => $"[{From:O} -> {To:O}]";
}
