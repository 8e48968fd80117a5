/*
 * Parses a date whose leading parts may be missing and completes it from a reference instant. The
 * iteration type decides how much the reference supplies: a yearly definition borrows the year, a
 * minutely one everything but the seconds. ExternalSchedule and Period place the ends of repeating
 * windows this way.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Zivazo;

/// <summary>The end of a date, such as "01T10:00:00Z" for Mondays at ten. An instant supplies the rest.</summary>
public sealed partial class PartialDateTime
{
    readonly string definition;
    readonly ScheduleIterationType iterationType;

    public PartialDateTime(string definition, ScheduleIterationType iterationType)
    {
        (this.definition, this.iterationType) = (definition, iterationType);
        var match = Pattern().Match(definition);
        if (!match.Success)
            throw new ArgumentException($"Definition {definition} is not a valid Partial DateTime");
        (year, month, day, hour, minute, second) = (Read(2), Read(4), Read(6), Read(8), Read(10), Read(11));
        (timezoneHour, timezoneMinute) = (Read(15), Read(16));

        // A missing part reads as 0. Yearly definitions therefore need a month and a day, and
        // monthly ones a day, because DateTime refuses 0 for these.
        int Read(int group) => match.Groups[group].Success ? int.Parse(match.Groups[group].ValueSpan, CultureInfo.InvariantCulture) : 0;
    }

    public int year { get; }
    public int month { get; }
    public int day { get; }
    public int hour { get; }
    public int minute { get; }
    public int second { get; }
    public int timezoneHour { get; }
    public int timezoneMinute { get; }
    public TimeSpan timeZoneSpan => new(timezoneHour, timezoneMinute, 0);

    /// <summary>
    /// The start is included and the end is not. Both are completed from the same instant, so the
    /// start has to come before the end within one period.
    /// </summary>
    public static bool IsInside(PartialDateTime start, PartialDateTime end, DateTime instant) =>
        start.CompleteWith(instant) <= instant && instant < end.CompleteWith(instant);

    public static bool IsInside(string start, string end, DateTime instant, ScheduleIterationType type) =>
        IsInside(new(start, type), new(end, type), instant);

    /// <summary>The reference is read in the definition's zone. Here weeks begin on Sunday.</summary>
    public DateTime CompleteWith(DateTime reference)
    {
        var local = reference.ToUniversalTime() + timeZoneSpan;
        var time = new TimeSpan(hour, minute, second);
        // On a Wednesday, a weekly "01T10:00:00+0200" moves 1 - 3 = -2 days to Monday at 10:00,
        // which is 08:00 in UTC.
        var completed = iterationType switch
        {
            ScheduleIterationType.Yearly => new DateTime(local.Year, month, day) + time,
            ScheduleIterationType.Monthly => new DateTime(local.Year, local.Month, day) + time,
            ScheduleIterationType.Weekly => local.Date.AddDays(day - (int)local.DayOfWeek) + time,
            ScheduleIterationType.Daily => local.Date + time,
            ScheduleIterationType.Hourly => local.Date + new TimeSpan(local.Hour, minute, second),
            ScheduleIterationType.Minutely => local.Date + new TimeSpan(local.Hour, local.Minute, second),
            _ => local,
        };
        return DateTime.SpecifyKind(completed - timeZoneSpan, DateTimeKind.Utc);
    }

    public override string ToString() => definition;

    /// <summary>
    /// The constructor reads the groups by number, so another pair of parentheses would shift them.
    /// Optional parts bind from the left: "30:00Z" gives hour 30 and minute 0, and half past needs
    /// "00:30:00Z". The zone is required.
    /// </summary>
    [GeneratedRegex(@"((\d\d\d\d)-)?((\d\d)-)?((\d\d)T)?((\d\d):)?((\d\d):)?(\d\d)(\.(\d{3,6}))?(Z|\+(\d\d)(\d\d))")]
    private static partial Regex Pattern();
}
