using com.Harbinet.Layout;
using static Harbinet.NewHome.InfoBar;

namespace Harbinet.Ads;

[Scene(SceneName)]
sealed class TelevisionScene : PanelScene<PanelSceneController>
{
    public const string SceneName = "TelevisionPanel";

    static readonly Vector2 Middle = new(0.5f);

    /// <summary>Left free above and below in a very tall window, so that the set and its prizes stay together.</summary>
    static float Slack => ScreenShape.SpareHeightUpright * 0.4f;

    protected override void SetUp(PanelSceneController screen) =>
        screen.visibilityP = screen.visibilityL = InfoBarVisibility.CompleteShowWithBackButton;

    protected override Element Content(PanelSceneController screen) => parent =>
    {
        var root = Area()(parent);
        root.AddComponent<TelevisionPanelViewController>(panel =>
        {
            panel.rewardButton = root.AddComponent<VideoRewardButton>(video => video.videoType = VideoType.TelevisionWatch);
            panel.rewardButton.VideoCompleted += panel.OnVideoCompleted;
            root.Transform.Build(
                ScreenTitle("television_title".GetLocalization()),
                Ladder(panel).Shaped(static (rect, isWide) =>
                    rect.Stretch(isWide ? 572 : 0, 36 + Slack, isWide ? 36 : 0, isWide ? 160 : 760 + Slack)),
                Subject(panel).Shaped(static (rect, isWide) =>
                {
                    (rect.AnchorMin, rect.AnchorMax) = isWide ? (Vector2.Zero, Vector2.UnitY) : (Vector2.UnitY, Vector2.One);
                    (rect.OffsetMin, rect.OffsetMax) = isWide
                        ? (new Vector2(36, 36 + ScreenShape.SpareHeight / 2), new Vector2(540, -160 - ScreenShape.SpareHeight / 2))
                        : (new Vector2(36, -724 - Slack), new Vector2(-36, -184 - Slack));
                }));
        });
        return root;
    };

    static Element Subject(TelevisionPanelViewController panel) => DarkPlate(
        TelevisionLook.Set(460).In(new Spot(0.5f, 0.5f, -240), new Spot(0.5f, 0.5f, 0, 160, 0.9f)),
        Tickets().Size(150, 60).At(Vector2.One, -99, -52),
        Area(
            WhiteText("television_heading".GetLocalization(), 44).Top(60),
            Text("television_text".GetLocalization(), 30, Theme.Mist, wrap: true).Top(120, 62),
            Picture("ui/well-dark").Bottom(136).Containing(
                Text("television_reset".GetLocalization(), 26, Theme.Mist).Top(40, 18, 16),
                IconAndText("glyphs/clock", 40, Theme.Sun, Text("", 44, Theme.Sun, FontWeight.ExtraBold).Named("reset")
                    .Out<TextLabel>(built => panel.resetTimerText = built)).Bottom(64, 14))
        ).Size(440, 350).In(new Spot(0.5f, 0.5f, 250), new Spot(0.5f, 0.5f, 0, -232)));

    static Element Tickets() => Picture("ui/well-dark").Containing(IconAndText(ExpressTicketDataModel.expressTicketIcon, 44, null,
        WhiteText("0", 32).Named("tickets")
            .Do(static built =>
                built.AddComponent<ExpressTicketAmount>(counter => counter.amountText = built.GetComponent<TextLabel>()!))));

    static Element Ladder(TelevisionPanelViewController panel) => Area(
        Across(WhiteText("", 48).Named("top text").Out<TextLabel>(built => panel.topText = built), 70, 405, side: 36),
        Across(Cards(panel), 660, 50),
        Arrow("previous", 0, 64, () => panel.scrollSnap.PreviousScreen(instant: false)).Do(built => panel.previousButton = built.Transform),
        Arrow("next", 1, -64, () => panel.scrollSnap.NextScreen(instant: false))
            .Do(built => (panel.nextButton = built.Transform).SceneObject.Find("Face")!.Transform.LocalRotation = 180),
        Row(14).Size(400, 20).At(Middle, 0, -282).Do(built => panel.dots = built.Transform),
        Across(
            Text("television_come_back".GetLocalization(), 36, Theme.Mist).Scaled(0).Out<TextLabel>(built => panel.comeBackText = built),
            60, -378, side: 36),
        SunButton("watch_video".GetLocalization(), panel.OnActionPressed, ExpressTicketDataModel.videoIcon, Theme.MainButtonText)
            .WithTicketSign().Size(620, 126).At(Middle, 0, -378).Scaled(0).Named("action").Do(built =>
            {
                (panel.actionButton, panel.actionButtonText) =
                    (built.GetComponent<Button>()!, built.GetComponentInChildren<TextLabel>(includeInactive: true)!);
                panel.videoSign = built.GetComponentInChildren<VideoRewardImageSwitcher>(includeInactive: true)!.Transform;
            }));

    static Element Cards(TelevisionPanelViewController panel) => ScrollView(Axis.Horizontal, 0).Named("steps")
        .With<SnappedScroll>(scroll =>
        {
            (panel.scrollSnap, panel.cards, scroll.autoLayoutItems) = (scroll, scroll.GetComponent<ScrollRect>()!.Content!, false);
            scroll.OnSnap.AddListener((page, _) => panel.televisionScrollCentered.RaiseEvent(page));
        })
        .With<DragTeller>(teller => teller.began = panel.televisionScrollDragging.RaiseEvent)
        .With<SnapOnElementClick>()
        .With<RefreshSnappedScrollOnOrientationChange>();

    static Element Arrow(string name, float side, float x, Action pressed) =>
        RoundButton("cream", "glyphs/back", pressed, Theme.TouchTarget).At(new Vector2(side, 0.5f), x, 50).Scaled(0).Named(name);

    /// <summary>Over the whole width, at a height from the middle.</summary>
    static Element Across(Element part, float height, float y, float side = 0) => part.Do(built =>
    {
        var rect = built.RectTransform!;
        rect.AnchorMin = new(0, 0.5f);
        rect.AnchorMax = new(1, 0.5f);
        rect.SizeDelta = new(-2 * side, height);
        rect.AnchoredPosition = new(0, y);
    });

    sealed class DragTeller : Component, IBeginDragHandler
    {
        public Action began = null!;

        public void OnBeginDrag(PointerEvent e)
        {
            // No other button moves the cards.
            if (e.Button == PointerButton.Left)
                began();
        }
    }
}
