namespace Harbinet.Analytics;

/// <summary>Something that happened and is worth knowing about.</summary>
public abstract record AnalyticsEvent;

/// <summary>The circumstances that travel with an event.</summary>
public abstract record AnalyticsContext;

/// <summary>Takes every event of the game.</summary>
public interface IAnalytics
{
    void SendEvent<T>(T analyticsEvent, params AnalyticsContext[] contexts) where T : AnalyticsEvent;
}

/// <summary>The parts of the game to which events can belong.</summary>
public enum Feature
{
    None = 0,
    ClubWar = 3,
    Tournament = 4,
    SuperTable = 7,
    ClubChallenge = 8,
    Club = 10,
    Duels = 28,
    ShadowWar = 30,
}

public static class IAnalyticsExtension
{
    /// <summary>Sends the event with the name of the feature that it belongs to.</summary>
    public static void SendEvent<T>(this IAnalytics analytics, T analyticsEvent, Feature feature, params AnalyticsContext[] contexts)
        where T : AnalyticsEvent =>
        analytics.SendEvent(analyticsEvent, feature == Feature.None ? contexts : [.. contexts, new Events.FeatureCtx(feature.ToString())]);
}
