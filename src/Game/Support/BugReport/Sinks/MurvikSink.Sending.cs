using Harbinet.Foundation;

namespace Harbinet.Support.BugReport;

// Both services' requests are known to either sink, since a queue may have been left by the other.
public abstract partial class MurvikSink
{
    bool isSending;

    public void TrySendingNextRequest()
    {
        if (!isSending)
            SendAll().Forget();
    }

    protected HttpRequest Request(
        RequestType type, string url, object? body = null, IEnumerable<AttachmentData>? attachments = null, string notionId = "") =>
        new()
        {
            RequestType = type, url = url, authKey = AuthKeyOf(type), jsonRequestBody = body is null ? "" : RecordJson.WriteSet(body),
            attachments = [.. attachments ?? []], notionId = notionId, title = ReportParams.GetValueOrDefault("reportTitle", ""),
        };

    public void CreateAsanaAddToSectionRequest(string taskId, string sectionId) => Requester.EnqueueRequest(
        Request(RequestType.AsanaAddToSection, string.Format(BugAddress.AddToSection, sectionId), new { data = new { task = taskId } }));

    public void CreateAsanaAddAttachedFileRequest(string taskId, AttachmentData attachment) =>
        Requester.EnqueueRequest(Request(FileType, string.Format(BugAddress.Attachments, taskId), attachments: [attachment]));

    public void CreateCreateAsanaTaskRequest(List<AttachmentData> attachments, string pageId, string pageUrl, string title) =>
        Requester.EnqueueRequest(
            Request(RequestType.NotionCreateAsanaTask, BugAddress.Tasks + "?opt_fields=permalink_url", new
            {
                data = new
                {
                    name = title,
                    projects = new[] { AsanaParams.FilesProject },
                    html_notes = $"<body><a href='{Html(pageUrl)}'>Notion task</a></body>"
                },
            }, attachments, pageId));

    public void CreateNotionPageUpdateRequest(string pageId, string taskUrl) => Requester.EnqueueRequest(
        Request(RequestType.NotionUpdatePage, $"{BugAddress.Pages}/{pageId}", new
        {
            properties = new Dictionary<string, object> { ["Logs link"] = NotionMurvik.Link(taskUrl, "files link") },
        }));

    protected static string Html(string text) => System.Net.WebUtility.HtmlEncode(text);

    /// <summary>The type of the request that sends a report's file.</summary>
    protected virtual RequestType FileType => RequestType.AsanaAttach;

    async Task SendAll()
    {
        isSending = true;
        try
        {
            for (HttpRequest? sent = null; Requester.GetNext() is { } next && next != sent; sent = next)
                await Send(next);
        }
        catch (Exception error)
        {
            ExceptionHandler.HandleException(error);
        }
        finally
        {
            isSending = false;
        }
    }

    Task<WebRequest> Send(HttpRequest request)
    {
        switch (request.RequestType)
        {
            case RequestType.AsanaCreate:
                return Post("Task created!", "Creating a task...", ReportPlatform.Asana);
            case RequestType.AsanaAddToSection:
                return Post("Task added to the right section!", "Adding the task to the right section...", ReportPlatform.Asana);
            case RequestType.NotionCreatePage:
                return Post("Page created!", "Creating a page...", ReportPlatform.Notion);
            case RequestType.NotionCreateAsanaTask:
                return Post("Task for the files created!", "Creating a task to upload files...", ReportPlatform.Asana);
            case RequestType.NotionUpdatePage:
                return Requester.Patch(request.url, request.authKey, request.jsonRequestBody, "Page updated!",
                    "Updating the page with the files link...", ReportPlatform.Notion);
            default:
                var file = request.attachments[0];
                return Requester.Post(request.url, request.authKey, file, $"{file.type} file attached!",
                    $"Attaching a {file.type} file to the task...");
        }

        Task<WebRequest> Post(string feedback, string loading, ReportPlatform platform) =>
            Requester.Post(request.url, request.authKey, request.jsonRequestBody, feedback, loading, platform);
    }

    /// <summary>What a request that has succeeded makes possible.</summary>
    void Follow(HttpRequest request, string answer)
    {
        switch (request.RequestType)
        {
            case RequestType.AsanaCreate:
                var task = RecordJson.Read<AsanaCreateTaskResponse>(answer).data.gid;
                CreateAsanaAddToSectionRequest(task, AsanaParams.Section().options[Game]);
                AttachAll(request, task);
                break;
            case RequestType.NotionCreatePage when request.attachments.Count > 0:
                var page = RecordJson.Read<NotionCreatePageResponse>(answer);
                CreateCreateAsanaTaskRequest(request.attachments, page.id, page.url, request.title);
                break;
            case RequestType.NotionCreateAsanaTask:
                var created = RecordJson.Read<AsanaCreateTaskResponse>(answer).data;
                AttachAll(request, created.gid);
                CreateNotionPageUpdateRequest(request.notionId, created.permalink_url);
                break;
            case RequestType.AsanaAttach or RequestType.NotionAttachAsanaFile:
                QueueFile.Forget(request.attachments);
                break;
        }
    }

    void AttachAll(HttpRequest request, string task)
    {
        while (request.attachments.Count > 0)
            CreateAsanaAddAttachedFileRequest(task, request.PopAttachment());
    }
}
