using Harbinet.Analytics.Events;
using Harbinet.Zivazo.Core.Rules;

namespace Zivazo.Analytics;

public static class EndMatchExtension
{
    public static GameplayEndmatch_Outcome ToAnalyticsResult(this MatchResult result) => result switch
    {
        MatchResult.Won => GameplayEndmatch_Outcome.won,
        MatchResult.Lost => GameplayEndmatch_Outcome.lost,
        _ => GameplayEndmatch_Outcome.draw,
    };
}
