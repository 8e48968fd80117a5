using Harbinet.Ads;
using Harbinet.Analytics.Events;

namespace Harbinet.Account;

/// <summary>The links by which the game was opened or called, sorted by what they are for.</summary>
public sealed class CloudDynamicLinkReceiver
{
    public enum Type
    {
        PlatformPush = 0,
        ReferFriend = 1,
    }

    /// <summary>How every invitation begins.</summary>
    public const string Invitation = AttributionPlugIn.LinkScheme + "://invite";

    readonly Dictionary<Type, List<Uri>> _sessionReceivedDynamicLinks = [];

    public event Action<Uri>? dynamicLinkReceived;

    /// <summary>The links of a kind that have come since the start.</summary>
    public IReadOnlyList<Uri> this[Type type] => _sessionReceivedDynamicLinks.GetValueOrDefault(type) ?? [];

    public static bool IsInvitation(Uri link) => link.OriginalString.StartsWith(Invitation, StringComparison.OrdinalIgnoreCase);

    public void DynamicLinkReceived(Uri? link)
    {
        if (link is null)
            return;
        var type = IsInvitation(link) ? Type.ReferFriend : Type.PlatformPush;
        if (!_sessionReceivedDynamicLinks.TryGetValue(type, out var received))
            _sessionReceivedDynamicLinks[type] = received = [];
        received.Add(link);
        if (type == Type.PlatformPush)
            ServiceLocator.Analytics.SendEvent(GlobalOpenlink.GetWith(link.OriginalString));
        dynamicLinkReceived?.Invoke(link);
    }
}
