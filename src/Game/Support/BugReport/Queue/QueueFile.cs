using System.Text.Json;
using Harbinet.Foundation;

namespace Harbinet.Support.BugReport;

/// <summary>The stored requests. They belong to the server that they were meant for.</summary>
static class QueueFile
{
    public static string Path => System.IO.Path.Combine(ChosenServer.DataFolder, "remainingRequests.json");

    /// <summary>For log files, of which each report has its own.</summary>
    public static string Folder => System.IO.Path.Combine(ChosenServer.DataFolder, "bug-reports");

    /// <param name="authKey">How the sink gives its login to a request of that type.</param>
    public static Queue<HttpRequest> Restore(Func<RequestType, string> authKey)
    {
        var queue = new Queue<HttpRequest>();
        foreach (var saved in Read())
        {
            var attachments = saved.attachments.Select(Read).OfType<AttachmentData>().ToList();
            if (saved.RequestType is RequestType.AsanaAttach or RequestType.NotionAttachAsanaFile && attachments.Count == 0)
                continue;
            queue.Enqueue(new()
            {
                RequestType = saved.RequestType, url = saved.url, jsonRequestBody = saved.jsonRequestBody,
                notionId = saved.notionId, title = saved.title, authKey = authKey(saved.RequestType), attachments = attachments,
            });
        }

        return queue;
    }

    /// <summary>A log that has arrived, or never will, needs no file any more.</summary>
    public static void Forget(IEnumerable<AttachmentData> attachments)
    {
        foreach (var attachment in attachments)
            if (attachment.type == AttachmentType.Text && System.IO.Path.GetDirectoryName(attachment.filePath) == Folder)
                File.Delete(attachment.filePath);
    }

    static List<HttpRequestSaveData> Read()
    {
        try
        {
            return File.Exists(Path) && File.ReadAllText(Path) is { Length: > 0 } text
                ? RecordJson.Read<JsonListWrapper<HttpRequestSaveData>>(text).list
                : [];
        }
        catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The waiting bug reports can't be read: {error.Message}");
            return [];
        }
    }

    static AttachmentData? Read(AttachmentSaveData saved)
    {
        try
        {
            return new()
            {
                attachmentType = saved.attachmentType, fileName = saved.fileName, type = saved.type, filePath = saved.filePath,
                file = File.ReadAllBytes(saved.filePath),
            };
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            return null;
        }
    }
}
