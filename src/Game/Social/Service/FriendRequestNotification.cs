namespace Harbinet.CloudOps;

public class Notification<TUser>
{
    public string id = "";
    public TUser? receiver;
    public string dateTime = "";
}

public class FriendRequestNotification<TUser> : Notification<TUser>;
