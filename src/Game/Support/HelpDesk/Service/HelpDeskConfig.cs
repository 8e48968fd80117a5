using System.Globalization;
using Harbinet.Foundation;
using Harbinet.Foundation.Async;
using ILogger = Harbinet.Foundation.ILogger;

namespace Harbinet.Support;

/// <summary>The one object that knows the help desk's service, and the last status of the player's conversation.</summary>
public sealed class HelpDeskConfig : IHelpDesk, IHelpDeskAPI
{
    static readonly ILogger Logger = LogManager.GetLogger<HelpDeskConfig>();

    string baseUrl = HelpDeskAddress.Base;
    string appId = PlatformSettings.GetConfig().apiKey;
    HelpDeskDynamicConfig? dynamicConfig;

    public event Action? UnreadChanged;

    public string BaseUrl { get => baseUrl; set => baseUrl = value ?? ""; }

    public string AppId { get => appId; set => appId = value ?? ""; }

    /// <summary>The player's id, read anew for each request: it changes while the game runs.</summary>
    public string? UserId => ServiceLocator.AnalyticsId;

    public int UnreadMessageCount
    {
        get;
        set
        {
            field = value;
            UnreadChanged?.Invoke();
        }
    }

    public bool TicketOpen { get; private set; }

    public string FetchUrl => string.Format(HelpDeskAddress.Status, baseUrl, appId, UserId);

    public string GetMessagesUrl => string.Format(HelpDeskAddress.Messages, baseUrl, appId, UserId);

    public string PostMessageUrl => GetMessagesUrl;

    public IHelpDeskAPI API => dynamicConfig?.FakeHelpDeskAPI ?? this;

    public string AppVersion => dynamicConfig?.AppVersion ?? "";

    public CultureInfo UserCulture => dynamicConfig?.UserCulture ?? DefaultCulture();

    public Faqs? Faqs => dynamicConfig?.LocalizedFaq;

    public Element? Header => Dynamic.HeaderTemplate;

    public Element? ConversationStatus => Dynamic.ConversationStatusTemplate;

    public Element? FaqDetailTemplate => Dynamic.FaqDetailTemplate;

    public Element? AccountDeletionFaqDetailTemplate => Dynamic.AccountDeletionFaqDetailTemplate;

    public Element? FaqSectionFooterTemplate => Dynamic.FaqSectionFooterTemplate;

    static string authToken => Services.GetIfRegistered<ISorvelClient>()?.CurrentSession?.AuthToken ?? "";

    HelpDeskDynamicConfig Dynamic => dynamicConfig ?? throw NotConfigured();

    public static CultureInfo DefaultCulture()
    {
        Logger.Info("dynamicConfig or UserCulture not set. using default (HBApplication)");
        try
        {
            return CultureInfo.GetCultureInfo(HBApplication.UserCulture);
        }
        catch (Exception error)
        {
            ExceptionHandler.HandleException(error);
            return CultureInfo.CurrentCulture;
        }
    }

    public void Configure(HelpDeskDynamicConfig config) => dynamicConfig = config;

    public void Open(OpenArgs args) { }

    public Promise<StatusResponse> Status() => Send("HelpDesk Fetch Status", HelpDeskWebRequest.Get(FetchUrl, authToken), text =>
    {
        var status = RecordJson.Read<StatusResponse>(text);
        (UnreadMessageCount, TicketOpen) = (status.unread, status.Open);
        return status;
    });

    public Promise<GetMessagesResponse> GetMessages(string? url)
    {
        url = string.IsNullOrEmpty(url) ? GetMessagesUrl : url;
        Logger.Info("sending request to {0}", url);
        return Send("HelpDesk Get Messages", HelpDeskWebRequest.Get(url, authToken),
            static text => RecordJson.Read<GetMessagesResponse>(text));
    }

    /// <summary>The message is the player's business, so no log has it.</summary>
    public Promise<MessageData> PostMessage(string? message, string? appv, MessageAttachment[]? attachments)
    {
        Logger.Info("sending request to {0}", PostMessageUrl);
        var json = RecordJson.Write(new MessageSendData(message, appv, attachments));
        return Send("HelpDesk Post Message", HelpDeskWebRequest.PostJson(PostMessageUrl, json, authToken),
            static text => RecordJson.Read<MessageData>(text));
    }

    public string? Localize(string phrase) => dynamicConfig?.Localization?.Localize(phrase);

    public void Close() => dynamicConfig?.ExternalNavigation?.Invoke(ExternalNavigation.Close);

    public void Tutorial() => dynamicConfig?.ExternalNavigation?.Invoke(ExternalNavigation.Tutorial);

    public void LinkNavigation(string url) => dynamicConfig?.LinkNavigation?.Invoke(url);

    public Promise<byte[]?> PickImage() => dynamicConfig?.ImagePicker?.GetImage() ?? Promise<byte[]?>.Rejected(NotConfigured());

    public Promise<string?> Upload(AttachmentInfo attachment) =>
        dynamicConfig?.AttachmentUploader?.Upload(attachment) ?? Promise<string?>.Rejected(NotConfigured());

    public override string ToString() => $"[HelpDeskConfig: BaseUrl={baseUrl}, AppId={appId}, UserId={UserId}, Faq={Faqs}]";

    static InvalidOperationException NotConfigured() => new("The help desk has not been configured.");

    /// <summary>The request has an object of its own, so that it outlives its screen, but not a restart.</summary>
    static Promise<T> Send<T>(string name, WebRequest request, Func<string, T> read)
    {
        var holder = new SceneObject(name);
        DontDestroyOnLoadManager.DontDestroyOnLoad(holder);
        return PromiseRoutine.ToPromise(request.Send(), holder.AddComponent<EmptySceneBehaviour>()).Then(() =>
        {
            EngineObject.Destroy(holder);
            if (request.IsNetworkError)
                throw new InvalidOperationException(request.Error);
            return request.StatusCode is >= 200 and < 300
                ? read(request.Text)
                : throw new InvalidOperationException(
                    $"expecting HTTP 200, was {request.StatusCode} {(System.Net.HttpStatusCode)request.StatusCode}");
        });
    }
}

public static class HelpDeskWebRequest
{
    public static WebRequest Init(WebRequest request, string? authToken) =>
        string.IsNullOrEmpty(authToken) ? request : request.SetHeader("Authorization", HelpDeskAddress.Scheme + authToken);

    public static WebRequest Get(string url, string? authToken) => Init(WebRequest.Get(url), authToken);

    public static WebRequest PostJson(string url, string json, string? authToken) =>
        Init(WebRequest.Post(url, json, "application/json"), authToken);
}
