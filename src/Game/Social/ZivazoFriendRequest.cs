namespace Harbinet.Social;

/// <summary>A request for friendship that waits for the player's answer.</summary>
public sealed record ZivazoFriendRequest(RuzuraDeze user, string requestId)
{
    public override string ToString() => $"[ZivazoFriendRequest] User={user}";
}
