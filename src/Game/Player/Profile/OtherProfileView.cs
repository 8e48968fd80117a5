using Harbinet.Club;
using static Harbinet.Engine.TextAlignment;
using static Harbinet.Players.PlayerParts;
using static Harbinet.Players.ProfilePages;

namespace Harbinet.Players;

/// <summary>Another player's profile, as a popup of its own and at the table.</summary>
static class OtherProfileView
{
    const float PlateHeight = 340;
    const float PlateWidth = 440;

    public static PopupShape Shape => ScreenShape.IsLandscape ? new(new(1720, 900), 30) : PopupShape.OfHeight(1440, 30);

    public static Element Build(Action<ProfileFillerV3> setUp) => Driven<ProfileFillerV3>(profile =>
    {
        setUp(profile);
        return Area(
            Area(
                DarkPlate(Subject(profile)).Either(it => it.Top(PlateHeight), it => it.LeftColumn(PlateWidth)),
                TabbedPaper(
                    Tab("statistics", "grid", ProfileStatisticsController.Build()),
                    Tab("trophies", "trophy", CupTabController.Build()),
                    Tab("medals", "star", MedalsTabController.Build(withInformation: false)))
                    .Do(tabs => profile.profileTabs = tabs.GetComponentsInChildren<BaseProfileTab>(includeInactive: true))
                    .Either(it => it.Fill(top: PlateHeight + 24), it => it.Fill(left: PlateWidth + 24)),
                RoundButton("coral", "glyphs/close", profile.OnBackButtonClicked, 92).Named("close")
                    .Do(built => profile.closeButton = built).In(new(1, 1, -20, -12), new(1, 1, 4, -84)),
                RoundButton("cream", "glyphs/back", profile.NavigateToPreviousScene, 92).Do(built => profile.previousSceneButton = built)
                    .At(new Vector2(0, 1), 20, -12),
                Options(profile)
            ).With<CanvasGroup>().Do(built => profile.mainCanvasGroup = built.GetComponent<CanvasGroup>()!),
            ReportPopupController.Build().Hidden().Out<ReportPopupController>(report => profile.reportController = report));
    });

    static Element Subject(ProfileFillerV3 profile) => Area(
        PlayerPortrait(196).Out<ProfileFillerV2>(portrait => profile.profileFiller = portrait)
            .Containing(ComputerSign(72).At(Vector2.Zero, 18, 18).Do(built => profile.computerSign = built))
            .In(new(0, 0.5f, 184), new(0.5f, 1, 0, -200, 1.1f)),
        Area(
            WhiteText("", 50).Named("name").Out<TextLabel>(label => profile.username = label).Aligned(CapitalLeft, CapitalCenter).Top(70),
            Line(RankShield(52).Out<DivisionCockadeFiller>(shield => profile.gradeShield = shield),
                Words().Out<TextLabel>(label => profile.gradeName = label)).Top(56, 84),
            Line(
                Area(
                    ClubIconFiller.Build(56, isCalm: true).Out<ClubIconFiller>(icon => profile.clubIconFiller = icon),
                    Icon("glyphs/club", 40, Theme.Mist.WithAlpha(0.5f)).Do(built => profile.notInClubImage = built)).Size(52, 52),
                Words().Verbatim().Out<TextLabel>(label => profile.clubName = label)).Top(56, 146),
            PresenceLine().Out<OnlineStatusRenderer>(presence => profile.presence = presence).Top(56, 208)
        ).Either(it => it.Fill(368, 0, 70, 34), it => it.Fill(32, 0, 32, 386)),
        RoundButton("cream", "glyphs/menu", profile.OnOptionsClicked, 88).Named("options").At(new Vector2(1, 0), -76, 76));

    static Element Line(Element sign, Element words) => Area(sign.At(new Vector2(0, 0.5f), 26), words.Fill(68));

    static Element Words() => WhiteText("", 30, FontWeight.Bold, CapitalLeft, Theme.Mist);

    static Element PresenceLine() => Driven<OnlineStatusRenderer>(static presence => Line(
        Icon("ui/presence-offline", 32).Out<Image>(image => presence.statusImage = image).Do(_ =>
        {
            (presence.onlineSprite, presence.busySprite) = (Sprites.Get("ui/presence-online"), Sprites.Get("ui/presence-busy"));
            presence.offlineSprite = presence.unavailableSprite = Sprites.Get("ui/presence-offline");
        }),
        Words().Named("status").Phrase("status_offline").Out<PhraseLocalizationRichTextUI>(label => presence.statusDescription = label)));

