using Harbinet.Events;

namespace Harbinet.Tests.Events;

public sealed class SeasonTests
{
    [Theory]
    [InlineData(1994, "MCMXCIV")]
    [InlineData(3999, "MMMCMXCIX")]
    [InlineData(4000, "")]
    [InlineData(-1, "")]
    public void NumbersAreWrittenAsTheRomansDid(int number, string roman) => Assert.Equal(roman, LeagueHelper.GetRomanValue(number));
}
