using System.Globalization;
using Harbinet.Foundation;

namespace Harbinet.Support;

/// <summary>The addresses of the help desk's conversations.</summary>
public static class HelpDeskAddress
{
    public const string Base = "/helpdesk";
    public const string Status = "{0}/{1}/{2}/status";
    public const string Messages = "{0}/{1}/{2}/messages";

    /// <summary>How the login stands in the header "Authorization".</summary>
    public const string Scheme = "Token ";

    public const int LongestMessage = 2000;
}

/// <summary>A message to the help desk on its way there.</summary>
public class MessageSendData
{
    [Bound(HelpDeskAddress.LongestMessage)]
    public string message = "";

    public string appv = "";
    public string osname = OperatingSystem.IsIOS() ? "iOS" : OperatingSystem.IsAndroid() ? "Android" : "Other";
    public MessageAttachment[] attachments = [];

    public MessageSendData()
    {
    }

    public MessageSendData(string? message, string? appv, MessageAttachment[]? attachments) =>
        (this.message, this.appv, this.attachments) = (message ?? "", appv ?? "", attachments ?? []);

    public string Message => message;

    public string AppVersion => appv;

    public string OsName => osname;
}

/// <summary>A message as the help desk keeps it.</summary>
public sealed class MessageData : MessageSendData, IAfterRead
{
    static readonly ILogger Log = LogManager.GetLogger<MessageData>();

    /// <summary>In the first two the time counts as it is written; the last becomes local.</summary>
    static readonly string[] DateFormats = ["yyyy-MM-dd'T'HH:mm:ss.ffffff'Z'", "yyyy-MM-dd'T'HH:mm:ss.fff'Z'", "O"];

    public string id = "";
    public string date = "";
    public string url = "";

    /// <summary>Written by whoever runs the server.</summary>
    public bool from_op;

    DateTime? createdAt;

    public MessageData()
    {
    }

    public MessageData(string? message, string? appv, MessageAttachment[]? attachments) : base(message, appv, attachments)
    {
    }

    public string Id => id;

    public string Url => url;

    public bool FromOperator => from_op;

    /// <summary>Nothing when the date can't be read.</summary>
    public DateTime? CreatedAt
    {
        get => createdAt;
        set => (createdAt, date) = (value, value?.ToString(DateFormats[1], CultureInfo.InvariantCulture) ?? "");
    }

    void IAfterRead.OnAfterRead()
    {
        createdAt = null;
        foreach (var format in DateFormats)
        {
            if (!DateTime.TryParseExact(date, format, CultureInfo.InvariantCulture, DateTimeStyles.None, out var read))
                continue;
            createdAt = read;
            return;
        }

        Log.Warning("Cannot parse {0}", date);
    }
}

public sealed class MessageAttachment
{
    /// <summary>"image" for a picture without words.</summary>
    public string type = "";

    public string url = "";
    public Thumbnails thumbnails = new();
}

public sealed class Thumbnails
{
    public string medium = "";
}

public sealed class GetMessagesResponse
{
    public MessageData[] data = [];
    public Paging pagination = new();

    public override string ToString() => $"[GetMessagesResponse: {data.Length} messages, {pagination}]";

    /// <summary>Addresses of the neighbouring pages; empty at either end.</summary>
    public sealed class Paging
    {
        public string previous = "";
        public string next = "";

        public override string ToString() => $"[next={next},prev={previous}]";
    }
}

public sealed class StatusResponse
{
    public int unread;
    public string status = "";

    public bool Open
    {
        get => status.Equals("open", StringComparison.OrdinalIgnoreCase);
        set => status = value ? "open" : "closed";
    }
}
