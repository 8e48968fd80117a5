using System.Globalization;

namespace Harbinet.Economy;

public static class DateTimeExtensions
{
    public static string ToIsoString(this DateTime dt) => dt.ToString("O", CultureInfo.InvariantCulture);

    /// <summary>The week's Monday, at the same time of day. A Sunday ends its week.</summary>
    public static DateTime FirstDateOfWeek(this DateTime date) => date.AddDays(-(((int)date.DayOfWeek + 6) % 7));
}
