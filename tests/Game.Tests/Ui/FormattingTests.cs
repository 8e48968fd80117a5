using Zivazo;

namespace Harbinet.Tests.Ui;

public class FormattingTests
{
    [Theory]
    [InlineData("1.00:00:00", TimeFormatType.AutoFormatLegacy, "24:00:00")]
    [InlineData("1.00:00:01", TimeFormatType.AutoFormatLegacy, "1d 00h 00m")]
    [InlineData("03:05:09", TimeFormatType.AutoFormatLegacy, "03:05:09")]
    [InlineData("2.05:07:10", TimeFormatType.Auto6Letters, "2d 05h 07m")]
    [InlineData("12:05:09", TimeFormatType.Auto6Letters, "12h 05m 09s")]
    [InlineData("03:05:09", TimeFormatType.Auto6Letters, "3h 05m 09s")]
    [InlineData("00:10:00", TimeFormatType.Auto6Letters, "10m 00s")]
    [InlineData("00:09:59", TimeFormatType.Auto6Letters, "9m 59s")]
    [InlineData("00:00:59", TimeFormatType.Auto6Letters, "59s")]
    [InlineData("00:00:09.9", TimeFormatType.Auto6Letters, "9s")]
    [InlineData("1.06:00:00", TimeFormatType.Auto4Letters, "24H 00M")]
    [InlineData("23:59:59", TimeFormatType.Auto4Letters, "23h 59m ")]
    [InlineData("00:15:09", TimeFormatType.Auto4Letters, "15m 09s")]
    [InlineData("2.05:07:10", TimeFormatType.Adaptive4Numbers, "2d 05h ")]
    [InlineData("03:05:09", TimeFormatType.Adaptive4Numbers, "3h 05m ")]
    public void RemainingTimes(string span, TimeFormatType format, string expected) =>
        Assert.Equal(expected, TimeSpan.Parse(span).ToTimerFormat(format));

    [Theory]
    [InlineData(0, "")]
    [InlineData(59, "59 m")]
    [InlineData(60, "1 h")]
    [InlineData(90, "90 m")]
    [InlineData(1440, "1 d")]
    [InlineData(1500, "25 h")]
    public void DurationsTakeTheLargestWholeUnit(long minutes, string expected) =>
        Assert.Equal(expected, minutes.ParseDurationFromAmount());

    [Fact]
    public void CountsAddUpWithoutZeros()
    {
        Dictionary<string, long> had = new() { ["coins"] = 10, ["gems"] = 4 }, has = new() { ["coins"] = 15, ["gems"] = 4, ["keys"] = 1 };
        Assert.Equal(new() { ["coins"] = 5, ["keys"] = 1 }, had.GetDeltaDictionary(has));
        Assert.Equal(new() { ["coins"] = -5, ["keys"] = -1 }, has.GetDeltaDictionary(had));
        Assert.Equal(new() { ["gems"] = 4 }, had.Sum(new() { ["coins"] = -10 }));
        Assert.Null(new Dictionary<string, int> { ["coins"] = 1 }.GetDeltaDictionary(new() { ["coins"] = 1 }));
        Assert.Equal(new() { ["b"] = 3 }, new[] { ("a", 2), ("b", 3), ("a", -2) }.ToSafeDictionary(item => item.Item1, item => item.Item2));
    }
}
