namespace Zivazo;

// Repetitions are counted in French civil time, by a fixed rule that needs no time-zone data.
public sealed partial class ExternalSchedule
{
    public static TimeSpan GetFrenchTimeZoneOffset(DateTime time)
    {
        var utc = time.ToUniversalTime();
        return TimeSpan.FromHours(LastSunday(utc.Year, 3) < utc && utc < LastSunday(utc.Year, 10) ? 2 : 1);
    }

    public static DateTime UtcToFrench(DateTime time) =>
        DateTime.SpecifyKind(time.ToUniversalTime() + GetFrenchTimeZoneOffset(time), DateTimeKind.Unspecified);

    public static DateTime FrenchToUtc(DateTime time) => DateTime.SpecifyKind(time - GetFrenchTimeZoneOffset(time), DateTimeKind.Utc);

    static DateTime LastSunday(int year, int month)
    {
        var last = new DateTime(year, month, 31);
        return last.AddDays(-(int)last.DayOfWeek);
    }
}
