using static Harbinet.Engine.TextAlignment;
using static Harbinet.NewHome.InfoBar;
using static Harbinet.Players.ProfilePages;

namespace Harbinet.Social;

[Scene(DuelsSceneController.SceneName)]
sealed class DuelsScene : PanelScene<DuelsSceneController>
{
    const float PlateHeight = 760, PlateWidth = 504, Gap = 32;
    const float PickerHeight = 196;

    protected override void SetUp(DuelsSceneController panel)
    {
        panel.visibilityP = panel.visibilityL = InfoBarVisibility.CompleteShowWithBackButton;
        panel.enableNavigationFromBar = true;
        panel.panelEnterAuthority = panel.SceneObject.AddComponent<AuthorityRunner>();
    }

    protected override Element Content(DuelsSceneController panel) => TitledScreen(
        "duel_event_title",
        Area(
            DarkPlate(Stake(panel)).Either(static it => it.Top(PlateHeight), static it => it.LeftColumn(PlateWidth)),
            PaperPanel(Partners(panel)).Either(static it => it.Fill(top: PlateHeight + Gap), static it => it.Fill(left: PlateWidth + Gap)))
            .Hidden().Do(built => panel.mainContent = built));

    static Element Stake(DuelsSceneController panel) => Area(
        Banner().Either(static it => it.Top(424, 20).Width(968), static it => it.Top(296, 20, 20)),
        WhiteText("duel_subtitle".GetLocalization(), 46).Aligned(CapitalLeft, CapitalCenter)
            .Either(static it => it.Bottom(70, PickerHeight + 38).Do(static line => Inset(line, 38, 330)),
                static it => it.Top(60, 344, 24)),
        WhiteText("duel_side_by_side".GetLocalization(), Theme.BodyText, FontWeight.Bold, color: Theme.Mist)
            // Upright, the picture takes its place.
            .Top(40, 408, 24).Shaped(static (line, isWide) => line.GetComponent<TextLabel>()!.Enabled = isWide),
        TimerPill(206).In(new(1, 0, -222, PickerHeight + 72), new(0.5f, 1, -52, -500))
            .Out<TimerController>(timer => panel.eventTimerController = timer),
        RoundButton("cream", "glyphs/info", panel.OnInfoPopupClicked, 74).Named("rules")
            .In(new(1, 0, -70, PickerHeight + 72), new(0.5f, 1, 110, -500)),
        DuelsTableInfoController.Build(onPaper: false, autoInitialize: true).Named("stake")
            .Out<DuelsTableInfoController>(picker => panel.duelsTableInfoController = picker)
            .Either(static it => it.Bottom(PickerHeight, 24, 32), static it => it.Bottom(PickerHeight + 40, 30, 20)));

    /// <summary>Only its sides are cut.</summary>
    public static Element Banner() => Area(
        Picture("ui/plate-dark").Inset(3).With<Mask>().Containing(Picture("duels/banner").With<AspectRatioFitter>(static fitter =>
            (fitter.AspectMode, fitter.AspectRatio) = (AspectMode.EnvelopeParent, 972 / 420f))),
        Picture("ui/picture-frame").Fill());

    static Element Partners(DuelsSceneController panel) => Window(
            HappyHour(panel).Top(146).Hidden().Do(built => panel.happyHourContainer = built.RectTransform!),
            Area(
                People(panel).Hidden().Do(built => panel.listContainer = built.RectTransform!),
                Nobody().Hidden().Do(built => panel.noFriendsBox = built)))
        .Fill(Theme.PanelPadding, 34, Theme.PanelPadding, 34);

    static Element HappyHour(DuelsSceneController panel) => Area(
        Picture("ui/well-chosen").Fill(),
        Icon("duels/happy-hour", 120).At(new Vector2(0, 0.5f), 82).Shaped((icon, _) => icon.LocalScale = new Vector3(0.9f)),
        Text("duel_happy_hour".GetLocalization(), 38, Theme.OnSun, FontWeight.ExtraBold, CapitalLeft)
            .Top(54, 14).Do(static line => Inset(line, 158, 350)),
        TimerPill(320).At(Vector2.One, -18, -14, Vector2.One).Out<TimerController>(timer => panel.happyHourTimerController = timer),
        Area(
                Text("", 27, Theme.OnSun, align: CapitalLeft, wrap: true).Out<TextLabel>(label => panel.happyHourDescriptionText = label)
                    .Do(static line => Inset(line, 158, 350)),
                ProgressBar(0, onDark: true, format: "{0} / {1}").Size(320, 46).At(new Vector2(1, 0.5f), -18, 0, new Vector2(1, 0.5f))
                    .Out<BarFillerV2>(bar => panel.winMatcheSlider = bar))
            .Named("happy-hour-progress").Bottom(64, 10).Do(built => panel.happyHourProgress = built));

    static Element People(DuelsSceneController panel) => Driven<DuelsFriendScroll>(scroll =>
    {
        (panel.friendListScroll, scroll.duelsTableInfoController) = (scroll, panel.duelsTableInfoController);
        scroll.renew = () => panel.InitMidSection().Forget();
        return Area(
            Text("duel_choose_partner".GetLocalization(), 42, weight: FontWeight.ExtraBold, align: CapitalLeft).Top(60, 0, 8),
            Text("", 28, Theme.Muted, align: CapitalRight).Named("ready").Top(60, 0, 8).Out<TextLabel>(label => scroll.readyCount = label),
            ScrollView(Axis.Vertical, 0).With<CustomLayoutRecyclingList>(list => scroll.recycleScroller = list).Fill(top: 76));
    });

    static Element Nobody() => Column(18,
        Icon("notices/no-friends", 250).Layout(height: 250).Do(static built => built.GetComponent<Image>()!.PreserveAspect = true),
        Text("duel_nobody".GetLocalization(), 38, weight: FontWeight.ExtraBold).Layout(height: 56),
        Text("duel_nobody_text".GetLocalization(), 29, Theme.Muted, wrap: true).Layout(height: 120),
        Area(TealButton("duel_find_friends".GetLocalization(),
            static () => ServiceLocator.NavigationSystem.EnqueueNavigation(FriendsScene.SceneName)).Named("find-friends")
            .Size(460, 108)).Layout(height: 116));

    static void Inset(SceneObject line, float left, float right)
    {
        var rect = line.RectTransform!;
        (rect.OffsetMin, rect.OffsetMax) = (rect.OffsetMin with { X = left }, rect.OffsetMax with { X = -right });
    }
}
