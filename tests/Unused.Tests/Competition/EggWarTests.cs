using Harbinet.ClubWars;
using Harbinet.Foundation;
using Harbinet.Zivazo.Core.DataModel;
using Zivazo;

namespace Harbinet.Tests.Competition;

/// <summary>The war over eggs, and the invitation to a club.</summary>
public sealed class EggWarTests : IDisposable
{
    static readonly DateTime Noon = new(2027, 3, 28, 12, 0, 0, DateTimeKind.Utc);

    readonly INowProvider before = ServiceLocator.NowProvider;

    public void Dispose() => ServiceLocator.NowProvider = before;

    [Fact]
    public void PrizesGoByLeagueAndRank()
    {
        var config = new Serialization_ClubWarConfig { winnerPrize = ["wood", "gold"], leaderboardPrize = ["first", "second"] };
        Assert.Equal([null, "wood", "gold", "gold"], new[] { -1, 0, 1, 7 }.Select(config.WinnerPrize));
        Assert.Equal("", config.LoserPrize(3));
        Assert.Equal([null, "first", "second", null], new[] { 0, 1, 2, 3 }.Select(config.LeaderboardPrize));
        Assert.Equal((1, 2), (config.MinEggsForPrize, config.NumLeaderboardPrizes));
        var tables = new ClubWarConfigGameTables(new("A", "B"), new("C", "D"));
        Assert.Equal(("B", "C"), (tables.GetTables(GameMode.Zivazo)!.Steal, tables.GetTables(GameMode.Coinche)!.Basket));
        Assert.Null(tables.GetTables((GameMode)9));
    }

    [Theory]
    [InlineData(-1, false, true)]
    [InlineData(0, true, true)]
    [InlineData(120, true, true)]
    [InlineData(121, false, true)]
    [InlineData(1440, true, false)]
    [InlineData(1561, false, false)]
    public void WarsFollowEachOther(int minutes, bool isWar, bool hasNext)
    {
        ServiceLocator.NowProvider = new StoppedClock(Noon.AddMinutes(minutes));
        var config = new Serialization_ClubWarConfig
        {
            time =
            {
                playIntervals =
                [
                    new() { start = Noon.ToString("O"), duration = "2h" },
                    new() { start = Noon.AddDays(1).ToString("O"), duration = "2h" }
                ],
                happyHour = new() { startDuration = "30m", happyHourDuration = "1h" },
            },
        };
        Assert.Equal((isWar, hasNext), (config.HasCurrentWarInterval, config.HasNextWarInterval));
        Assert.Equal(new DateTimeInterval(Noon, Noon.AddHours(26)), config.PlayabilityInterval);
        Assert.Equal(isWar ? config.CurrentWarInterval!.Value.From.AddMinutes(30) : null, config.HappyHour?.From);
    }
}
