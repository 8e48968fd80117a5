using System.Globalization;
using Harbinet.App;
using Harbinet.Engine;
using Zivazo;

namespace Harbinet.Tests.App;

public sealed class DatesAndDurationsTests
{
    [Theory]
    [InlineData("1.5h", 5_400_000)]
    [InlineData("1h-30m", 5_400_000)]
    [InlineData("-2d", -172_800_000)]
    [InlineData("1d1ms", 86_400_000)]
    [InlineData("250ms3µs", 250)]
    [InlineData("5x10H", 0)]
    [InlineData("99999999999999999999w", 0)]
    [InlineData(null, 0)]
    public void TheBackendsDurationsReadTheSameInFrance(string? text, long milliseconds)
    {
        var own = CultureInfo.CurrentCulture;
        CultureInfo.CurrentCulture = new("fr-FR");
        var read = Harbinet.Sorvel.Duration.Parse(text);
        CultureInfo.CurrentCulture = own;
        Assert.Equal(milliseconds, read.TotalMilliseconds);
    }

    [Theory]
    [InlineData("1m-30S", 90, "1m30s")]
    [InlineData("-2m", -120, "-2m")]
    [InlineData("8d 1s", 691_201, "1w1d1s")]
    [InlineData("soon", 0, "0s")]
    public void TheGamesDurationsAreReadAndWritten(string text, long seconds, string written) =>
        Assert.Equal((seconds, written), (Duration.Parse(text), Duration.ToString(seconds)));

    [Theory]
    [InlineData("2x")]
    [InlineData("1.5h")]
    public void TheGamesDurationsRefuseWhatTheBackendsForgive(string text) => Assert.Throws<FormatException>(() => Duration.Parse(text));

    /// <summary>It would take minutes if each digit were looked at anew.</summary>
    [Fact]
    public void AMillionDigitsOfAServersAreNoDuration()
    {
        var endless = new string('1', 1_000_000);
        Assert.Equal((TimeSpan.Zero, 0), (Harbinet.Sorvel.Duration.Parse(endless), Duration.Parse(endless)));
    }

    [Fact]
    public void AnEventsFirstSecondBelongsToARangeButNotToAnInterval()
    {
        const string start = "2027-03-01T10:00:00.0000000+02:00", end = "2027-03-02T00:00:00Z";
        var first = new DateTime(2027, 3, 1, 8, 0, 0, DateTimeKind.Utc);
        var interval = new SerializedDateTimeInterval { start = start, end = end };

        Assert.True(new DateRange { start = start, end = end }.IsActive(first));
        Assert.False(new DateRange { start = start, end = end }.IsActive(first.AddTicks(-1)));
        Assert.Equal((false, true), (interval.IsInTimeWindow(first), interval.IsInTimeWindow(first.AddTicks(1))));
        DateRange[] open = [new(), new() { start = start }, new() { end = end }];
        Assert.Equal([true, false, true], open.Select(range => range.IsActive(first)));
        Assert.Equal(default, (DateTimeInterval)new SerializedDateTimeInterval { from = end, to = start });
    }

    [Theory]
    [InlineData(5, "5s")]
    [InlineData(3599, "59m 59s")]
    [InlineData(3600, "1h 00m 00s")]
    [InlineData(90_000, "1d 01h 00m")]
    public void ACountDownHasAtMostThreeUnits(int seconds, string text)
    {
        using var stage = new HeadlessStage();
        Assert.Equal(text, DateTimeUtils.GetTimeDifference(TimeSpan.FromSeconds(seconds)));
    }

    [Theory]
    [InlineData("2.10.0", "2.9.5", true)]
    [InlineData("2.9", "2.9.0", false)]
    [InlineData("1.0", "beta", true)]
    public void VersionsCompareByNumbers(string own, string asked, bool suffices) =>
        Assert.Equal(suffices, VersionUtils.AppVersionIsGreaterOrEqualThan(own, asked));
}
