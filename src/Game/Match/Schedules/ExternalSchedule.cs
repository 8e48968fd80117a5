/*
 * Turns a schedule record into a playable and a visible interval and answers questions about
 * instants. For a repeating schedule, PeriodicSchedule finds the calendar boundaries, Period
 * stands for one repetition, and PartialDateTime completes the ends of the window. IsActive looks
 * at the whole visible span, IsVisible and IsPlayable at the window of the main period, and
 * IsRunning at the span and then at the window around the instant.
 */
namespace Zivazo;

/// <summary>When something is visible and playable: between two instants, perhaps in a window that repeats.</summary>
public sealed partial class ExternalSchedule
{
    readonly SerializedSchedule record;

    public ExternalSchedule(SerializedSchedule record)
    {
        this.record = record;
        // Kind and type are set first, since the windows and Repeating below read them. Blank text
        // gives the default, while a name that the enum lacks throws.
        IterationKind =
            IsBlank(record.iterationKind) ? ScheduleIterationKind.Local : Enum.Parse<ScheduleIterationKind>(record.iterationKind!);
        IterationType =
            IsBlank(record.iterationType) ? ScheduleIterationType.None : Enum.Parse<ScheduleIterationType>(record.iterationType!);
        WindowStart = IsBlank(record.windowStart) ? null : new(record.windowStart!, IterationType);
        WindowEnd = IsBlank(record.windowEnd) ? null : new(record.windowEnd!, IterationType);
        (PreEvent, PostEvent) = (SpanOf(record.preEvent), SpanOf(record.postEvent));
        From = IsBlank(record.from) ? DateTimeInterval.SafeMinValue : record.from.ToDateTime();
        To = IsBlank(record.to) ? DateTimeInterval.SafeMaxValue : record.to.ToDateTime();
        Playability = new(From, To);
        // In a repeating schedule with a window, Period.Window adds the times before and after to
        // each repetition, so they are left out of the whole span here.
        Visibility = HasWindow ? Playability : new(From - PreEvent, To + PostEvent);
        // Without a start date there is no first period to count from; Period then leaves its
        // index at 0.
        PeriodicSchedule = From == DateTimeInterval.SafeMinValue ? null : Repeating(From);
    }

    /// <summary>Never active.</summary>
    public static ExternalSchedule NullSchedule { get; } =
        new(new() { _id = "null_schedule", from = "2000-01-01T00:00:00", to = "2000-01-01T00:00:00" });

    public string? Id => record._id;
    public string? FeatureId => record.featureId;
    public string? FeatureItem => record.featureItem;
    public string? MinVersion => record.minVersion;
    public ScheduleIterationKind IterationKind { get; }
    public ScheduleIterationType IterationType { get; }
    public PartialDateTime? WindowStart { get; }
    public PartialDateTime? WindowEnd { get; }
    public TimeSpan PreEvent { get; }
    public DateTime From { get; }
    public DateTime To { get; }
    public TimeSpan PostEvent { get; }
    public bool HasWindow => WindowStart is not null || WindowEnd is not null;
    public DateTimeInterval Playability { get; }
    public DateTimeInterval Visibility { get; }
    public PeriodicSchedule? PeriodicSchedule { get; }

    bool Repeats => IterationType != ScheduleIterationType.None;

    /// <summary>
    /// Nominal lengths: real months and years vary, so the boundaries of periods come from
    /// GetNthPeriodStart and not from here.
    /// </summary>
    public static TimeSpan IterationSpan(ScheduleIterationType type) => type switch
    {
        ScheduleIterationType.Yearly => TimeSpan.FromDays(365),
        ScheduleIterationType.Monthly => TimeSpan.FromDays(30),
        ScheduleIterationType.Weekly => TimeSpan.FromDays(7),
        ScheduleIterationType.Daily => TimeSpan.FromDays(1),
        ScheduleIterationType.Hourly => TimeSpan.FromHours(1),
        ScheduleIterationType.Minutely => TimeSpan.FromMinutes(1),
        _ => TimeSpan.Zero,
    };

    public bool IsActive(DateTime instant) => Visibility.Contains(instant);

    public bool IsVisible(DateTime instant) => GetMainWindow(instant).Visibility.Contains(instant);

    public bool IsPlayable(DateTime instant) => GetMainWindow(instant).Playability.Contains(instant);

    /// <summary>Active, and inside the window of the repetition that holds the instant.</summary>
    public bool IsRunning(DateTime instant)
    {
        if (!IsActive(instant))
            return false;
        if (!Repeats)
            return true;
        var periods = Repeating(instant);
        // A missing end of the window falls back to the edge of the calendar period. The start is
        // included and the end is not.
        var start = WindowStart?.CompleteWith(instant) ?? periods.GetNthPeriodStart(0);
        return start <= instant && instant < (WindowEnd?.CompleteWith(instant) ?? periods.GetNthPeriodStart(1));
    }

    public Period.TimeWindow GetMainWindow(DateTime instant) => GetMainPeriod(instant).Window;

    /// <summary>The period of the instant, or the next one when its window is no longer visible.</summary>
    public Period GetMainPeriod(DateTime instant)
    {
        var period = GetPeriodForDate(instant);
        // At the very end of its visibility a period still counts. Without repetition the offset
        // has no effect, and the same period comes back.
        return period.Window.Visibility.To < instant ? GetPeriodAfterDate(instant, 1) : period;
    }

    public Period GetPeriodForDate(DateTime instant) => GetPeriodAfterDate(instant, 0);

    /// <summary>
    /// An instant outside From and To is pulled to the nearer bound, so one long before the start
    /// yields the first period and not an earlier one.
    /// </summary>
    public Period GetPeriodAfterDate(DateTime instant, int offset) =>
        Repeats ? PeriodFrom(instant < From ? From : instant > To ? To : instant, offset) : new(From, To, this);

    public Period GetPeriodByIndex(int index)
    {
        // The first period can begin before From: for a weekly schedule from a Wednesday, index 0
        // starts on the Monday two days earlier and index 2 a fortnight after that Monday.
        var first = GetPeriodForDate(From);
        return index == 0 ? first : PeriodFrom(first.Interval.From, index);
    }

    Period PeriodFrom(DateTime start, int number)
    {
        var periods = Repeating(start);
        return new(periods.GetNthPeriodStart(number), periods.GetNthPeriodStart(number + 1), this);
    }

    PeriodicSchedule Repeating(DateTime start) => new(IterationType, start, IterationKind);

    static bool IsBlank(string? text) => string.IsNullOrWhiteSpace(text);

    static TimeSpan SpanOf(string? duration) =>
        IsBlank(duration) ? TimeSpan.Zero : TimeSpan.FromSeconds(Harbinet.App.Duration.Parse(duration!));
}
