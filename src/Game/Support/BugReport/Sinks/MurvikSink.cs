using System.Globalization;
using Harbinet.Foundation;

namespace Harbinet.Support.BugReport;

/// <summary>What both services have in common: the form, the log, and the queue.</summary>
public abstract partial class MurvikSink : IMurvikTool
{
    const string TagsKey = "FeaturesTags";

    /// <summary>How the logins are given: that of the player's session, read at each request.</summary>
    public const string SessionLogin = "Bearer";

    static readonly string[] FirstTags = ["MATCHES", "CLUBS", "RACE", "ANALYTICS", "UI"];

    static readonly string[] ReportKeys = ["testerName", "stepsToReproduce", "resultExpected", "actualResult", "bugSeverity",
        "reportTitle", "kibanaStartTime", "kibanaEndTime", "logsToSend"];

    readonly Lock logging = new();
    Element toolTemplate = null!, toastTemplate = null!, loadingScreenTemplate = null!;

    public SceneObject? QaMurvikToolObj { get; set; }
    public MurvikManager MurvikManager { get; set; } = null!;
    public Dictionary<string, string> ReportParams { get; set; } = [];
    public Dictionary<string, string> AppParams { get; set; } = [];
    public Dictionary<string, string> CustomParams { get; set; } = [];
    public CultureInfo EnglishFormat { get; set; } = CultureInfo.GetCultureInfo("en-GB");
    public HttpRequester Requester { get; set; } = null!;
    public int MaxLogLines { get; set; }
    public Queue<LogMessage> Messages { get; set; } = [];
    public int MaxErrorLogLines { get; set; }
    public Queue<LogMessage> ErrorMessages { get; set; } = [];
    public Dictionary<string, Dictionary<string, string>> Contexts { get; set; } = [];
    public List<AttachmentData> Attachments { get; set; } = [];

    /// <summary>The section of the tracker's board that this game has.</summary>
    protected string Game => ReportParams["game"];

    public void Init(Dictionary<string, string> initParams, Dictionary<string, Element> templates, int maxLogLines, int maxErrorLogLines)
    {
        (toolTemplate, toastTemplate, loadingScreenTemplate) = (templates["tool"], templates["toast"], templates["loadingScreen"]);
        ReadSettings(initParams);
        MaxLogLines = maxLogLines;
        MaxErrorLogLines = maxErrorLogLines;
        ReportParams = [];
        AppParams = [];
        CustomParams = [];
        Contexts = [];
        EngineObject.Destroy(QaMurvikToolObj);
        QaMurvikToolObj = ScreenScene.BuildCanvas("Bug reports", MurvikToolLook.Order, toolTemplate);
        DontDestroyOnLoadManager.DontDestroyOnLoad(QaMurvikToolObj);
        DescribeDevice();
        MurvikManager = QaMurvikToolObj.GetComponentInChildren<MurvikManager>(includeInactive: true)!;
        MurvikManager.Serve(SubmitReport, AddAttachment, RemoveAttachment, OpenLogsPanel);
        ToastSender.LoadToastTemplate(toastTemplate);
        InitializeHttpRequester();
        TrySendingNextRequest();
        (Messages, ErrorMessages, Attachments) = (new(maxLogLines), new(maxErrorLogLines), []);
        Log.MessageReceived += Note;
        InitializeFeaturesTagsList();
        Hide();
    }

    public void InitializeHttpRequester() => Requester = new(QueueFile.Path, QueueFile.Restore(AuthKeyOf)) { Succeeded = Follow };

    public void InitializeFeaturesTagsList()
    {
        var stored = Preferences.GetString(TagsKey);
        SetFeatureTagList(stored == "" ? [.. FirstTags] : RecordJson.Read<JsonListWrapper<string>>(stored).list);
    }

    public void Show() => MurvikManager.ShowQAButton();

    public void Hide() => MurvikManager.HideQAButton();

    public void SetEnvironment(Environment environment) => AppParams["environment"] = environment.ToString().ToLowerInvariant();

    public void SetUsername(string username) => AppParams["username"] = username;

    public void SetUserId(string userId) => AppParams["userId"] = userId;

    public void SetCanvasSortingOrder(int order) => MurvikManager.SetCanvasSortingOrder(order);

    public void SetCustomReportParam(string key, string value) => CustomParams[key] = value;

    public void SetLogSize(int lines) => MaxLogLines = lines;

    public void SetErrorLogSize(int lines) => MaxErrorLogLines = lines;

    public void OpenLogsPanel()
    {
        lock (logging)
            MurvikManager.LoadLogs(new(Messages), new(ErrorMessages));
    }

