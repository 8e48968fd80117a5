using System.Text;

namespace Harbinet.Support.BugReport;

/// <summary>Files each report as a task, with its files attached.</summary>
public sealed class AsanaMurvik : MurvikSink
{
    string _asanaAccessToken = "", _asanaProjectId = "";

    public override void CreateTaskRequest()
    {
        var now = ServiceLocator.NowProvider.LocalNow;
        var fields = new Dictionary<string, string>
        {
            [AsanaParams.Games().gid] = AsanaParams.Games().options[Game],
            [AsanaParams.Status().gid] = AsanaParams.Status().options["open"],
            [AsanaParams.BugSeverity().gid] = AsanaParams.BugSeverity().options[ReportParams["bugSeverity"]],
            [AsanaParams.DateFound] = now.ToString("MMMM dd, yyyy", EnglishFormat),
            [AsanaParams.TimeFound] = now.ToString("t", EnglishFormat),
            [AsanaParams.DevicesUsed] = ReportParams["deviceModel"],
            [AsanaParams.AppVersion] = ReportParams["version"],
            [AsanaParams.Environment().gid] = AsanaParams.Environment().options[AppParam("environment", "n/a")],
            [AsanaParams.Username] = AppParam("username", "N/D"),
            [AsanaParams.UserId] = AppParam("userId", "N/D"),
        };
        var body = new
        {
            data = new
            {
                name = ReportParams["reportTitle"],
                projects = new[] { _asanaProjectId },
                html_notes = Notes(),
                custom_fields = fields
            }
        };
        AddLogs();
        Requester.EnqueueRequest(Request(RequestType.AsanaCreate, BugAddress.Tasks, body, Attachments));
    }

    protected override void ReadSettings(Dictionary<string, string> initParams) =>
        (_asanaAccessToken, _asanaProjectId) = (initParams["asanaAccessToken"], initParams["asanaProjectId"]);

    protected override string AuthKeyOf(RequestType type) => _asanaAccessToken;

    /// <summary>Whatever a tester types is text there, and never markup.</summary>
    string Notes()
    {
        var notes = new StringBuilder("<body>");
        Add("Bug title / Summary:", ReportParams["reportTitle"]);
        Add("Steps to reproduce", ReportParams["stepsToReproduce"]);
        Add("Result expected", ReportParams["resultExpected"]);
        Add("Actual result", ReportParams["actualResult"]);
        Add("Device ID", ReportParams["deviceId"]);
        Add("Device resolution", ReportParams["deviceResolution"]);
        Add("Device screen size", ReportParams["screenSize"]);
        Add("Software", ReportParams["operatingSystem"]);
        notes.Append($"<b>Kibana session link:</b>\n<a href='{Html(LogLink())}'>Kibana session</a>\n\n");
        foreach (var (key, value) in CustomParams)
            Add(key, value);
        if (Contexts.Count > 0)
            notes.Append("<b>CONTEXTS</b>\n");
        foreach (var (name, context) in Contexts)
            notes.Append($"<b>{Html(name)}:</b>\n")
                .AppendJoin("", context.Select(static entry => $"{Html(entry.Key)}: {Html(entry.Value)}\n")).Append('\n');
        Add("Test made by", ReportParams["testerName"]);
        return notes.Append("</body>").ToString();

        void Add(string title, string text) => notes.Append($"<b>{Html(title)}:</b>\n{Html(text)}\n\n");
    }
}
