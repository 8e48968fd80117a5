using Harbinet.Analytics;

namespace Zivazo;

public static class Consts
{
    /// <summary>The feature to which the events of a match belong.</summary>
    public static Feature MatchToFeatureMap(MatchType matchType) => matchType switch
    {
        MatchType.SUPERV2 => Feature.SuperTable,
        MatchType.CLUB_WAR => Feature.ClubWar,
        MatchType.TOURNAMENT => Feature.Tournament,
        MatchType.CLUB_CHALLENGE => Feature.ClubChallenge,
        _ => Feature.None,
    };
}
