namespace Harbinet.Support.BugReport;

/// <summary>Lets testers report a bug from wherever they are in the game.</summary>
public sealed class MurvikTool : ScriptableService<MurvikTool>
{
    public Element toolTemplate = MurvikToolLook.Tool();
    public Element toastTemplate = MurvikToolLook.Toast();
    public Element loadingScreenTemplate = MurvikToolLook.Loading();
    public IMurvikTool? tool;

    IMurvikTool Tool => tool ?? throw new InvalidOperationException("Init comes first.");

    public override MurvikTool Get() => this;

    public override void TearDown()
    {
        base.TearDown();
        tool?.TearDown();
        tool = null;
    }

    public void Init(ReportPlatform reportPlatform, Dictionary<string, string> initParams, int maxLogLines, int maxErrorLogLines)
    {
        tool?.TearDown();
        tool = reportPlatform switch
        {
            ReportPlatform.Asana => new AsanaMurvik(),
            ReportPlatform.Notion => new NotionMurvik(),
            _ => throw new ArgumentOutOfRangeException(nameof(reportPlatform)),
        };
        tool.Init(initParams, new() { ["tool"] = toolTemplate, ["toast"] = toastTemplate, ["loadingScreen"] = loadingScreenTemplate },
            maxLogLines, maxErrorLogLines);
    }

    public void Show() => Tool.Show();

    public void Hide() => Tool.Hide();

    public void SetEnvironment(Environment environment) => Tool.SetEnvironment(environment);

    public void SetUsername(string username) => Tool.SetUsername(username);

    public void SetUserId(string userId) => Tool.SetUserId(userId);

    public void SetLogSize(int lines) => Tool.SetLogSize(lines);

    public void SetErrorLogSize(int lines) => Tool.SetErrorLogSize(lines);

    public void AddFeatureTags(List<string> tags) => Tool.AddFeatureTags(tags);

    public void SetCanvasSortingOrder(int order) => Tool.SetCanvasSortingOrder(order);

    public void AddContext(string key, Dictionary<string, string> context) => Tool.AddContext(key, context);

    public void RemoveContext(string key) => Tool.RemoveContext(key);

    public void SetCustomReportParam(string key, string value) => Tool.SetCustomReportParam(key, value);

    public void SetKibanaIndex(string index) => Tool.SetKibanaIndex(index);
}
