namespace Harbinet.Account.Gallery;

/// <summary>
/// The explanation and the question of a system that asks its players. No desktop does; here a dialog takes its part. The answer decides
/// with which login the player goes on.
/// </summary>
[Scene(Name)]
sealed class TrackingGallery : ScreenScene
{
    const string Name = "Gallery.Tracking";

    static AskingPlatform Platform => ServiceLocator.Kept<AskingPlatform>();

    protected override Element Content() => parent =>
    {
        ATTExplainPopup explanation = null!;
        var service = new ATTService(Platform);
        var built = Area(Backdrop("table/room"), SignInButton(service), SunButton("Ask me", () => ATT.Show(new()
        {
            nextScene = Name, manager = new ATTAdapter(service), explainPopup = explanation,
            translations = [new(DeviceLanguage.English, new(
                "Next, your system asks whether this game may follow you.", "We would show you fewer, better advertisements.",
                "You can change your mind at any time.", "Allow", "Don't allow", "Go on", "Later"))],
        }), "glyphs/eye").Size(520, 130).At(new Vector2(0.5f)).Named("ask"))(parent);
        built.SetActive(false);
        explanation = built.AddComponent<ATTExplainPopup>();
        explanation.popup = Explanation(explanation)(built.Transform);
        explanation.overlay = Fill(Theme.Scrim.WithAlpha(0.5f)).Blocking()(built.Transform);
        Platform.Layer = DialogLayer()(built.Transform).Transform;
        built.SetActive(true);
        return built;
    };

    static Element SignInButton(ATTService service) =>
        CreamButton($"{service.CurrentStatus}: sign in", () => SignIn(service), "glyphs/key").Size(720, 130)
            .At(new Vector2(0.5f), 0, -170).Named("sign in").Hidden(service.CurrentStatus == AuthorizationStatus.NotDetermined);

    static void SignIn(ATTService service)
    {
        Services.RegisterInstance<IATTService>(service);
        var login = SocialNetworkManager.NewFacebook();
        login.Init().Then(login.Login)
            .Then(user => ToastManager.Show($"{login.SocialNetwork}: {user?.userName?.EscapeMarkup()}", ToastType.Info))
            .Catch(static error => ToastManager.Show(error.Message, ToastType.Info)).Done();
    }

    static Element Explanation(ATTExplainPopup it) => PopupFrame.Around(PopupPanel("Before you play", null, false,
        Icon("notices/privacy", 330).At(new Vector2(0.5f, 1), 0, -272),
        Column(20, Line(label => it.textDescription1a = label), Line(label => it.textDescription1b = label),
            Line(label => it.textDescription2 = label)).Top(330, 470, 72),
        Row(24, Well(Line(label => it.textPromptTrack = label)).Layout(330, 90),
            Well(Line(label => it.textPrompDontTrack = label)).Layout(330, 90)).Top(100, 830, 72),
        WideRow(Theme.ButtonGap,
            CreamButton(" ").Layout(width: 0, flexibleWidth: 1).Named("later").Do(button => (it.buttonLater, it.textLater) = Parts(button)),
            SunButton(" ").Layout(width: 0, flexibleWidth: 1).Named("accept").Do(button => (it.buttonOk, it.textAccept) = Parts(button)))
            .Bottom(126, 52, 56)),
        static () => PopupShape.OfHeight(1180));

    static (Button, TextLabel) Parts(SceneObject button) =>
        (button.GetComponentInChildren<Button>(includeInactive: true)!, button.GetComponentInChildren<TextLabel>(includeInactive: true)!);

    static Element Line(Action<TextLabel> take) => Text("", 32, Theme.Muted, wrap: true).Layout(height: 90).Out(take);

    sealed class AskingPlatform : IPlatform
    {
        public Transform Layer { get; set; } = null!;

        public bool IsAuthorizationRequired => true;

        public string CurrentIdentifier => "";

        public AuthorizationStatus CurrentStatus { get; private set; }

        public async Task RequestAuthorization()
        {
            var answer = new TaskCompletionSource<AuthorizationStatus>();
            var dialog = Popup.Open(Layer, "System", static () => NoticeShape, NoticePanel("warning", "The system asks", null,
                NoticeText("May this game follow you?"),
                CreamButton("Don't allow", () => answer.TrySetResult(AuthorizationStatus.Denied)).Named("refuse"),
                SunButton("Allow", () => answer.TrySetResult(AuthorizationStatus.Authorized)).Named("allow")));
            CurrentStatus = await answer.Task;
            dialog.Close();
        }
    }
}
