namespace Harbinet.Account;

public enum DynamicLinkType
{
    ReferFriend,
}

/// <summary>The links by which the game was opened or called.</summary>
public sealed class CloudDynamicLinkReceiver
{
    readonly List<(DynamicLinkType Type, Uri Link)> received = [];

    public event Action<Uri>? dynamicLinkReceived;

    /// <summary>Those of this run so far.</summary>
    public Uri[] this[DynamicLinkType type] => [.. received.Where(entry => entry.Type == type).Select(static entry => entry.Link)];

    public void Receive(DynamicLinkType type, Uri link)
    {
        received.Add((type, link));
        dynamicLinkReceived?.Invoke(link);
    }
}
