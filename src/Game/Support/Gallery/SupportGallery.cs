using Harbinet.Support.BugReport;

namespace Harbinet.Support.Gallery;

/// <summary>Parts of the support that no screen shows. Opened in the running game, the buttons work against its server.</summary>
[Scene("Gallery.Support")]
sealed class SupportGallery : ScreenScene
{
    protected override Element Content() => Area(
        Backdrop("table/room"),
        PaperPanel(ScrollView(Axis.Vertical, Theme.ButtonGap).Do(static list => Fill(list, list.GetComponent<ScrollRect>()!.Content!)).Fill(44, 44, 44, 44))
            .Either(static it => it.Size(920, 1500), static it => it.Size(920, 980)));

    static void Fill(SceneObject list, Transform column)
    {
        // Switched off, it is only asked for phrases.
        var root = list.AddComponent<HelpDeskRootController>(static it => it.Enabled = false);
        root.Config = Configured();
        column.Build(
            Text("Support", Theme.TitleText, weight: FontWeight.ExtraBold).Layout(height: 70),
            Text("", 34).Layout(height: 50).With<HelpDeskLocalizedText>(it => (it.rootController, it.Phrase) = (root, "greeting")),
            Text("Who wants to know more finds <link=\"https://example.org\">a page</link> about it.", 30, wrap: true).Layout(height: 60).With<TextHyperLink>(),
            DefaultHelpDeskFaqElement.Build().Do(static built => built.GetComponent<HelpDeskFaqElement>()!.Fill(
                new() { q = "Is there a page about this?", a = "There is, and the button leads to it.", link = "https://example.org" }, static () => { },
                static link => Application.OpenUrl(link))),
            root.FaqSectionFooterTemplate!,
            root.HeaderTemplate!,
            TealButton("The older rating, by its own calendar", AskByCalendar).Layout(height: 110).Named("older rating"),
            TealButton("A picture without words", SendPicture).Layout(height: 110).Named("picture alone"),
            TealButton("Report bugs as pages", ReportAsPages).Layout(height: 110).Named("bugs as pages"));
    }

    static HelpDeskConfig Configured()
    {
        var config = new HelpDeskConfig();
        config.Configure(new()
        {
            Localization = new Phrases(), AttachmentUploader = new NoopUploader(), ImagePicker = new NoopImagePickerPlugin(),
            HeaderTemplate = CreamButton("Contact").Layout(height: 110).Named("header").Do(static built =>
            {
                var header = built.AddComponent<HelpDeskHeader>();
                header.ContactUs += static (_, _) => Log.Info("The header was pressed.");
                built.GetComponent<Button>()!.OnClick.AddListener(header.FireContactUs);
            }),
            FaqSectionFooterTemplate = CreamButton("Still a question?").Layout(height: 110).Named("footer").Do(static built =>
            {
                var footer = built.AddComponent<HelpDeskFaqSectionFooter>();
                footer.Init(static () => Log.Info("The footer was pressed."));
                built.GetComponent<Button>()!.OnClick.AddListener(footer.Button_ContactUs);
            }),
        });
        return config;
    }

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
        await Frames.Until(static () => SceneManager.ActiveScene.Name == HelpDeskSceneController.SceneName && ServiceLocator.NavigationSystem.IsUserNavigationOpen);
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

    sealed class Phrases : HelpDeskLocalization
    {
        public override string? Localize(string phrase) => phrase == "greeting" ? "In the help desk's own words" : null;
    }
}
