using Harbinet.Support.BugReport;

namespace Harbinet.Support.Gallery;

/// <summary>Parts of the support that no screen shows. Opened in the running game, the buttons work against its server.</summary>
[Scene("Gallery.Support")]
sealed class SupportGallery : ScreenScene
{
    protected override Element Content() => Area(
        Backdrop("table/room"),
        PaperPanel(Column(Theme.ButtonGap,
            Text("Support", Theme.TitleText, weight: FontWeight.ExtraBold).Layout(height: 70),
            TealButton("The older rating, by its own calendar", AskByCalendar).Layout(height: 110).Named("older rating"),
            TealButton("A picture without words", SendPicture).Layout(height: 110).Named("picture alone"),
            TealButton("Report bugs as pages", ReportAsPages).Layout(height: 110).Named("bugs as pages")).Fill(44, 44, 44, 44))
            .Size(920, 600).At(new Vector2(0.5f)));

    static void AskByCalendar()
    {
        ServiceLocator.MainConfig.rateUsV2Config.enabled = false;
        var check = new SceneObject("older rating check").AddComponent<RateUsAuthority>();
        if (check.Execute(new EnterPanel()) == AuthorityDirective.Continue)
            Developers.Tell("Its calendar says: not today.");
        EngineObject.Destroy(check.SceneObject);
    }

    static void SendPicture() => Send().Forget();

    static async Task Send()
    {
        ServiceLocator.NavigationSystem.EnqueueNavigation(HelpDeskSceneController.SceneName);
        await Frames.Until(static () =>
            SceneManager.ActiveScene.Name == HelpDeskSceneController.SceneName && ServiceLocator.NavigationSystem.IsUserNavigationOpen);
        await SceneManager.ActiveScene.FindComponent<HelpDeskRootController>()!.ImageMessage();
    }

    internal static void ReportAsPages()
    {
        var tool = Services.Get<MurvikTool>();
        tool.Init(ReportPlatform.Notion, new()
        {
            ["notionAccessToken"] = MurvikSink.SessionLogin, ["databaseId"] = AsanaParams.NotesDatabase,
            ["asanaAccessToken"] = MurvikSink.SessionLogin, ["notionFilesAsanaProjectId"] = AsanaParams.FilesProject,
        }, 100, 20);
        tool.SetKibanaIndex("gallery");
        tool.Show();
    }
}
