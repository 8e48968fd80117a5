using Harbinet.Analytics.Events;
using Harbinet.Zivazo.Core.Rules;

namespace Zivazo.Analytics;

public static class TransactionCtxEtension
{
    public static long GetValue(this TransactionCtx transaction, string key) => transaction._map.Find(entry => entry.key == key)?.value ?? 0;

    public static long GetMonthlyPoints(this TransactionCtx transaction) => transaction.GetValue("monthlyPoints");
}

public static class EndMatchExtension
{
    public static GameplayEndmatch_Outcome ToAnalyticsResult(this MatchResult result) => result switch
    {
        MatchResult.Won => GameplayEndmatch_Outcome.won,
        MatchResult.Lost => GameplayEndmatch_Outcome.lost,
        _ => GameplayEndmatch_Outcome.draw,
    };
}
