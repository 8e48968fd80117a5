using System.Globalization;

namespace Zivazo;

/// <summary>How a player who dropped out of a match is offered to come back.</summary>
public enum ReconnectionBehaviour
{
    TwoSteps = 0,
    OneStep = 1,
    Automatic = 2,
}

/// <summary>The limits are the server's to enforce.</summary>
[ConfigType("matchRejoin")]
public sealed class MatchRejoinConfig : ConfigObject
{
    public int maxRejoinMatchPerDay;
    public int maxReconnectionsToSameMatch;
    public string clientPopupDuration = "";
    public string clientForceRecoverWaitingTime = "";
    public string clientReconnectionType = "";

    /// <summary>Otherwise the match goes on against computer players, and counts as left.</summary>
    public bool isOnlineRejoin;

    public int MaxRejoinMatchPerDay => maxRejoinMatchPerDay;
    public int MaxReconnectionsToSameMatch => maxReconnectionsToSameMatch;
    public TimeSpan ClientPopupDuration => SpanOr(clientPopupDuration, 30);
    public TimeSpan ClientForceRecoverWaitingTime => SpanOr(clientForceRecoverWaitingTime, 7);
    public ReconnectionBehaviour ClientReconnectionType =>
        clientReconnectionType.ToEnum<ReconnectionBehaviour>(ignoreCase: true) ?? default;
    public bool IsOnlineRejoin => isOnlineRejoin;

    static TimeSpan SpanOr(string text, double seconds) =>
        TimeSpan.TryParse(text, CultureInfo.InvariantCulture, out var span) ? span : TimeSpan.FromSeconds(seconds);
}
