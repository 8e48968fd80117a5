using Zivazo;

namespace Harbinet.Social;

public enum FriendReload
{
    Friends,
    FriendRequests,
}

/// <summary>Tells the friends' screens which of their lists has changed.</summary>
public sealed class FriendReloadEvent : BaseScriptableEvent<FriendReload>;
