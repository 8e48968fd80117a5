using System.Globalization;
using Harbinet.CloudOps;
using Harbinet.Foundation;

namespace Zivazo.FriendChat.Data;

/// <summary>A message as the device keeps it.</summary>
public sealed class ChatMessageData : Message
{
    public bool read;

    [NotStored]
    public DateTime Date
    {
        get
        {
            foreach (var form in (string[])["O", "yyyy-MM-dd"])
                if (DateTime.TryParseExact(dateTime, form, CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind, out var exact))
                    return exact;
            return DateTime.TryParse(dateTime, CultureInfo.CurrentCulture, DateTimeStyles.None, out var any) ? any : DateTime.MinValue;
        }
        set => dateTime = value.ToUniversalTime().ToString("O", CultureInfo.InvariantCulture);
    }
}

/// <summary>The messages between the player and a friend, the oldest first.</summary>
public sealed class ConversationData
{
    const string DeletionForm = "u";

    public List<ChatMessageData> messages = [];
    public string userId = "";

    public void SetAsRead() => messages.ForEach(static message => message.read = true);

    public int UnreadCount() => messages.Count(static message => !message.read);

    /// <summary>The minimum date when nothing was ever deleted.</summary>
    public DateTime GetDeleteTime(string currentUserID) => DateTime.ParseExact(
        Preferences.GetString(DeletionKey(currentUserID), DateTime.MinValue.ToString(DeletionForm, CultureInfo.InvariantCulture)),
        DeletionForm, CultureInfo.InvariantCulture);

    public void SetDeleteTime(string currentUserID, DateTime date) =>
        Preferences.SetString(DeletionKey(currentUserID), date.ToString(DeletionForm, CultureInfo.InvariantCulture));

    /// <summary>What is stored stays until the next save.</summary>
    public void DeleteAll(string currentUserID)
    {
        SetDeleteTime(currentUserID, DateTime.UtcNow);
        messages.Clear();
    }

    /// <summary>Of the newest message, or of the deletion, whichever is later.</summary>
    public DateTime GetLastDate(string currentUserID)
    {
        var deleted = GetDeleteTime(currentUserID);
        return messages.Count > 0 && messages.Max(static message => message.Date) is var last && last > deleted ? last : deleted;
    }

    /// <summary>False for a message that is there already.</summary>
    public bool Add(Message message, bool read)
    {
        var added = new ChatMessageData
        {
            dateTime = message.dateTime,
            content = message.content,
            from = message.from,
            to = message.to,
            read = read
        };
        if (messages.Contains(added, ChatMessageComparer.Instance))
            return false;
        messages.Add(added);
        messages = [.. messages.OrderBy(static entry => entry.Date)];
        return true;
    }

    public override string ToString() => $"[ConversationData] with userid: {userId} message: {messages.Count} unread: {UnreadCount()}";

    string DeletionKey(string currentUserID) => $"chat_del_{currentUserID}_{userId}";
}

/// <summary>The same words between the same two within a second are one message.</summary>
public sealed class ChatMessageComparer : IEqualityComparer<ChatMessageData>
{
    public static readonly ChatMessageComparer Instance = new();

    public bool Equals(ChatMessageData? x, ChatMessageData? y) =>
        x is not null && y is not null && (x.from, x.to, x.content) == (y.from, y.to, y.content)
        && Math.Abs((x.Date - y.Date).TotalSeconds) < 1;

    public int GetHashCode(ChatMessageData message) => HashCode.Combine(message.from, message.to, message.content);
}