    /// <summary>On any thread.</summary>
    public void LogMessageReceived(string text, string stackTrace, LogLevel type)
    {
        lock (logging)
        {
            Keep(Messages, MaxLogLines);
            if (type is LogLevel.Error or LogLevel.Exception)
                Keep(ErrorMessages, MaxErrorLogLines);
        }

        void Keep(Queue<LogMessage> queue, int most)
        {
            if (queue.Count >= most)
                queue.TryDequeue(out _);
            queue.Enqueue(new(text, stackTrace, type));
        }
    }

    public void AddContext(string key, Dictionary<string, string> context) => Contexts[key] = context;

    public void RemoveContext(string key) => Contexts.Remove(key);

    public void SubmitReport(Dictionary<string, string> report)
    {
        foreach (var key in ReportKeys)
            ReportParams[key] = report[key];
        CreateBugTask();
    }

    /// <summary>The form is cleared once the report is safe on the disk.</summary>
    public void CreateBugTask()
    {
        CreateTaskRequest();
        ClearForm();
        TrySendingNextRequest();
    }

    public abstract void CreateTaskRequest();

    public void ClearForm()
    {
        Attachments.Clear();
        MurvikManager.ClearForm();
    }

    public void AddAttachment(AttachmentData attachment)
    {
        Attachments.Add(attachment);
        MurvikManager.AddMediaAttachment(attachment.type);
    }

    public void RemoveAttachment(int index) => Attachments.RemoveAt(index);

    /// <summary>Each report has files of its own, since an earlier one may still be waiting.</summary>
    public void AddTextFileAttachment(string text, string fileName)
    {
        Directory.CreateDirectory(QueueFile.Folder);
        var path = Path.Combine(QueueFile.Folder, $"{Guid.NewGuid():N}.txt");
        File.WriteAllText(path, text);
        Attachments.Add(new()
        {
            attachmentType = "text/plain",
            fileName = fileName,
            type = AttachmentType.Text,
            filePath = path,
            file = File.ReadAllBytes(path)
        });
    }

    public void AddFeatureTag(string tag) => MurvikManager.AddFeatureTag(tag);

    public void AddFeatureTags(List<string> tags) => MurvikManager.AddFeatureTags(tags);

    public void SetFeatureTagList(List<string> tags) => MurvikManager.LoadFeatureTagOptions(tags);

    public void SetKibanaIndex(string index) => ReportParams["kibanaIndex"] = index;

    public void TearDown()
    {
        Log.MessageReceived -= Note;
        Requester.Close();
        ReportParams.Clear();
        QaMurvikToolObj.OrNull()?.SetActive(false);
        EngineObject.Destroy(QaMurvikToolObj);
    }

    /// <exception cref="KeyNotFoundException">One is missing.</exception>
    protected abstract void ReadSettings(Dictionary<string, string> initParams);

    protected abstract string AuthKeyOf(RequestType type);

    protected string AppParam(string key, string otherwise) => AppParams.GetValueOrDefault(key, otherwise);

    protected void AddLogs()
    {
        lock (logging)
        {
            if (ReportParams["logsToSend"] == "ALL LOGS" && Messages.Count > 0)
                AddTextFileAttachment(TextOf(Messages), "allLogs");
            if (ReportParams["logsToSend"] == "ERROR LOGS" && ErrorMessages.Count > 0)
                AddTextFileAttachment(TextOf(ErrorMessages), "errorLogs");
        }
    }

    internal static string TextOf(IEnumerable<LogMessage> messages) => string.Concat(messages.Select(static message => message + "\n"));

    /// <summary>There is no such page here: whoever runs the server reads the same time out of the link.</summary>
    protected string LogLink()
    {
        var name = AppParam("username", "N/D").Replace(" ", "%20");
        return ($"/logs/app/discover#/?_g=(filters:!(),refreshInterval:(pause:!t,value:0),time:(from:'{ReportParams["kibanaStartTime"]}:00.000Z',"
            + $"to:'{ReportParams["kibanaEndTime"]}:00.000Z'))&_a=(columns:!(),filters:!(),index:'{ReportParams["kibanaIndex"]}',interval:auto,"
            + $"query:(language:kuery,query:'user_ctx.name:%22{name}%22'),sort:!(!('@timestamp',desc)))").Replace("'", "%27");
    }

    void Note(Engine.LogMessage message) => LogMessageReceived(message.Text, message.StackTrace, message.Level);

    void DescribeDevice()
    {
        ReportParams["game"] = AsanaParams.Game;
        ReportParams["deviceModel"] = Application.DeviceModel;
        ReportParams["deviceType"] = "Desktop";
        ReportParams["deviceName"] = System.Environment.MachineName;
        ReportParams["deviceId"] = Application.DeviceId;
        ReportParams["version"] = Application.Version;
        ReportParams["deviceResolution"] = $"{Screen.Width}x{Screen.Height}";
        ReportParams["screenSize"] = new ScreenRatioCalculator().GetScreenRatio(Screen.Width, Screen.Height);
        ReportParams["operatingSystem"] = Application.OperatingSystemText;
    }
}
