using System.Globalization;

namespace Zivazo;

public static class DateTimeUtils
{
    const string dayLetterKey = "day_letter";
    const string hourLetterKey = "hour_letter";
    const string minuteLetterKey = "minute_letter";
    const string secondLetterKey = "second_letter";

    // Asked each time: the player may change the language.
    static char dayLetter => Letter(dayLetterKey, 'd');
    static char hourLetter => Letter(hourLetterKey, 'h');
    static char minuteLetter => Letter(minuteLetterKey, 'm');
    static char secondLetter => Letter(secondLetterKey, 's');

    /// <summary>
    /// A date in the given form or any usual one, in UTC; without a zone it counts as local time. Nothing gives the
    /// minimum date, and what can't be read the year 2020, after an error in the log.
    /// </summary>
    public static DateTime ParseStringToDate(string? value, string format)
    {
        if (string.IsNullOrEmpty(value))
            return DateTime.MinValue;
        foreach (var exact in (ReadOnlySpan<string>)[format, "O", "yyyy-MM-dd"])
            if (DateTime.TryParseExact(value, exact, CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind, out var date))
                return date.ToUniversalTime();
        if (DateTime.TryParse(value, CultureInfo.CurrentCulture, DateTimeStyles.RoundtripKind, out var any))
            return any.ToUniversalTime();
        Log.Error("Cannot parse as date " + value + ", with format " + format);
        return DateTimeInterval.SafeMinValue;
    }

    /// <summary>How analytics name one edition of an event.</summary>
    public static string DateToSpecialEventAnalytic(string eventId, DateTime date) =>
        $"{eventId}_{ConvertDateToString(date, "yyyyMMdd")}";

    public static string ConvertDateToString(DateTime date, string format) => date.ToString(format, CultureInfo.InvariantCulture);

    /// <summary>In local time.</summary>
    public static DateTime UnixTimestampToDateTime(double seconds) => UnixTimestampToDateTimeUTC(seconds).ToLocalTime();

    public static DateTime UnixTimestampToDateTimeUTC(double seconds) => DateTime.UnixEpoch.AddSeconds(seconds);

    /// <summary>A date that isn't marked as universal counts as local.</summary>
    public static double DateTimeToUnixTimestamp(DateTime date) => (date.ToUniversalTime() - DateTime.UnixEpoch).TotalSeconds;

    /// <summary>In local time.</summary>
    public static DateTime JavaTimestampToDateTime(double milliseconds) => DateTime.UnixEpoch.AddMilliseconds(milliseconds).ToLocalTime();

    public static double DateTimeToJavaTimestamp(DateTime date) => (date.ToUniversalTime() - DateTime.UnixEpoch).TotalMilliseconds;

    /// <summary>Midnight of the latest such day, the date's own included.</summary>
    public static DateTime StartOfWeek(this DateTime date, DayOfWeek firstDay) => date.Date.AddDays(-((date.DayOfWeek - firstDay + 7) % 7));

    /// <summary>The same time on the next such day, the start's own included.</summary>
    public static DateTime GetNextWeekday(DateTime start, DayOfWeek day) => start.AddDays((day - start.DayOfWeek + 7) % 7);

    /// <summary>A count-down in at most three units: 2d 05h 07m, 3h 05m 09s, 45s.</summary>
    public static string GetTimeDifference(TimeSpan span) => span.Duration() switch
    {
        { Days: > 0 } => $"{span.Days}{dayLetter} {span.Hours:00}{hourLetter} {span.Minutes:00}{minuteLetter}",
        { Hours: > 0 } => $"{span.Hours}{hourLetter} {span.Minutes:00}{minuteLetter} {span.Seconds:00}{secondLetter}",
        { Minutes: > 0 } => $"{span.Minutes}{minuteLetter} {span.Seconds:00}{secondLetter}",
        _ => $"{span.Seconds}{secondLetter}",
    };

    static char Letter(string key, char otherwise) => key.GetLocalization() is { Length: > 0 } text ? text[0] : otherwise;
}
