/*
 * Holds the data sent when a match starts and when it ends, both with the sender's fields from
 * ServerCallData. Nothing is checked here, and text left unset stays null. The offline user
 * manager accepts both without reading them.
 */
using static Zivazo.TagMultiplierExtensions;

namespace Zivazo;

/// <summary>What every request says about its sender.</summary>
public abstract class ServerCallData
{
    public string? userId;
    public string? appVersion;
    public string? bundleID;
}

/// <summary>A match begins.</summary>
public sealed class StartMatch<TUser> : ServerCallData
{
    public string? matchConfigKey;
    public string? matchId;
    public string? tournamentId;
    public string? eventId;
    public MatchType MatchType;
    public PlayerStartContainer? playerIdsContainer;
    public float multiplier = 1;
    public TableMultiplier? tableMultiplier;
}

/// <summary>
/// Null in StartMatch means that no container was given; a new container starts with an empty list,
/// not null.
/// </summary>
public sealed class PlayerStartContainer
{
    public string[] playerIds = [];
}

/// <summary>A match is over.</summary>
public sealed class ZivazoEndMatch : ServerCallData
{
    /// <summary>
    /// These fields repeat those of StartMatch, so a change to one class probably concerns the
    /// other.
    /// </summary>
    public string? matchConfigKey;
    public string? matchId;
    public string? tournamentId;
    public string? eventId;
    public CloudOpsMatchResult? matchResult;
    public MatchType MatchType;
    public float multiplier = 1;
    public TableMultiplier? tableMultiplier;
}
