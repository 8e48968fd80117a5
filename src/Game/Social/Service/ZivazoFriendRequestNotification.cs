using Harbinet.CloudOps;

namespace Zivazo;

/// <summary>A request for friendship that waits for the player's answer. Id and receiver are those of whoever has asked.</summary>
public sealed class ZivazoFriendRequestNotification : FriendRequestNotification<RuzuraDeze>;
