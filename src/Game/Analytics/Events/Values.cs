namespace Harbinet.Analytics.Events;

/// <summary>The values that the result of a contract may have.</summary>
public static class GameplayContractoutcome_Result
{
    public const string won = "won";
    public const string lost = "lost";
    public const string none = "none";
}

/// <summary>Why auto-play ended.</summary>
public static class GameplayStopautoplay_Reason
{
    public const string screen = "screen";
    public const string end_game = "end_game";
    public const string back_to_foreground = "back_to_foreground";
}

/// <summary>The feature that an event belongs to.</summary>
public sealed record FeatureCtx(string id) : AnalyticsContext;

/// <summary>The match in which something happened.</summary>
public sealed record GameCtx(long our_score, long their_score) : AnalyticsContext;
