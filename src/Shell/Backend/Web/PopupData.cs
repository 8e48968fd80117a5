using System.Globalization;

namespace Harbinet.PopupToolbox;

/// <summary>A notice of the popup service. Each kind derives a record with fields of its own.</summary>
public class PopupData
{
    public string name = "";
    public string type = "";
    public string title = "";
    public string text = "";
    public Interval active;
    public Button[] buttons = [];

    public readonly record struct Button(string key, string text, int timeout, string action);
}

/// <summary>From one moment until before another, perhaps only at certain hours and on certain days.</summary>
public struct Interval
{
    static readonly string[] WeekDays = ["sun", "mon", "tue", "wed", "thu", "fri", "sat"];

    public string? from;
    public string? to;
    public TimeInterval[]? time;
    public string[]? weekDays;

    public readonly void Deconstruct(out DateTime start, out DateTime end, out bool valid)
    {
        var hasStart = TryRead(from, out start);
        valid = TryRead(to, out end) && hasStart && start < end;
    }

    public readonly void Deconstruct(out DateTime start, out DateTime end) => (start, end, _) = this;

    /// <summary>Of several daily ranges only the first counts.</summary>
    public readonly bool Contains(DateTime moment)
    {
        var (start, end, valid) = this;
        return valid && start <= moment && moment < end
            && (time is not [var daily, ..] || daily.Contains(moment.TimeOfDay))
            && (weekDays is not [_, ..] || weekDays.Contains(WeekDays[(int)moment.DayOfWeek]));
    }

    static bool TryRead(string? text, out DateTime date) =>
        DateTime.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal, out date);
}

/// <summary>Hours of the day; when <c>to</c> is the earlier one, they run across midnight.</summary>
public readonly record struct TimeInterval(string? from, string? to)
{
    public bool Contains(TimeSpan timeOfDay)
    {
        if (!TimeSpan.TryParse(from, out var start) || !TimeSpan.TryParse(to, out var end))
            return false;
        var (hasBegun, isOver) = (timeOfDay >= start, timeOfDay >= end);
        return end < start ? hasBegun || !isOver : hasBegun && !isOver;
    }
}

public static class PopupExtensions
{
    public static IEnumerable<T> Active<T>(this IEnumerable<T> popups, DateTime moment) where T : PopupData =>
        popups.Where(popup => popup.active.Contains(moment));
}
