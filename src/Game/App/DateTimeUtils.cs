using System.Globalization;

namespace Zivazo;

public static class DateTimeUtils
{
    /// <summary>How analytics name one edition of an event.</summary>
    public static string DateToSpecialEventAnalytic(string eventId, DateTime date) =>
        $"{eventId}_{ConvertDateToString(date, "yyyyMMdd")}";

    public static string ConvertDateToString(DateTime date, string format) => date.ToString(format, CultureInfo.InvariantCulture);
}
