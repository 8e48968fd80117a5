using Harbinet.Foundation;

namespace Harbinet.Players;

/// <summary>The messages by which players learn who is there.</summary>
public static class PresenceOps
{
    /// <summary>A <see cref="FollowRequest"/>, for a <see cref="FollowedStatus"/>. Following lasts as long as the socket.</summary>
    public const string Follow = "Presence_Follow";

    /// <summary>A <see cref="FollowRequest"/>.</summary>
    public const string Unfollow = "Presence_Unfollow";

    /// <summary>A <see cref="StatusUpdate"/>.</summary>
    public const string Publish = "Presence_Publish";

    /// <summary>From the server: a <see cref="StatusPresenceEvent"/>, also to the one who has published.</summary>
    public const string Changed = "Presence_Changed";

    public const int MostFollowedAtOnce = 80;
}

public sealed record FollowRequest([property: Bound(2000)] string[] userIds);

/// <param name="Presences">Only of those who are connected and have told their status.</param>
public sealed record FollowedStatus(StatusPresence[] Presences);

public sealed record StatusUpdate(string status);

public sealed record StatusPresence(string UserId, string Username, string Status, string SessionId)
{
    public override string ToString() => $"name: {Username} status: {Status} session: {SessionId}";
}

/// <param name="joins">Those who have a new status.</param>
/// <param name="leaves">Those whose last socket has closed.</param>
public sealed record StatusPresenceEvent(StatusPresence[] joins, StatusPresence[] leaves);
