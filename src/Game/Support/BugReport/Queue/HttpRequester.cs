using System.Text;
using Harbinet.Foundation;

namespace Harbinet.Support.BugReport;

/// <summary>
/// The requests of the reports, the first first. They are kept in a file that follows each change, so that a report outlives a lost
/// line and a killed game. One leaves when it has succeeded, or was refused for good with status 400.
/// </summary>
public sealed class HttpRequester(string file, Queue<HttpRequest>? restored = null)
{
    const float ToastSeconds = 3;
    const int RefusedForGood = 400;

    readonly Queue<HttpRequest> _requests = restored ?? [];
    WebRequest? underWay;
    bool isClosed;

    /// <summary>Adds what follows from an answer. It is kept together with the request's leaving.</summary>
    public Action<HttpRequest, string>? Succeeded { get; set; }

    public void EnqueueRequest(HttpRequest request)
    {
        if (string.IsNullOrEmpty(request.authKey))
        {
            Log.Error("Asana access token not given");
            return;
        }

        _requests.Enqueue(request);
        SaveRemainingRequests();
    }

    public HttpRequest? GetNext() => _requests.TryPeek(out var next) ? next : null;

    public HttpRequest DequeueRequest() => _requests.Dequeue();

    public Task<WebRequest> Post(
        string url, string authKey, string requestBody, string feedbackMessage, string loadingMessage, ReportPlatform reportPlatform) =>
        Send(Json("POST", url, requestBody, reportPlatform), authKey, feedbackMessage, loadingMessage);

    public Task<WebRequest> Patch(
        string url, string authKey, string requestBody, string feedbackMessage, string loadingMessage, ReportPlatform reportPlatform) =>
        Send(Json("PATCH", url, requestBody, reportPlatform), authKey, feedbackMessage, loadingMessage);

    public Task<WebRequest> Post(string url, string authKey, AttachmentData fileData, string feedbackMessage, string loadingMessage) =>
        Send(MultipartForm.WithFile(url, fileData), authKey, feedbackMessage, loadingMessage);

    /// <summary>By renaming, so that a kill leaves the former list or the new one.</summary>
    public void SaveRemainingRequests()
    {
        var waiting = _requests.Select(static request => new HttpRequestSaveData
        {
            RequestType = request.RequestType, url = request.url, jsonRequestBody = request.jsonRequestBody,
            notionId = request.notionId, title = request.title,
            attachments = [.. request.attachments.Select(static attachment => new AttachmentSaveData
            {
                attachmentType = attachment.attachmentType, fileName = attachment.fileName,
                type = attachment.type, filePath = attachment.filePath,
            })],
        });
        var saved = new JsonListWrapper<HttpRequestSaveData> { list = [.. waiting] };
        PrivateFile.Write(file, Encoding.UTF8.GetBytes(_requests.Count == 0 ? "" : RecordJson.Write(saved)));
    }

    /// <summary>What is under way is sent again by whoever restores the list; the server notices.</summary>
    public void Close()
    {
        isClosed = true;
        underWay?.Abort();
    }

    static WebRequest Json(string method, string url, string body, ReportPlatform platform)
    {
        var request = new WebRequest(method, url, Encoding.UTF8.GetBytes(body), "application/json");
        return platform == ReportPlatform.Notion ? request.SetHeader("Notion-Version", "2022-06-28") : request;
    }

    async Task<WebRequest> Send(WebRequest request, string authKey, string feedbackMessage, string loadingMessage)
    {
        underWay = request.SetHeader("Authorization", $"{authKey} {Services.GetIfRegistered<ISorvelClient>()?.CurrentSession?.AuthToken}");
        LoadingScreen.Instance?.OpenLoadingScreen(loadingMessage);
        await request.ToTask();
        underWay = null;
        if (isClosed)
            return request;
        LoadingScreen.Instance?.CloseLoadingScreen();
        if (request.IsSuccess)
        {
            var done = DequeueRequest();
            try
            {
                Succeeded?.Invoke(done, request.Text);
            }
            finally
            {
                SaveRemainingRequests();
            }

            Log.Info($"Request: {request.Url} succeeded");
            ToastSender.SendToast(feedbackMessage, ToastSeconds);
            return request;
        }

        if (request.StatusCode == RefusedForGood)
        {
            Log.Error("Request was broken and has been deleted");
            var refused = DequeueRequest();
            SaveRemainingRequests();
            QueueFile.Forget(refused.attachments);
            ToastSender.SendToast("Request is broken and it has been deleted, check you have filled the form correctly.", ToastSeconds);
        }
        else
        {
            ToastSender.SendToast("Data has not been sent, check internet connection.", ToastSeconds);
        }

        Log.Error($"Request: {request.Url} failed\n{request.Error}");
        return request;
    }
}

static class MultipartForm
{
    public static WebRequest WithFile(string url, AttachmentData attachment)
    {
        var boundary = Guid.NewGuid().ToString("N");
        var name = string.Concat(attachment.fileName.Select(static c => char.IsControl(c) || c is '"' or '\\' ? '_' : c));
        var head = Encoding.UTF8.GetBytes(
            $"--{boundary}\r\nContent-Disposition: form-data; name=\"{BugAddress.FileField}\"; filename=\"{name}\"\r\n"
            + $"Content-Type: {attachment.attachmentType}\r\n\r\n");
        var foot = Encoding.ASCII.GetBytes($"\r\n--{boundary}--\r\n");
        var body = new byte[head.Length + attachment.file.Length + foot.Length];
        head.CopyTo(body, 0);
        attachment.file.CopyTo(body, head.Length);
        foot.CopyTo(body, body.Length - foot.Length);
        return new WebRequest("POST", url, body, $"multipart/form-data; boundary={boundary}");
    }
}
