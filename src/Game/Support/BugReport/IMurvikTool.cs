using System.Globalization;

namespace Harbinet.Support.BugReport;

public enum Environment { Dev = 0, Live = 1, Preview = 2 }

/// <summary>Files reports with one of the services.</summary>
public interface IMurvikTool
{
    SceneObject? QaMurvikToolObj { get; set; }
    MurvikManager MurvikManager { get; set; }

    /// <summary>The device, and the fields of the last report.</summary>
    Dictionary<string, string> ReportParams { get; set; }

    /// <summary>"environment", "username" and "userId".</summary>
    Dictionary<string, string> AppParams { get; set; }

    Dictionary<string, string> CustomParams { get; set; }
    CultureInfo EnglishFormat { get; set; }
    HttpRequester Requester { get; set; }
    int MaxLogLines { get; set; }
    Queue<LogMessage> Messages { get; set; }
    int MaxErrorLogLines { get; set; }
    Queue<LogMessage> ErrorMessages { get; set; }
    Dictionary<string, Dictionary<string, string>> Contexts { get; set; }
    List<AttachmentData> Attachments { get; set; }

    void Init(Dictionary<string, string> initParams, Dictionary<string, Element> templates, int maxLogLines, int maxErrorLogLines);
    void InitializeFeaturesTagsList();
    void InitializeHttpRequester();
    void Show();
    void Hide();
    void SetEnvironment(Environment environment);
    void SetUsername(string username);
    void SetUserId(string userId);
    void SetCanvasSortingOrder(int order);
    void SetCustomReportParam(string key, string value);
    void SetLogSize(int lines);
    void SetErrorLogSize(int lines);
    void OpenLogsPanel();
    void LogMessageReceived(string text, string stackTrace, LogLevel type);
    void AddContext(string key, Dictionary<string, string> context);
    void RemoveContext(string key);
    void SubmitReport(Dictionary<string, string> report);
    void ClearForm();
    void AddAttachment(AttachmentData attachment);
    void RemoveAttachment(int index);
    void CreateBugTask();
    void CreateTaskRequest();
    void TrySendingNextRequest();
    void AddTextFileAttachment(string text, string fileName);
    void AddFeatureTag(string tag);
    void AddFeatureTags(List<string> tags);
    void SetFeatureTagList(List<string> tags);
    void SetKibanaIndex(string index);
    void TearDown();
}
