namespace Harbinet.Account;

/// <summary>Asks the server whether the terms are accepted, while the loading screen already shows.</summary>
[Scene(Name)]
sealed class TermsCheckScene : ISceneBuilder
{
    public const string Name = "TermsCheck";

    public void BuildScene(Scene scene)
    {
        ScreenScene.BuildCanvas(Name, 0, StartLook.AtNought());
        new SceneObject("Start").AddComponent<ZivazoBootStrap>(static it => it.settings = LegalReader.NewSettings(LoadingScene.Name));
    }
}

/// <summary>The terms on the loading screen's ground, before there is a player.</summary>
[Scene(Name)]
sealed class TermsScene : ScreenScene
{
    public const string Name = "TermsAndConditions";

    static PopupShape Shape => PopupShape.OfHeight(1180);

    protected override Element Content() => Area(
        StartLook.Terrace(),
        Fill(Theme.Scrim.WithAlpha(0.72f)),
        PopupFrame.Around(Driven<TermsAndConditionsPopup>(static screen =>
        {
            screen.settings = TermsAndConditionsSettings.FromTables();
            return Area(
                // The paper has its words a frame later, and nobody accepts it before.
                Paper(screen).Hidden().Do(built => screen.content = built),
                Icon("ui/spinner", 120, Theme.Candle).With<TermsAndConditionsRotate>()
                    .At(new Vector2(0.5f)).Hidden().Do(built => screen.spinner = built));
        }), static () => Shape)).With<SceneVisited>();

    static Element Paper(TermsAndConditionsPopup screen) => PopupPanel("", null, false,
        Icon("notices/terms", 400).At(new Vector2(0.5f, 1), 0, -300),
        Text("", 36, Theme.Muted, wrap: true).Top(190, 520, 80).Out<TextLabel>(label => screen.description = label),
        Column(Theme.ButtonGap,
            LinkButton(screen.Link1ButtonClicked, label => screen.terms = label).Named("terms"),
            LinkButton(screen.Link2ButtonClicked, label => screen.policy = label).Named("privacy")).Top(224, 728, 56),
        SunButton(" ", screen.AcceptButtonClicked).Named("accept").Bottom(130, 52, 56)
            .Do(button => screen.accept = button.GetComponentInChildren<TextLabel>(includeInactive: true)!)
    ).Do(paper => screen.title = paper.Find("title")!.GetComponentInChildren<TextLabel>(includeInactive: true)!);

    static Element LinkButton(Action open, Action<TextLabel> take) =>
        CreamButton(" ", open, "glyphs/document", 36).Layout(height: 104)
            .Do(button => take(button.GetComponentInChildren<TextLabel>(includeInactive: true)!));
}
