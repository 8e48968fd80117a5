using static Harbinet.NewHome.InfoBar;

namespace Zivazo;

/// <summary>The table that the player waits for, and beside or below it the cat that shuffles meanwhile.</summary>
[Scene(WaitingRoomPanelSceneController.SceneName)]
sealed class WaitingRoomScene : PanelScene<WaitingRoomPanelSceneController>
{
    protected override void SetUp(WaitingRoomPanelSceneController room)
    {
        (room.backBehaviour, room.registerToNavigationHistory, room.disableBackground) = (BackBehaviour.Custom, false, true);
        room.visibilityP = room.visibilityL = InfoBarVisibility.OnlyBackButton;
        room.waitingRoomUI = room.SceneObject.AddComponent<WaitingRoomUI>();
    }

    protected override Element Content(WaitingRoomPanelSceneController room)
    {
        var ui = room.waitingRoomUI;
        return Area(
            PlaceBackdrop.Build().Out<PlaceBackdrop>(built => ui.backdrop = built),
            ScreenTitle("waiting_room_title".GetLocalization(), hasCounters: false).Do(built => ui.title = built),
            Stage(ui).Size(860, 720).In(new(0.5f, 0.5f, 0, -440), new(0.5f, 0.5f, 470, -20)),
            Card(ui).Size(860, 850).In(new(0.5f, 0.5f, 0, 346), new(0.5f, 0.5f, -470, -58)),
            Safe(ui).Size(860, 130).In(new(0.5f, 0, 0, 100), new(0.5f, 0.5f, 470, -420)));
    }

    static Element Card(WaitingRoomUI ui) => PaperPanel(
        Area().Top(490, 22, 22).Do(built => ui.placeSocket = built.Transform),
        Pill("dark", IconAndText("icons/cards", 44, null, WhiteText("", 30).Out<TextLabel>(built => ui.gameModeText = built)))
            .Size(230, 62).At(new Vector2(0, 1), 162, -76),
        Band("").Size(884, 108).At(new Vector2(0.5f, 1), 0, -522).Named("table-name").Do(built => ui.band = built),
        Area().Size(170, 170).At(new Vector2(0, 1), 108, -510).Do(built => ui.tableHeaderSocket = built.Transform),
        WideRow(Theme.ButtonGap,
            Amount(ui, "ui/well", "bet_colon", 48, "entry", built => ui.betText = built, built => ui.betLabel = built)
                .Layout(width: 0, flexibleWidth: 3),
            Amount(ui, "ui/well-chosen", "waiting_room_prize", 54, "prize",
                built => ui.jackpotText = built, built => ui.jackpotLabel = built).Layout(width: 0, flexibleWidth: 5)
                .Containing(Icon("icons/coin-fever", 84).At(new Vector2(0, 1), 40, -22).Containing(Area().With<Confetti>())
                    .Named("coins-fever").Hidden().Do(built => ui.coinsFeverParticles = built))
        ).Bottom(184, 54, Theme.PanelPadding));

    static Element Amount(WaitingRoomUI ui, string ground, string labelKey, float size, string name, Action<TextLabel> take,
        Action<TextLabel> takeLabel) => Area(
            Picture(ground).Fill(),
            Text(labelKey.GetLocalization(), 30, Theme.Muted).Top(44, 22, 20).Out(takeLabel),
            Text("", size, weight: FontWeight.ExtraBold).Bottom(90, 22, 26).Named(name).Out(take),
            Point().At(Vector2.One, -34, -8).Do(built => ui.multiplierTagSocket.Add(built.Transform)));

    static Element Stage(WaitingRoomUI ui) => Area(
        ExpertVeil.Build(Picture("ui/rays", Theme.Sun).Size(1100, 1100).At(new Vector2(0.5f), 0, 70))
            .With<ExpertCustomizationControllerBase>(),
        Picture("ui/glow", Color.White.WithAlpha(0.35f)).Size(760, 760).At(new Vector2(0.5f), 0, 70),
        Area(
            Area().Size(520, 520).At(new Vector2(0.5f), 0, 80).Do(built => ui.mascotteSocket = built.Transform),
            WhiteText("waiting_room_looking".GetLocalization(), 50).Bottom(70, 96),
            WhiteText("", 110, color: Theme.Sun).Bottom(140, 18).Out<TextLabel>(built => ui.worthyOpponentText = built)
        ).Named("looking").Do(built => ui.looking = built),
        Area(
            Area().Size(840, 300).At(new Vector2(0.5f), 0, -90).Do(built => ui.playersSocket = built.Transform),
            Ribbon("waiting_room_found".GetLocalization(), size: 56).Size(760, 140).At(new Vector2(0.5f), 0, 160),
            Area().With<Confetti>()
        ).Named("match-found").Hidden().Do(built => ui.gameFoundText = built));

    static Element Safe(WaitingRoomUI ui) => DarkPlate(
            Icon("home/side-safe", 112).At(new Vector2(0, 0.5f), 90).Do(built => ui.safeBalloonTransform = built.Transform),
            WhiteText("waiting_room_safe".GetLocalization(), 32, align: TextAlignment.CapitalLeft).Fill(176, 66, 300, 18),
            WhiteText("", 32, align: TextAlignment.CapitalRight, color: Theme.Sun)
                .Fill(400, 66, 34, 18).Out<TextLabel>(built => ui.safeCoinsText = built),
            ProgressBar(0, color: "sun", onDark: true).Fill(176, 24, 34, 70).Out<BarFillerV2>(built => ui.safeSlider = built),
            WaitingRoomSafeAnimation.Build().At(new Vector2(0, 0.5f), 90).Out<WaitingRoomSafeAnimation>(built =>
                (ui.safeAnimation, built.safeSlider, built.safeCoinsText) = (built, ui.safeSlider, ui.safeCoinsText)))
        .Pressable(ui.ShowSafeProgress).Named("safe").Hidden().Do(built => ui.safeContainer = built);
}
