using Harbinet.Foundation;

namespace Harbinet.Support.BugReport;

// The numbers are stored.

public enum RequestType
{
    AsanaCreate = 0,
    AsanaAttach = 1,
    AsanaAddToSection = 2,
    NotionCreatePage = 3,
    NotionCreateAsanaTask = 4,
    NotionAttachAsanaFile = 5,
    NotionUpdatePage = 6,
}

public enum AttachmentType { Image = 0, Video = 1, Text = 2 }

public enum ReportPlatform { Asana = 0, Notion = 1 }

public class AttachmentDataBase
{
    /// <summary>The content type.</summary>
    public string attachmentType = "";

    public string fileName = "";
    public AttachmentType type;

    /// <summary>Where the bytes are read again after a restart.</summary>
    public string filePath = "";
}

public sealed class AttachmentData : AttachmentDataBase
{
    [NotStored] public byte[] file = [];
}

public sealed class AttachmentSaveData : AttachmentDataBase;

public class HttpRequestBase
{
    public RequestType RequestType;
    public string url = "";

    /// <summary>How the login is given. The login itself is read when the request goes out, and stored nowhere.</summary>
    public string authKey = "";

    public string jsonRequestBody = "";

    /// <summary>The page that a task's files belong to.</summary>
    public string notionId = "";

    /// <summary>The report's title, for the requests that follow.</summary>
    public string title = "";
}

public sealed class HttpRequest : HttpRequestBase
{
    public List<AttachmentData> attachments = [];

    public AttachmentData PopAttachment()
    {
        var last = attachments[^1];
        attachments.RemoveAt(attachments.Count - 1);
        return last;
    }
}

public sealed class HttpRequestSaveData : HttpRequestBase
{
    public List<AttachmentSaveData> attachments = [];
}

/// <summary>Lets a list be stored as an object.</summary>
public sealed class JsonListWrapper<T>
{
    public List<T> list = [];
}
