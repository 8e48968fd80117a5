using Harbinet.Foundation;
using Harbinet.Sorvel;

namespace Harbinet.Server;

/// <summary>When something repeats, and for whom it is open.</summary>
public sealed class CalendarEntry
{
    /// <summary>
    /// More than four years of months, so that every length of a month and a leap day are among them. Other periods are all alike.
    /// </summary>
    int CheckedEditions => everyMonths > 0 ? 60 : 1;

    /// <summary>Where the first edition starts. The others start at the same hour, and with months on the same day.</summary>
    public DateTime first;

    /// <summary>A duration.</summary>
    public string every = "";

    /// <summary>In place of <see cref="every"/>.</summary>
    public int everyMonths;

    /// <summary>A duration. Without it an edition runs until the next one starts.</summary>
    public string lasts = "";

    /// <summary>How long before its start an edition is shown.</summary>
    public string announce = "";

    /// <summary>How long after its end prizes can be collected.</summary>
    public string collect = "";

    /// <summary>Texts that the editions take in turn.</summary>
    public string[] variants = [];

    /// <summary>The feature switch that the player needs.</summary>
    [Stored("switch")] public string feature = "";

    /// <summary>The table-unlock points that the player needs.</summary>
    public long opensAt;

    internal string? Problem =>
        first == default || first.Year >= 9000 ? "it needs a \"first\" before the year 9000"
        : (Duration.Parse(every) > TimeSpan.Zero) == (everyMonths > 0) ? "it repeats \"every\" so long, or after \"everyMonths\""
        : everyMonths > 0 && first.Day > 28 ? "not every month has such a day"
        : new[] { lasts, announce, collect }.Any(text => text != "" && Duration.Parse(text) <= TimeSpan.Zero)
            ? "one of its spans is no duration"
        : opensAt < 0 ? "points can't be negative"
        : Enumerable.Range(0, CheckedEditions).Any(number => Edition("", number).Gone > Edition("", number + 1).Announced)
            ? "what it announces, lasts and collects is longer than its period"
        : null;

    internal Edition Edition(string name, int number)
    {
        var start = StartOf(number);
        var end = lasts == "" ? StartOf(number + 1) : start + Duration.Parse(lasts);
        // What was before the first edition, by the dates of today, has one too.
        var variant = variants is [] ? "" : variants[Math.Abs(number % variants.Length)];
        return new(name, number, variant, start - Duration.Parse(announce), start, end, end + Duration.Parse(collect));
    }

    /// <summary>The edition that isn't gone yet, else the next.</summary>
    internal Edition At(string name, DateTime now)
    {
        var periods = everyMonths > 0
            ? ((now.Year - first.Year) * 12 + now.Month - first.Month) / everyMonths
            : (now - first).Ticks / Duration.Parse(every).Ticks;
        var number = (int)Math.Max(0, periods - 1);
        while (Edition(name, number).Gone <= now)
            number++;
        return Edition(name, number);
    }

    DateTime StartOf(int number) => everyMonths > 0 ? first.AddMonths(number * everyMonths) : first + number * Duration.Parse(every);
}
