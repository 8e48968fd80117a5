using Harbinet.Store.Backend;
using static Harbinet.NewHome.InfoBar;

namespace Zivazo;

/// <summary>The safe between its flags, and the plate with what it holds and what it costs.</summary>
[Scene(SafePanelControllerV2.SceneName)]
sealed class SafeScene : PanelScene<SafePanelControllerV2>
{
    protected override void SetUp(SafePanelControllerV2 panel)
    {
        panel.visibilityP = panel.visibilityL = InfoBarVisibility.CompleteShowWithBackButton;
        panel.enableNavigationFromBar = true;
    }

    protected override Element Content(SafePanelControllerV2 panel) => Area(
        Area(
            Picture("ui/rays", Theme.Sun.WithAlpha(0.34f)).Size(1700, 1700).At(new Vector2(0.5f)).Out<Image>(rays => panel.rays = rays),
            Flag("FA8066", "icons/token", 8).At(new Vector2(0.5f), -434, 88).Do(flag => panel.drappiSx = flag.Transform),
            Flag("38C2B6", "icons/coin", -8).At(new Vector2(0.5f), 434, 88).Do(flag => panel.drappiDx = flag.Transform),
            Area(SafeDoor.Build().At(new Vector2(0.5f)).Out<SafeDoor>(safe => panel.safe = safe)).Scaled(1.26f),
            Area().With<Confetti>().Hidden().Out<Confetti>(confetti => panel.sparkleParticles = confetti)
        ).Size(0, 0).In(new(0.5f, 0.5f, 0, 372), new(0.5f, 0.5f, -480, -56, 0.92f)),
        Area(
            ScreenTitle("safe".GetLocalization()),
            Plate(panel).Size(0, 0).Shaped(static (plate, isWide) => plate.SizeDelta = new Vector2(isWide ? 908 : 1008, 840))
                .In(new(0.5f, 0.5f, 0, -500), new(0.5f, 0.5f, 470, -90))).With<CanvasGroup>(group => panel.headerCanvasGroup = group));

    static Element Flag(string color, string icon, float degrees) => Area(
        Picture("home/flag", Color.Hex(color)).Size(156, 195).At(new Vector2(0.5f), pivot: new Vector2(0.5f)),
        Icon(icon, 64).At(new Vector2(0.5f), 0, 14)).Size(156, 195).Turned(degrees);

    static Element Plate(SafePanelControllerV2 panel) => DarkPlate(
        Picture("ui/ribbon-coral").Size(800, 140).At(new Vector2(0.5f, 1), 0, -6)
            .Do(ribbon => panel.ribbonTransform = ribbon.Transform).Containing(
                WhiteText("", 50, shadow: Color.Hex("99291B")).Fill(90, 22, 90, 0).Named("obtainable")
                    .Out<TextLabel>(text => panel.obtainableText = text)),
        WhiteText("safe_progress".GetLocalization(), 32, FontWeight.Bold, color: Theme.Mist)
            .Top(48, 96, 40).Do(line => panel.safeProgressContent = line),
        WhiteText("safe_completed".GetLocalization(), 34, color: Theme.Sun).Top(48, 96, 40).Do(line => panel.safeCompletedContent = line),
        SafeGauge.Build("icons/coin", gauge => panel.coins = gauge).Top(187, 164, 32),
        SafeGauge.Build("icons/token", gauge => panel.tokens = gauge).Top(187, 366, 32),
        TimerPill(340, "safe_ends_in").At(new Vector2(0.5f, 1), 0, -606).Out<TimerController>(timer => panel.timer = timer),
        SunButton("", size: Theme.MainButtonText).Named("buy").Size(600, 130).At(new Vector2(0.5f, 0), 0, 100).Selling(seller =>
        {
            (panel.purchaseButton, seller.feature) = (seller, Harbinet.Analytics.Feature.Safe);
            (seller.turnOffIfNotAvailable, seller.defaultSuccessToastKey, seller.customSuccessToastKey) = (false, false, "");
        }, asked: () => (Sprites.Get("safe/heap"), panel.obtainableText.Text))
            .Out<Button>(button => panel.purchaseButtonComponent = button));
}
