namespace Harbinet.Account;

public enum NotificationDataType
{
    NONE = 0,
    OPEN_APP = 1,
    OPEN_URL = 2,
    ACCEPT_REJECT = 3,
    SPECIAL_IAP = 4,
    GO_TO = 5,
}

/// <summary>One notification, as it is shown and counted.</summary>
public sealed class NotificationData
{
    public NotificationData() { }

    public NotificationData(string title, string message, string data, NotificationDataType type, string notificationID, string campaign) =>
        (Title, Message, Data, Type, NotificationID, Campaign) = (title, message, data, type, notificationID, campaign);

    /// <param name="type">The name of a type, exactly as it is written; any other leaves none.</param>
    public NotificationData(string title, string message, string data, string type, string notificationID, string campaign)
        : this(title, message, data, NotificationDataType.NONE, notificationID, campaign)
    {
        if (Enum.GetNames<NotificationDataType>().Contains(type))
            Type = Enum.Parse<NotificationDataType>(type);
        else
            Log.Info($"Can't parse {type} in  NotificationData");
    }

    public string Title { get; set; } = "";
    public string Message { get; set; } = "";

    /// <summary>Travels as its link.</summary>
    public string Data { get; set; } = "";

    public string NotificationID { get; set; } = "";
    public string Campaign { get; set; } = "";
    public NotificationDataType Type { get; set; }

    public bool ShouldLocalizeExtraData => Type == NotificationDataType.ACCEPT_REJECT;

    public override string ToString() =>
        $"[NotificationData: Title={Title}, Message={Message}, Data={Data}, Type={Type},ID={NotificationID},Campaign={Campaign} ]";
}

/// <param name="notification">What the message carries.</param>
public sealed class NotificationEventArgs(Dictionary<string, string> notification) : EventArgs
{
    public Dictionary<string, string> Notification { get; } = notification;
}
