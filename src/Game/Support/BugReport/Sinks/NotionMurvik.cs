namespace Harbinet.Support.BugReport;

/// <summary>Files each report as a page. A page holds no files, so those hang on a task to which it has a link.</summary>
public sealed class NotionMurvik : MurvikSink
{
    string _notionAccessToken = "", _databaseId = "", _asanaAccessToken = "", _notionFilesAsanaProjectId = "";

    protected override RequestType FileType => RequestType.NotionAttachAsanaFile;

    internal static object Link(string url, string name) =>
        new { type = "files", files = new[] { new { external = new { url }, name, type = "external" } } };

    public override void CreateTaskRequest()
    {
        var now = ServiceLocator.NowProvider.LocalNow;
        var environment = AppParam("environment", "N/A");
        var properties = new Dictionary<string, object>
        {
            ["Name"] = new { title = Content(ReportParams["reportTitle"]) },
            ["App Version"] = Text(ReportParams["version"]),
            ["Bug Severity"] = Choice(ReportParams["bugSeverity"]),
            ["Date Found"] = Text(now.ToString("MMMM dd, yyyy", EnglishFormat)),
            ["Device Used"] = Text(ReportParams["deviceModel"]),
            ["Environment"] = Choice(char.ToUpperInvariant(environment[0]) + environment[1..]),
            ["Time Found"] = Text(now.ToString("t", EnglishFormat)),
            ["User ID"] = Text(AppParam("userId", "N/D")),
            ["Username"] = Text(AppParam("username", "N/D")),
            ["Device ID"] = Text(ReportParams["deviceId"]),
            ["Device Resolution"] = Text(ReportParams["deviceResolution"]),
            ["Device Screen Size"] = Text(ReportParams["screenSize"]),
            ["Software"] = Text(ReportParams["operatingSystem"]),
            ["Tester"] = Text(ReportParams["testerName"]),
            ["Kibana Session"] = Link(LogLink(), "session link"),
        };
        AddLogs();
        Requester.EnqueueRequest(Request(RequestType.NotionCreatePage, BugAddress.Pages, new
        {
            parent = new { database_id = _databaseId },
            properties,
            children = new[]
            {
                Block("heading_3", "Steps to reproduce"), Block("paragraph", ReportParams["stepsToReproduce"]),
                Block("heading_3", "Result expected"), Block("paragraph", ReportParams["resultExpected"]),
                Block("heading_3", "Actual result"), Block("paragraph", ReportParams["actualResult"]),
            },
        }, Attachments));
    }

    protected override void ReadSettings(Dictionary<string, string> initParams)
    {
        (_notionAccessToken, _databaseId) = (initParams["notionAccessToken"], initParams["databaseId"]);
        (_asanaAccessToken, _notionFilesAsanaProjectId) = (initParams["asanaAccessToken"], initParams["notionFilesAsanaProjectId"]);
    }

    protected override string AuthKeyOf(RequestType type) =>
        type is RequestType.NotionCreatePage or RequestType.NotionUpdatePage ? _notionAccessToken : _asanaAccessToken;

    static object[] Content(string text) => [new { text = new { content = text } }];

    static object Text(string text) => new { rich_text = Content(text) };

    static object Choice(string name) => new { select = new { name } };

    static Dictionary<string, object> Block(string kind, string text) =>
        new() { ["object"] = "block", ["type"] = kind, [kind] = Text(text) };
}
