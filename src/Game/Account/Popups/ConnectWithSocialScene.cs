namespace Harbinet.Account;

[Scene(ConnectWithSocialSceneController.SceneName)]
sealed class ConnectWithSocialScene : PopupScene<ConnectWithSocialSceneController>
{
    const float Host = 400;

    static string Greeting => Backend.DeviceAuthenticationProvider.HasLostSecret ? "welcome_lost_text"
        : Backend.Session.IsKnownElsewhere ? "welcome_moved_text"
        : "welcome_text";

    protected override PopupShape? Shape => ScreenShape.IsLandscape ? new(new(1240, 620)) : PopupShape.OfHeight(720, 430);

    protected override void SetUp(ConnectWithSocialSceneController popup) => popup.canLeaveWhileLoading = true;

    protected override Element Content(ConnectWithSocialSceneController popup) => Area(
        Page("welcome_title", Greeting,
            Icon("hosts/host-key", 560), popup, close => popup.backButtonReal = close,
            // Most who see this are new.
            SunButton("welcome_guest".GetLocalization(), popup.FirstTimePlayAsGuest, "glyphs/person").Named("guest"),
            CreamButton("welcome_have_login".GetLocalization(), popup.ConnectWithFacebook, "glyphs/key").Named("have login"),
            TealButton("", popup.ConnectWithApple).Hidden().Do(built => popup.iosLoginButton = built)
        ).Out<CanvasGroup>(page => popup.mainContent = page),
        Page("welcome_guest_title", "welcome_guest_text", Icon("notices/guest", 300), popup, close => popup.backButtonFake1 = close,
            SunButton("welcome_go_on".GetLocalization(), popup.ConfirmPlayAsGuest).Named("go on")
                .Do(built => popup.otherContentGuestButton = built),
            CreamButton("welcome_login_after_all".GetLocalization(), popup.ConnectWithFacebook, "glyphs/key").Named("login after all")
                .Do(built => popup.otherContentFbButton = built),
            SunButton("welcome_login_after_all".GetLocalization(), popup.ConnectWithFacebook, "glyphs/key")
                .Do(built => popup.otherContentFbAloneButton = built)
        ).Hidden().Out<CanvasGroup>(page => popup.otherContent = page),
        // Only for a system with a login of its own.
        Area(Area().Do(built => popup.backButtonFake2 = built), Area().Do(built => popup.firstTimeContainer = built))
            .Hidden().With<CanvasGroup>().Out<CanvasGroup>(page => popup.ios13Content = page)).With<SceneVisited>();

    static Element Page(string title, string text, Element picture, ConnectWithSocialSceneController popup, Action<SceneObject> close,
        params Element[] buttons) => Area(
            picture.Do(static built => built.Name = "picture").Shaped(static (rect, isWide) =>
            {
                var isHost = rect.Height > rect.Width;
                rect.AnchorMin = rect.AnchorMax = isWide ? Vector2.Zero : new(0.5f, 1);
                rect.Pivot = new(0.5f, 0);
                rect.AnchoredPosition = isWide ? new(Host / 2 + 20, isHost ? 12 : 150) : new(0, isHost ? -70 : 40);
            }),
            PopupPanel(title.GetLocalization(), popup.ConfirmPlayAsGuest, false,
                Area(
                    Text(text.GetLocalization(), 36, Theme.Muted, wrap: true).Fill(0, 300, 0, 0).Named("description"),
                    Column(Theme.ButtonGap, [.. buttons.Select(static button => button.Layout(height: 126))]).Bottom(280)
                ).Shaped(static (rect, isWide) => rect.Stretch(isWide ? Host + 40 : 60, 52, 60, 100))
            ).Do(paper => close(paper.Find("close")!))
        ).Shaped(static (page, isWide) => page.Find("picture")!.SiblingIndex = isWide ? 1 : 0).With<CanvasGroup>();
}
