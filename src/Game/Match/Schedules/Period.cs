/*
 * Pairs the interval of one repetition with its schedule and derives from them its index and, at
 * each read, the window in which it is playable and visible.
 */
namespace Zivazo;

/// <summary>One repetition of a schedule.</summary>
public sealed class Period
{
    public Period(DateTime start, DateTime end, ExternalSchedule schedule)
    {
        (Interval, Schedule) = (new(start, end), schedule);
        // A daily period that starts 72 hours after the first gets index 3. Without repetition the
        // span would be zero and can't be divided by, so the index stays 0.
        if (schedule.PeriodicSchedule is { IterationType: not ScheduleIterationType.None } periods)
            Index = (int)((start - periods.GetNthPeriodStart(0)).Ticks / periods.PeriodSpan.Ticks);
    }

    public DateTimeInterval Interval { get; }
    public ExternalSchedule Schedule { get; }

    /// <summary>Counted from the schedule's first period.</summary>
    public int Index { get; }

    public TimeWindow Window
    {
        get
        {
            if (Schedule.IterationType == ScheduleIterationType.None)
                return new(Schedule.Playability, Schedule.Visibility);
            if (!Schedule.HasWindow)
                return new(Interval, Interval);
            // A weekly period starts on Monday at French midnight, still Sunday in UTC, so
            // "01T10:00:00Z" adds one day and lands on that Monday.
            var start = Schedule.WindowStart?.CompleteWith(Interval.From) ?? Interval.From;
            var end = Schedule.WindowEnd?.CompleteWith(Interval.From) ?? Interval.To;
            return new(new(start, end), new(start - Schedule.PreEvent, end + Schedule.PostEvent));
        }
    }

    public sealed record TimeWindow(DateTimeInterval Playability, DateTimeInterval Visibility);
}