    /// <summary>Hangs below its button upright, and stands above it across. A tap anywhere else closes it.</summary>
    static Element Options(ProfileFillerV3 profile) => Area(
        Area().Inset(-4000).Named("scrim").Pressable(profile.OnCloseOptionClicked).AsGround(),
        Column(
            12,
            Area(Around("ui/shadow-panel", 0.3f), Picture("ui/balloon").Fill().Blocking()).OutsideLayout(),
            Option(ProfileOption.AddFriend, "profile_add_friend", "friends", profile.OnAddFriendPressed),
            Option(ProfileOption.WaitingAnswer, "profile_friend_asked", "clock", profile.AddPendingFriend),
            Option(ProfileOption.TakeBackRequest, "profile_take_back_request", "remove-friend", profile.TakeBackRequest),
            Option(ProfileOption.RemoveFriend, "profile_remove_friend", "trash", profile.OnRemoveFriendPressed),
            Option(ProfileOption.GoToClub, "profile_open_club", "club", profile.OnOpenClubPressed),
            Option(ProfileOption.Mute, "profile_mute", "chat", profile.MutePlayer),
            Option(ProfileOption.Unmute, "profile_unmute", "chat", profile.UnMutePlayer),
            Option(ProfileOption.Report, "profile_report", "flag", profile.OnReportPressed))
            .Do(built => built.GetComponent<VerticalLayoutGroup>()!.Padding = new(22, 22, 22, 32))
            .With<ContentSizeFitter>(static fitter => fitter.VerticalFit = FitMode.PreferredSize)
            .Either(
                it => it.Size(480, 0).At(Vector2.One, -24, -PlateHeight + 18, pivot: Vector2.One),
                it => it.Size(480, 0).At(Vector2.Zero, PlateWidth - 20, 24, pivot: Vector2.Zero))
            .Named("bubble").Out<RectTransform>(bubble => profile.bubble = bubble)
    ).With<CanvasGroup>().ClosedByEscape(() => profile.options.BlocksRaycasts, profile.OnCloseOptionClicked).Hidden()
        .Do(built => profile.options = built.GetComponent<CanvasGroup>()!);

    static Element Option(ProfileOption option, string key, string sign, Action pressed) =>
        CreamButton(key.GetLocalization(), pressed, $"glyphs/{sign}", 32).Layout(height: 92).Named($"{option}");
}

[Scene(SceneName)]
sealed class OtherProfileScene : PopupScene<OtherProfileSceneController>
{
    public const string SceneName = "OtherProfilePopup";

    protected override PopupShape? Shape => OtherProfileView.Shape;

    protected override Element Content(OtherProfileSceneController popup) => OtherProfileView.Build(content => popup.content = content);
}

public sealed class OtherProfileSceneController : PopupSceneController
{
    public ProfileFillerV3 content = null!;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        if (context is not OtherProfileSceneContext asked)
        {
            Close();
            return;
        }

        content.displayClubButton = asked.displayClubButton;
        if (asked.userPromise is { } user)
            content.Fill(user, asked.previousScene, asked.previousSceneContext);
        else if (!string.IsNullOrEmpty(asked.botUserName))
            content.Fill(asked.botUserName, asked.previousScene, asked.previousSceneContext);
    }
}

/// <summary>The way from a row of any list to the profile of the player in it.</summary>
public static class PlayerProfiles
{
    /// <param name="context">What the popup is told beside the player.</param>
    public static void Open(string userId, OtherProfileSceneContext? context = null)
    {
        var (navigation, asked) = (ServiceLocator.NavigationSystem, SceneManager.ActiveScene);
        if (userId == ServiceLocator.UserId)
            navigation.NavigateImmediate(MyProfileScene.SceneName);
        else
            ServiceLocator.UserManager!.GetUserProfile(userId, found =>
            {
                // The player may have gone on, or is being asked something by now.
                if (SceneManager.ActiveScene != asked)
                    return;
                context ??= new();
                context.userPromise = found;
                navigation.NavigateImmediate(OtherProfileScene.SceneName, context);
            });
    }
}

/// <summary>Whom "OtherProfilePopup" shows: a player, or a computer player by name.</summary>
public sealed class OtherProfileSceneContext : ISceneContext
{
    public RuzuraDeze? userPromise;
    public string? botUserName;

    /// <summary>Where the popup's back button leads; without one it has a close button.</summary>
    public string? previousScene;

    public ISceneContext? previousSceneContext;

    /// <summary>False when the profile is opened from a club's list of members.</summary>
    public bool displayClubButton = true;
}
