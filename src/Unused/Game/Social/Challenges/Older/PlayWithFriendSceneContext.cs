using Harbinet.Multiplayer;

namespace Harbinet.Players;

/// <summary>What the screens need that invite a friend to play.</summary>
public sealed class PlayWithFriendSceneContext : ISceneContext
{
    public RuzuraDeze? user;

    /// <summary>As opponent rather than as partner.</summary>
    public bool against;

    public ChallengeData? challengeData;
    public MatchType matchType;
    public int tokenCost;
    public string? tournamentId;
    public string? eventId;
}
