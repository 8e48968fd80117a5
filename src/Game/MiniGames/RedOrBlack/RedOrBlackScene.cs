using Harbinet.Analytics;
using Harbinet.NewHome;
using Harbinet.Store.Backend;

namespace Harbinet.MiniGames;

/// <summary>A house of prizes at night, and a card table before it (wide: beside it).</summary>
[Scene(RedOrBlackController.SceneName)]
sealed class RedOrBlackScene : PanelScene<RedOrBlackController>
{
    protected override void SetUp(RedOrBlackController panel)
    {
        panel.visibilityP = panel.visibilityL = UserInfoBarComponent.InfoBarVisibility.CompleteShowWithBackButton;
        (panel.enableNavigationFromBar, panel.disableBackground) = (true, true);
    }

    protected override Element Content(RedOrBlackController panel) => Area(
        Picture("red-or-black/night")
            .With<AspectRatioFitter>(static night => (night.AspectMode, night.AspectRatio) = (AspectMode.EnvelopeParent, 1)),
        ScreenTitle("minigame_black_or_red".GetLocalization()),
        House(panel).In(new(0.5f, 0, 0, 835, 0.967f), new(0.5f, 0, -534, -7, 0.93f)),
        Table(panel).In(new(0.5f, 0, 0, 397), new(0.5f, 0, 413, 398)),
        RoundButton(
            "cream", "glyphs/info", static () => ServiceLocator.NavigationSystem.EnqueueNavigation(RedOrBlackInfoScene.SceneName), 84)
            .At(Vector2.One, -84, -214).Named("info"),
        DialogLayer().Do(built => panel.dialogs = built.Transform));

    /// <summary>Measured from the picture's top left.</summary>
    static Element At(Element part, float x, float y) => part.At(new Vector2(0, 1), x, -y, new Vector2(0.5f));

    static Element House(RedOrBlackController panel) => Picture("red-or-black/house").Containing(
    [
        At(Picture("red-or-black/sign").Out<Image>(sign => panel.neonSign = sign), 450, -32),
        .. Enumerable.Range(0, RedOrBlackGame.maxScore).Select(step =>
            At(PrizeWindow.Build(step).Out<PrizeWindow>(window => panel.windows[step] = window),
                step % 2 == 0 ? 318 : 582, 744 - 57 * step)),
        At(Point(), 450, 300).Do(sky => panel.fireworks =
        [
            .. new Vector2[] { new(-330, 240), new(330, 280), new(-380, -40), new(390, 20), new(-120, 420), new(160, 400) }
                .Select(place => Point().At(new Vector2(0.5f), place.X, place.Y)(sky.Transform).AddComponent<Firework>()),
        ]),
    ]);

    static Element Table(RedOrBlackController panel) => Picture("red-or-black/table").Out<Image>(table => panel.table = table).Containing(
        At(Target(panel, "red", 1, pile => panel.redSocket = pile), 238, 338),
        At(Target(panel, "black", 0, pile => panel.blackSocket = pile), 842, 338),
        At(Icon("glyphs/arrow-right", 44, Theme.Candle.WithAlpha(0.7f)).Mirrored(), 396, 338),
        At(Icon("glyphs/arrow-right", 44, Theme.Candle.WithAlpha(0.7f)), 684, 338),
        At(Count("suits/hearts-white", label => panel.redCardsCont = label), 238, 536),
        At(Count("suits/spades-white", label => panel.blackCardsCont = label), 842, 536),
        At(DarkPlate(Row(22, [.. Enumerable.Range(0, RedOrBlackGame.maxLifes).Select(life =>
            NeonHeartController.Build().Out<NeonHeartController>(heart => panel.heartController[life] = heart))])).Size(392, 118), 540, 62),
        At(Deck(), 540, 344),
        At(Area().Size(CardEventHandlerRedOrBlack.Size.X, CardEventHandlerRedOrBlack.Size.Y)
            .Do(socket => panel.cardSocket = socket.Transform), 540, 338),
        At(Picture("hosts/hand-cursor").Hidden().Do(built => panel.hand = built), 570, 410),
        At(Pill("dark", WhiteText("redorblack_drag".GetLocalization(), 32)).Size(540, 66).Hidden()
            .Do(built => panel.dragHint = built), 540, 656),
        At(SunButton("", panel.BuyMatch, size: Theme.MainButtonText).OnlyByClick().Size(520, 118).Hidden().Named("buy game")
            .Do(built => panel.buyButton = built).Out<TextLabel>(label => panel.buyText = label), 540, 664),
        At(SunButton("redorblack_take".GetLocalization(), panel.OnRetirerPressed, size: Theme.MainButtonText)
            .OnlyByClick().Size(520, 118).Hidden().Named("take the prize").Do(built => panel.getPrizeButton = built), 540, 664),
        At(Balloon("down", false, Text("", 36, weight: FontWeight.ExtraBold).Out<TextLabel>(label => panel.getPrizeComicText = label))
            .Size(290, 84).Hidden().Do(built => panel.getPrizeComic = built), 540, 560),
        Seller("bought", seller => panel.purchaseMatch = seller), Seller("begun", seller => panel.purchaseStartMatch = seller));

    static Element Target(RedOrBlackController panel, string color, int seed, Action<Transform> pile) =>
        Picture($"red-or-black/target-{color}").Size(262, 332).Named(color)
            .With<RedOrBlackTarget>(target =>
            {
                (target.seed, target.color) = (seed, color);
                panel.targets = [.. panel.targets, target];
            })
            .Pressable<RedOrBlackTarget>(panel.Choose)
            .Containing(Area().Do(built => pile(built.Transform)));

    static Element Count(string sign, Action<TextLabel> label) =>
        Pill("dark", IconAndText(sign, 34, null, WhiteText("", 28).Out(label), gap: 10)).Size(190, 56);

    static Element Deck() => Area([.. Enumerable.Range(0, 3).Select(static i =>
        Picture("cards/back", Theme.Dimmed).Size(CardEventHandlerRedOrBlack.Size.X, CardEventHandlerRedOrBlack.Size.Y)
            .At(new Vector2(0.5f), 0, 4 - i * 6))])
        .Size(0, 0);

    /// <summary>Sells without a button of its own, and without a word: the game itself shows what was bought.</summary>
    static Element Seller(string name, Action<PurchaseButtonV2> take) => Point().Named(name).With<PurchaseButtonV2>(seller =>
    {
        (seller.feature, seller.turnOffIfNotAvailable) = (Feature.RedOrBlack, false);
        (seller.defaultSuccessToastKey, seller.customSuccessToastKey) = (false, "");
        if (name == "begun")
            (seller.defaultFailToastKey, seller.customFailToastKey) = (false, "");
        take(seller);
    });
}

/// <summary>How it is played, and the odds.</summary>
[Scene(SceneName)]
sealed class RedOrBlackInfoScene : PopupScene<PopupSceneController>
{
    public const string SceneName = "RedOrBlackInfoPopup";

    protected override PopupShape? Shape => GameInfo.Shape;

    protected override Element Content(PopupSceneController popup) => GameInfo.Build(popup, "minigame_black_or_red", "redorblack", [],
        Area(Picture("cards/back").Size(104, 146).At(new Vector2(0.5f), -10),
            Picture("hosts/hand-cursor").Size(88, 110).At(new Vector2(0.5f), 28, -6)),
        Picture("red-or-black/window-lit").Size(176, 80),
        Icon("red-or-black/heart", 110));
}
