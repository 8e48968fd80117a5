using Harbinet.Server.Tables;

namespace Harbinet.Tests;

public sealed class EveningTests
{
    [Fact]
    public void AfterAShortEveningInBadWeatherTheBooksBalanceAndTheSameSeedTellsTheSameStory()
    {
        var report = Evening.Run(seed: 1, robots: 12, TimeSpan.FromMinutes(6), evenings: 1);
        Assert.Empty(report.Faults);
        Assert.All([report.Entries, report.Prizes, report.Purchases, report.Cuts], count => Assert.True(count >= 5, report.ToString()));
        Assert.Equivalent(report, Evening.Run(seed: 1, robots: 12, TimeSpan.FromMinutes(6), evenings: 1));
    }

    [Fact]
    public void APrizeThatIsPaidTwiceIsFound() =>
        Assert.Contains(Evening.Run(seed: 1, robots: 8, TimeSpan.FromMinutes(3), evenings: 1, () => [new DoublePayment()]).Faults,
            fault => fault.Contains("was said to give"));

    sealed class DoublePayment : Feature
    {
        protected internal override void SetUp(Setup setup) =>
            setup.On<MatchEnded>(match => match.Player.Wallet.Grant(match.Prize, match.Match.Because));
    }
}
