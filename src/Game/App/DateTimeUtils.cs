using System.Globalization;
using Harbinet.Engine;

namespace Zivazo;

public static class DateTimeUtils
{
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
}
