using System.Globalization;

namespace Zivazo;

/// <summary>A time window as the backend writes it. Its first and its last moment belong to it.</summary>
public class DateRange
{
    public string? start;
    public string? end;

    DateTime parsedStart;
    DateTime parsedEnd;

    /// <summary>Universal time where the text names its zone, else local time; the minimum date where it can't be read.</summary>
    public DateTime Start => parsedStart != default ? parsedStart : parsedStart = ParseStringToDate(start);

    /// <inheritdoc cref="Start"/>
    public DateTime End => parsedEnd != default ? parsedEnd : parsedEnd = ParseStringToDate(end);

    /// <summary>By the device's clock.</summary>
    public bool IsActive() => IsActive(DateTime.UtcNow);

    /// <summary>A range without dates is always active, one without an end never.</summary>
    public bool IsActive(DateTime now) =>
        (string.IsNullOrEmpty(start) && string.IsNullOrEmpty(end)) || (this.StartUtc() <= now && now <= this.EndUtc());

    public static DateTime ParseStringToDate(string? text)
    {
        if (DateTime.TryParseExact(text, ["O", "yyyy-MM-dd"], CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal, out var date))
            return date;
        return DateTime.TryParse(text, CultureInfo.CurrentCulture, DateTimeStyles.AdjustToUniversal, out date) ? date : DateTime.MinValue;
    }
}

public static class DateRangeExtension
{
    public static DateTime StartUtc(this DateRange range) => range.Start.ToUniversalTime();

    public static DateTime EndUtc(this DateRange range) => range.End.ToUniversalTime();
}

/// <summary>A named stretch of a larger window.</summary>
public class TimeWindowPhase : DateRange
{
    public string? id;

    public string? Id => id;
}

/// <summary>The schedule of an offer or an event.</summary>
public class TimeWindow : DateRange
{
    public TimeWindowPhase[]? phases;

    public TimeWindowPhase[] Phases => phases ?? [];

    /// <summary>The first one that is active by the device's clock.</summary>
    public TimeWindowPhase? CurrentPhase => Array.Find(Phases, static phase => phase.IsActive());
}
