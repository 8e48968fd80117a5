namespace Harbinet.Support.Gallery;

/// <summary>The help desk with a header, a footer and words of its own.</summary>
[Scene("Gallery.HelpDesk")]
sealed class HelpDeskGallery : ScreenScene
{
    protected override Element Content() => Area(
        Backdrop("table/room"),
        PaperPanel(Column(Theme.ButtonGap).Fill(44, 44, 44, 44).Do(Fill)).Size(920, 800).At(new Vector2(0.5f)));

    static void Fill(SceneObject list)
    {
        // Switched off, it is only asked for phrases.
        var root = list.AddComponent<HelpDeskRootController>(static it => it.Enabled = false);
        root.Config = Configured();
        list.Transform.Build(
            Text("", 34).Layout(height: 50).With<HelpDeskLocalizedText>(it => (it.rootController, it.Phrase) = (root, "greeting")),
            Text("Who wants to know more finds <link=\"https://example.org\">a page</link> about it.", 30, wrap: true)
                .Layout(height: 60).With<TextHyperLink>(),
            DefaultHelpDeskFaqElement.Build().Do(static built => built.GetComponent<HelpDeskFaqElement>()!.Fill(
                new() { q = "Is there a page about this?", a = "There is, and the button leads to it.", link = "https://example.org" },
                static () => { },
                static link => Application.OpenUrl(link))),
            root.FaqSectionFooterTemplate!,
            root.HeaderTemplate!);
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

    sealed class Phrases : HelpDeskLocalization
    {
        public override string? Localize(string phrase) => phrase == "greeting" ? "In the help desk's own words" : null;
    }
}
