using System.Globalization;
using Zivazo;

namespace Harbinet.Tests.Match;

public sealed class ScheduleTests
{
    static DateTime Utc(string text) =>
        DateTime.Parse(text, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal);

    [Theory]
    [InlineData("2024-03-31 00:00", 1)]
    [InlineData("2024-03-31 00:01", 2)]
    [InlineData("2025-10-25 23:59", 2)]
    [InlineData("2025-10-26 00:00", 1)]
    public void SummerLiesStrictlyBetweenTheLastSundaysOfMarchAndOctober(string instant, int hours) =>
        Assert.Equal(TimeSpan.FromHours(hours), ExternalSchedule.GetFrenchTimeZoneOffset(Utc(instant)));

    [Theory]
    [InlineData(ScheduleIterationType.Weekly, "2025-01-12 12:00", 0, "2025-01-05 23:00")]
    [InlineData(ScheduleIterationType.Weekly, "2025-07-13 12:00", 1, "2025-07-13 22:00")]
    [InlineData(ScheduleIterationType.Monthly, "2025-01-31 23:30", 2, "2025-03-31 22:00")]
    [InlineData(ScheduleIterationType.Yearly, "2025-06-01 00:00", 1, "2025-12-31 23:00")]
    [InlineData(ScheduleIterationType.Minutely, "2025-06-01 10:20:30", -1, "2025-06-01 10:19")]
    public void PeriodsBeginByTheFrenchCalendar(ScheduleIterationType type, string start, int number, string expected) =>
        Assert.Equal(Utc(expected), new PeriodicSchedule(type, Utc(start)).GetNthPeriodStart(number));

    [Theory]
    [InlineData("22:00:00+0100", ScheduleIterationType.Daily, "2025-01-10 23:30", "2025-01-11 21:00")]
    [InlineData("10:30Z", ScheduleIterationType.Daily, "2025-01-10 23:30", "2025-01-10 10:00:30")]
    [InlineData("01T10:00:00Z", ScheduleIterationType.Weekly, "2025-01-11 08:00", "2025-01-06 10:00")]
    public void APartialDateIsCompletedInItsOwnZone(string definition, ScheduleIterationType type, string reference, string expected) =>
        Assert.Equal(Utc(expected), new PartialDateTime(definition, type).CompleteWith(Utc(reference)));

    [Fact]
    public void APartialDateNeedsItsZone() =>
        Assert.Throws<ArgumentException>(() => new PartialDateTime("10:30:00", ScheduleIterationType.Daily));

    [Theory]
    [InlineData("2025-01-13 08:30", false, false, 1)]
    [InlineData("2025-01-13 09:30", true, false, 1)]
    [InlineData("2025-01-13 11:00", true, true, 1)]
    [InlineData("2025-01-13 12:30", false, false, 2)]
    public void AWeeklyWindowIsSeenBeforeItOpensAndThenGivesWayToTheNext(string instant, bool isVisible, bool isPlayable, int period)
    {
        var mondays = new ExternalSchedule(new()
        {
            from = "2025-01-06T00:00:00.0000000Z", iterationType = "Weekly",
            windowStart = "01T10:00:00Z", windowEnd = "01T12:00:00Z", preEvent = "1h",
        });
        var at = Utc(instant);

        Assert.Equal((isVisible, isPlayable, isPlayable, period),
            (mondays.IsVisible(at), mondays.IsPlayable(at), mondays.IsRunning(at), mondays.GetMainPeriod(at).Index));
    }
}
