using Harbinet.Analytics.Events;

namespace Harbinet.Analytics;

/// <summary>The parts of the game to which events can belong. The names are sent as they stand.</summary>
public enum Feature
{
    None,
    Tickets,
    RedOrBlack,
    ClubWar,
    Tournament,
    HorseRace,
    FoodPalace,
    SuperTable,
    ClubChallenge,
    FTUE,
    Club,
    Social,
    Store,
    Bankrupt,
    VideoReward,
    FoodMarket,
    DailyMission,
    Collectibles,
    Factory,
    RetargetingCampaign,
    Coupon,
    CouponFactory,
    MonthlyPass_Paid,
    MonthlyPass_Free,
    MonthlyPass_Ultra,
    Adventure,
    Emoji,
    News,
    Duels,
    Television,
    ShadowWar,
    Plinko,
    Safe,
    MedievalWar,
    CoinsFever,
    FreeTables,
}

public static class IAnalyticsExtension
{
    /// <summary>Sends the event with the name of the feature that it belongs to.</summary>
    public static void SendEvent<T>(this IAnalytics analytics, T analyticsEvent, Feature feature, params AnalyticsContext?[]? contexts)
        where T : AnalyticsEvent
    {
        contexts ??= [];
        analytics.SendEvent(analyticsEvent, feature == Feature.None ? contexts : [.. contexts, FeatureCtx.GetWith(feature.ToString())]);
    }
}
