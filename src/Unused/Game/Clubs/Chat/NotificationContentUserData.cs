namespace Harbinet.Club;

/// <summary>An older form of <see cref="NotificationContentUser"/>.</summary>
public sealed class NotificationContentUserData
{
    public string role = "", userId = "", userdata = "";
}
