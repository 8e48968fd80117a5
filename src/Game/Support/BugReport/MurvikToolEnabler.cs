using Session = Harbinet.Backend.Session;

namespace Harbinet.Support.BugReport;

/// <summary>Puts the tool over the game of a developer, once for each start.</summary>
public sealed class MurvikToolEnabler : Component
{
    const int LogLines = 100, ErrorLines = 20;
    const string LiveIndex = "0b9c7f52-5a43-4f86-9d8e-6f1f6e6f4c11", DevelopmentIndex = "6d1c2e04-33f7-4a0d-8a65-2f0b7c9ae1d7";

    public string asanaAccessToken = MurvikSink.SessionLogin;
    public string asanaProjectId = AsanaParams.Project;

    bool _initialized;
    ISorvelClient? _client;

    protected override void OnStart()
    {
        Log.Info("[QA MURVIK TOOL] Start");
        _client = Services.Get<ISorvelClient>();
        _client.SessionChanged += ClientOnSessionChanged;
        ClientOnSessionChanged(_client.CurrentSession);
    }

    protected override void OnDestroy()
    {
        if (_client is not null)
            _client.SessionChanged -= ClientOnSessionChanged;
    }

    void ClientOnSessionChanged(Session? session)
    {
        if (session is null || _initialized)
            return;
        if (!Developers.IsOne)
        {
            Log.Info("[QA MURVIK TOOL] No Dev: Disabled");
            return;
        }

        _initialized = true;
        Log.Info("[QA MURVIK TOOL] Initialization");
        var (tool, isLive) = (Services.Get<MurvikTool>(), _client!.IsLive);
        tool.Init(ReportPlatform.Asana,
            new() { ["asanaAccessToken"] = asanaAccessToken, ["asanaProjectId"] = asanaProjectId }, LogLines, ErrorLines);
        tool.SetLogSize(LogLines);
        tool.SetUsername(ServiceLocator.RuzuraDeze?.Username ?? "");
        tool.SetUserId(session.UserId);
        tool.SetEnvironment(isLive ? Environment.Live : Environment.Dev);
        tool.SetKibanaIndex(isLive ? LiveIndex : DevelopmentIndex);
        tool.Show();
    }
}

/// <summary>The start-up step after which it is known whether the player is a developer.</summary>
public sealed class MurvikToolStart : AppLoadingOperation
{
    public override void Run()
    {
        _ = ServiceLocator.MurvikToolEnabler;
        Completed = true;
    }
}
