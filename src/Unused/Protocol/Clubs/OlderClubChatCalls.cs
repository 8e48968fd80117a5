using Harbinet.Foundation;
using Harbinet.Sorvel.Chat;

namespace Harbinet.Club;

public sealed class Club_GetChatEventDataInput : BaseDataInput
{
    /// <summary>The newest that is held already.</summary>
    [Stored("lastMessageId")] public string LastMessageId { get; set; } = "";

    public override string EventName => "Club_GetChat";
}

public sealed class Club_GetChatEventDataOutput : ClubAnswer
{
    [Stored("messages")] public List<ChatMessage> Messages { get; set; } = [];
}

public sealed class Club_IngredientRequestEventDataInput : BaseDataInput
{
    [Stored("ingredientId")] public string IngredientId { get; set; } = "";

    public override string EventName => "Club_IngredientRequest";
}

public sealed class Club_IngredientRequestEventDataOutput : ClubAnswer
{
    [Stored("requests")] public List<IngredientRequest> Requests { get; set; } = [];
}

public sealed class Club_IngredientRequestListEventDataInput : BaseDataInput
{
    public override string EventName => "Club_IngredientRequestList";
}

public sealed class Club_IngredientRequestListEventDataOutput : ClubAnswer
{
    [Stored("requests")] public List<IngredientRequest> Requests { get; set; } = [];
}

public sealed class Club_NotificationsEventDataInput : BaseDataInput
{
    [Stored("lastNotificationId")] public string LastNotificationId { get; set; } = "";

    public override string EventName => "Club_Notifications";
}

public sealed class Club_RemoveNotificationEventDataInput : BaseDataInput
{
    [Stored("notificationId")] public string NotificationId { get; set; } = "";

    public override string EventName => "Club_RemoveNotification";
}

public sealed class Club_RemoveNotificationEventDataOutput : BaseDataOutput;

public sealed class Club_SendChatEventDataInput : BaseDataInput
{
    [Stored("message")] public string Message { get; set; } = "";

    public override string EventName => "Club_SendChat";
}

public sealed class Club_SendChatEventDataOutput : ClubAnswer
{
    [Stored("messageId")] public string MessageId { get; set; } = "";
}
