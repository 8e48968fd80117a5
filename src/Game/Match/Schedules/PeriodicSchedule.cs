/*
 * Finds where calendar periods begin by taking the start time to French civil time, cutting it
 * down to the unit, stepping n units and converting the result back to UTC.
 */
namespace Zivazo;

/// <summary>
/// ExternalSchedule parses the record's text into these members, so renaming one breaks the
/// schedules that use its name.
/// </summary>
public enum ScheduleIterationType
{
    None = 0,
    Yearly = 1,
    Monthly = 2,
    Weekly = 3,
    Daily = 4,
    Hourly = 5,
    Minutely = 6,
}

public enum ScheduleIterationKind
{
    Local = 0,
    Utc = 1,
}

/// <summary>Calendar periods, numbered from the one that holds the start time. Weeks begin on Monday.</summary>
public sealed record PeriodicSchedule(
    ScheduleIterationType IterationType, DateTime StartTime, ScheduleIterationKind IterationKind = default)
{
    public TimeSpan PeriodSpan => ExternalSchedule.IterationSpan(IterationType);

    public DateTime GetNthPeriodStart(int n)
    {
        // Stepping in French time keeps days beginning at midnight when the clocks change. From a
        // Wednesday, (3 + 6) % 7 = 2 days lead back to Monday, and n = 1 gives 7 - 2 = 5 days
        // ahead.
        var start = ExternalSchedule.UtcToFrench(StartTime);
        return ExternalSchedule.FrenchToUtc(IterationType switch
        {
            ScheduleIterationType.Yearly => new DateTime(start.Year, 1, 1).AddYears(n),
            ScheduleIterationType.Monthly => new DateTime(start.Year, start.Month, 1).AddMonths(n),
            ScheduleIterationType.Weekly => start.Date.AddDays(7 * n - ((int)start.DayOfWeek + 6) % 7),
            ScheduleIterationType.Daily => start.Date.AddDays(n),
            ScheduleIterationType.Hourly => start.Date.AddHours(start.Hour + n),
            ScheduleIterationType.Minutely => start.Date.AddHours(start.Hour).AddMinutes(start.Minute + n),
            _ => start,
        });
    }
}
