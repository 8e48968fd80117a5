using Harbinet.Home;
using Harbinet.Restaurant;
using static Harbinet.NewHome.InfoBar;

namespace Zivazo;

[Scene(BastilleEventPanelController.SceneName)]
sealed class BastilleEventScene : PanelScene<BastilleEventPanelController>
{
    protected override void SetUp(BastilleEventPanelController panel)
    {
        panel.visibilityP = panel.visibilityL = InfoBarVisibility.CompleteShowWithBackButton;
        (panel.enableNavigationFromBar, panel.disableBackground) = (true, true);
        panel.panelEnterAuthorityRunner = panel.SceneObject.AddComponent<AuthorityRunner>();
    }

    protected override Element Content(BastilleEventPanelController panel) => Area(
        Area().Named("room").Do(built => panel.backgroundContainer = built.RectTransform!),
        // The bar is shaded here, and would darken it.
        ScreenTitle("coupon_factory_event".GetLocalization())
            .With<Canvas>(static it =>
                (it.OverrideSorting, it.SortingLayerName, it.SortingOrder) = (true, HomeFrame.Layer, HomeFrame.BarOrder + 1)),
        Area(
            Area(Picture("factory/fox").Size(258, 344).At(new Vector2(0.5f, 0)))
                .Either(static it => it.Box(0, 0, 0, 0).Scaled(0), static it => it.Box(36, 170, 300, 334).Scaled(1)),
            TimerPill(240).In(new(0.5f, 1, 0, -205), new(0, 1, 430, -450)).Out<TimerController>(timer => panel.eventTimer = timer)
                .Out<TextLabel>(label => panel.eventTimerText = label),
            Card(panel, 0), Card(panel, 1), Card(panel, 2),
            Table(panel).Either(static it => it.Box(36, 1440, 1008, 440), static it => it.Box(36, 500, 504, 542))
        ).Either(static room => room.Size(1080, 1920), static room => room.Size(1920, 1080)));

    static Element Card(BastilleEventPanelController panel, int index) => RecipeCard.Build<BastilleRecipeContainer>((RecipeSize)index)
        .Either(it => it.Box(36 + index * 341, 840, 326, 565), it => it.Box(572 + index * 443, 560, 426, 483))
        .Out<BastilleRecipeContainer>(panel.recipeContainers.Add);

    static Element Table(BastilleEventPanelController panel) => DarkPlate(
        FramedPicture("table/place-print-shop").Do(built => panel.tableFrame = built.Transform.Children[^1].GetComponent<Image>()!)
            .Either(static it => it.Fill(30, 28, 524, 28), static it => it.Fill(24, 272, 24, 20)),
        RoundButton("cream", "glyphs/info",
            static () => ServiceLocator.NavigationSystem.NavigateImmediate(CouponFactoryInfoSceneController.SceneName), 76)
            .In(new(1, 1, -68, -74), new(1, 1, -66, -66)),
        WhiteText("coupon_factory_win".GetLocalization(), 30, align: TextAlignment.CapitalLeft).Named("win")
            .Out<TextLabel>(label => panel.titleTexts = [label])
            .Either(static it => it.Fill(508, 330, 120, 28), static it => it.Fill(28, 232, 28, 272)),
        Picture("ui/well-dark").Out<Image>(frame => panel.tableInfoFrames = [frame]).Containing(
                WhiteText("", 32).Fill(12, 0, 12, 0).Out<TextLabel>(label => panel.tableFeeText = label))
            .Either(static it => it.Fill(508, 172, 310, 138), static it => it.Fill(24, 128, 292, 316)),
        TealButton("play".GetLocalization(), panel.Play, size: 46).Named("play")
            .Either(static it => it.Fill(714, 172, 30, 138), static it => it.Fill(228, 128, 24, 316)),
        Picture("ui/well-dark").Named("next event").Pressable(panel.ShowBalloon).Out<Image>(box => panel.nextEventBox = box).Containing(
                Icon("icons/trophy", 72).At(new Vector2(0, 0.5f), 62).Out<Image>(image => panel.nextEventImage = image),
                WhiteText("", 26, FontWeight.Bold, TextAlignment.CapitalLeft).Fill(116, 6, 12, 6)
                    .Out<TextLabel>(label => panel.nextEventText = label))
            .Either(static it => it.Fill(508, 28, 30, 290), static it => it.Fill(24, 20, 24, 428)),
        Balloon("down", hot: false, Text("coupon_factory_next_balloon".GetLocalization(), 26, wrap: true).Inset(8))
            .Named("balloon").Hidden().Do(built => panel.nextEventBalloon = built.Transform)
            .Either(static it => it.Size(480, 120).At(new Vector2(1, 0), -268, 240),
                static it => it.Size(440, 120).At(new Vector2(0.5f, 0), 0, 220)));
}
