using Harbinet.Engine;
using Harbinet.Foundation;
using Harbinet.Tools;
using Zivazo;
using static Zivazo.TagMultiplierExtensions;

namespace Harbinet.Tests.Match;

public class MatchCloudOpsTests
{
    sealed class Server(Exception? refusal = null) : OfflineUserManager(new() { Coins = 999, Tokens = 10, MonthlyCoins = 100 })
    {
        public StartMatch<RuzuraDeze>? Started { get; private set; }
        public ZivazoEndMatch? Ended { get; private set; }
        public override void StartMatch(
            RejoinData? rejoinData, StartMatch<RuzuraDeze> match, Action<StartMatchResponse>? callback,
            Action<Exception>? errorCallback, Action? finallyCallback)
        {
            Started = match;
            if (refusal is null)
                callback?.Invoke(new(true, new(), null));
            else
                errorCallback?.Invoke(refusal);
            finallyCallback?.Invoke();
        }

        public override void EndMatch(
            ZivazoEndMatch match, GameTable? table, Action<CurrentMatchPrize?>? callback, Action<Exception>? errorCallback,
            Action? finallyCallback)
        {
            Ended = match;
            callback?.Invoke(new());
            finallyCallback?.Invoke();
        }
    }

    static readonly GameTable Table = new(new()
    {
        shortCode = "T1",
        enterTransaction = new()
        {
            costs =
            [
                new() { id = "currency.coins", amount = 500 },
                new() { id = "currency.tokens", amount = 5 },
                new() { id = "currency.monthlyCoins", amount = 60 },
            ],
        },
    });

    [Theory]
    [InlineData(false, "True, finally")]
    [InlineData(true, "False, no, finally")]
    public void StartTellsTheCallerHowItWent(bool isRefused, string expected)
    {
        Log.Echo = false;
        var server = new Server(isRefused ? new InvalidOperationException("no") : null);
        var ops = new RealMatchCloudOps(server, new() { Table = Table }, new() { matchId = "m", matchType = MatchType.DUEL }, "event");
        var calls = new List<string>();
        ops.StartMatch(2, new(), ["a", "b"], "cup", null, answer => calls.Add($"{answer.Result}"),
            error => calls.Add(error.Message), () => calls.Add("finally"));
        Assert.Equal(expected, string.Join(", ", calls));
        var sent = server.Started!;
        Assert.Equal(("T1", "m", "cup", "event", MatchType.DUEL, 2f),
            (sent.matchConfigKey, sent.matchId, sent.tournamentId, sent.eventId, sent.MatchType, sent.multiplier));
        Assert.Equal(["a", "b"], sent.playerIdsContainer!.playerIds);
    }

    [Fact]
    public void EndNeedsNoCallbacks()
    {
        var server = new Server();
        var result = new CloudOpsMatchResult { capots = 3 };
        new RealMatchCloudOps(server, new() { Table = Table }, new() { tournamentId = "cup" }, null)
            .EndMatch(null, result, null, null, null);
        Assert.Equal(("cup", result), (server.Ended!.tournamentId, server.Ended.matchResult));
    }

    [Fact]
    public void AResultKeepsTheOrderOfItsKeysOnTheWireAndInTheLog()
    {
        var result = new CloudOpsMatchResult { totalPoints = 510, oppositeTeamTotalPoints = 320 };
        result.SetStatistics(new() { rezivazos = 1, defenseWin = 2, declareContract = 3 });
        var json = RecordJson.Write(result);
        Assert.StartsWith("""{"result":0,"rezivazos":1,""", json);
        Assert.Contains(""","defenseWin":2,"totalPoints":510,"oppositeTeamTotalPoints":320,"declareContract":3,""", json);
        Assert.Contains("defenseWin: 2, totalPoints: 510,  oppositeTeamTotalPoints: 320, declareContract: 3", $"{result}");
    }

    [Theory]
    [InlineData(1, 999, 10, 100, true)]
    [InlineData(2, 999, 10, 120, false)]
    [InlineData(2, 1000, 10, 120, true)]
    [InlineData(2, 1000, 9, 120, false)]
    [InlineData(2, 1000, 10, 119, false)]
    [InlineData(0, 0, 0, 0, true)]
    public void RematchCostsTheStakeInEveryCurrency(float stake, long coins, long tokens, long monthlyCoins, bool expected)
    {
        var server = new Server();
        (server.CurrentUser!.Coins, server.CurrentUser.Tokens, server.CurrentUser.MonthlyCoins) = (coins, tokens, monthlyCoins);
        var multiplier = new TableMultiplier(stake, 1, MultiplierType.Low);
        Assert.Equal(expected, new RealMatchCloudOps(server, new() { Table = Table }, new(), null).CanPayRematch(multiplier));
        Assert.False(new RealMatchCloudOps(server, new(), new(), null).CanPayRematch(multiplier));
    }
}
