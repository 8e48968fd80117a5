using Harbinet.Ads;
using Harbinet.Economy;
using Harbinet.Home;
using static Harbinet.NewHome.InfoBar;

namespace Harbinet.DailyMissionsV2;

/// <summary>The week's gift, and the missions whose points fill it.</summary>
[Scene(SceneName)]
sealed class MissionsScene : PanelScene<DailyMissionUIManager>
{
    public const string SceneName = "DailyMissionsPanel";

    static readonly string[] Gifts = ["small", "medium", "big", "grand"];

    protected override void SetUp(DailyMissionUIManager panel)
    {
        panel.visibilityP = panel.visibilityL = InfoBarVisibility.CompleteShowWithBackButton;
        (panel.enableNavigationFromBar, panel.manager) = (true, ServiceLocator.MissionsManager);
        panel.superMissionTemplate = StarMission(panel.manager);
        panel.dailyMissionTemplate = Card<DailyMissionContainer>(panel.manager, "ui/well", static (_, card) => card, panel);
    }

    protected override Element Content(DailyMissionUIManager panel) => Area(
        ScreenTitle("missions_title".GetLocalization()),
        WeeklyGift(panel).Size(0, 0).Shaped(static (card, isWide) => card.SizeDelta = isWide ? new(504, 884) : new(1008, 540))
            .In(new(0.5f, 0.5f, 0, 506), new(0.5f, 0.5f, -672, -62)),
        PaperPanel(
            Text("missions_heading".GetLocalization(), 44, weight: FontWeight.ExtraBold, align: TextAlignment.CapitalLeft).Top(60, 30, 46),
            Column(Theme.ButtonGap).Fill(Theme.PanelPadding, Theme.PanelPadding, Theme.PanelPadding, 104)
                .Do(built => panel.containerContent = built.Transform)
        ).Size(0, 0).Shaped(static (paper, isWide) => paper.SizeDelta = isWide ? new(1312, 884) : new(1008, 1128))
            .In(new(0.5f, 0.5f, 0, -352), new(0.5f, 0.5f, 268, -62)),
        MissionHints.Build().Out<MissionHints>(hints => panel.hints = hints),
        Question(panel));

    /// <summary>A prize above its amount. What is gained flies off from here.</summary>
    public static Element Gain(Prize prize) => Gain(
        Area().With<Image>(image => (image.Sprite, image.PreserveAspect, image.RaycastTarget) = (prize.Sprite, true, false))
            .With<CurrencySource>(source =>
                (source.type, source.Enabled) = (Consts.CurrencyIdToCurrencyType.GetValueOrDefault(prize.Id), false)),
        Text($"+{prize.Text}", 30, Theme.Gain, FontWeight.ExtraBold));

    static Element Gain(Element picture, Element amount) => Area(picture.Fill(0, 36), amount.Bottom(36, 0, -10)).Layout(92, 108);

    static Element WeeklyGift(DailyMissionUIManager panel) => Driven<WeeklyChestContainer>(chest =>
    {
        panel.weeklyChestPanel = chest;
        chest.manager = panel.manager;
        chest.giftPositions =
        [
            .. Gifts.Select(static (size, index) => new GiftPositionData(new Vector2(0, 0.28f * GiftWidth),
                Sprites.Get($"missions/stand-{index + 1}"), Sprites.Get($"chests/gift-{size}"), Sprites.Get($"chests/gift-{size}-ready"))),
        ];
        return PaperPanel(
            Area(
                Picture("ui/plate-dark").Inset(3).With<Mask>().Containing(
                    Picture("ui/stage-plum").Fill(),
                    Picture("ui/rays", Color.White.WithAlpha(0.3f)).Size(1100, 1100).At(new Vector2(0.5f))),
                Picture("ui/picture-frame").Fill(),
                Area(
                    Picture("missions/stand-1").Size(GiftWidth, GiftWidth * 100 / 280).At(new Vector2(0.5f, 0), 0, 104).Named("stand")
                        .Out<Image>(stand => chest.giftBaseImage = stand),
                    Picture("chests/gift-small").Size(GiftWidth, GiftWidth).At(new Vector2(0.5f, 0)).Named("gift")
                        .Do(gift => chest.giftTransform = gift.RectTransform!)
                ).Shaped(static (room, isWide) => room.LocalScale = isWide ? Vector3.One : new Vector3(0.86f, 0.86f, 1))
            ).Shaped(static (stage, isWide) => stage.Stretch(22, isWide ? 330 : 190, 22, 22)),
            Band("missions_weekly_gift".GetLocalization())
                .Either(static band => band.Bottom(108, 118, -12), static band => band.Bottom(108, 238, -12)),
            Area(
                Area(
                    ScoreBar.Build(onDark: false, textSize: 30).Fill(34, 12, 0, 12)
                        .Out<ScoreBar>(bar => (chest.slider, chest.percentageText) = (bar.slider, bar.text)),
                    Icon("missions/point", 84).At(new Vector2(0, 0.5f), 36)).Do(built => chest.sliderPanel = built),
                SunButton("missions_open".GetLocalization(), chest.RedeemChest).Named("open-weekly-gift").Fill().Hidden()
                    .Do(built => chest.buttonPanel = built)
            ).Shaped(static (bar, isWide) => Place(bar, isWide, new(0, 0), new(40, 24), new(520, 84), up: 136)),
            TimerPill(390, "missions_new_week").Out<TimerController>(timer => chest.weekTimer = timer)
                .Shaped(static (timer, isWide) => Place(timer, isWide, new(1, 0), new(-430, 37), new(390, 58), up: 44)));
    });

    const float GiftWidth = 320;

    /// <summary>Upright the bar and the timer stand side by side, wide one above the other.</summary>
    static void Place(RectTransform part, bool isWide, Vector2 corner, Vector2 upright, Vector2 size, float up)
    {
        part.Pivot = isWide ? new Vector2(0.5f, 0) : Vector2.Zero;
        part.AnchorMin = part.AnchorMax = isWide ? new Vector2(0.5f, 0) : corner;
        part.SizeDelta = isWide ? size with { X = 400 } : size;
        part.AnchoredPosition = isWide ? new Vector2(0, up) : upright;
    }

    static Element StarMission(MissionsManager manager) =>
        Card<SuperDailyMissionContainer>(manager, "ui/well-chosen", static (star, card) => Area(
            card.Do(built => star.allContentPanel = built),
            Area(
                Icon("icons/star", 110).At(new Vector2(0, 0.5f), 92),
                Text("mission_star_done".GetLocalization(), 34, weight: FontWeight.ExtraBold, align: TextAlignment.CapitalLeft)
                    .Fill(170, 0, 300),
                TimerPill(230).Out<TimerController>(timer => star.hiddenTimer = timer).At(new Vector2(1, 0.5f), -150)
            ).Hidden().Do(built => star.waitingPanel = built)));

    static Element Card<T>(MissionsManager manager, string ground, Func<T, Element, Element> dress, DailyMissionUIManager? panel = null)
        where T : DailyMissionContainer, new() =>
        Driven<T>(card =>
        {
            card.manager = manager;
            var star = card as SuperDailyMissionContainer;
            return Area(Picture(ground).Fill(), dress(card, Area(
                Icon(star is null ? "missions/play" : "icons/star", 110).At(new Vector2(0, 0.5f), 90).Out<Image>(it => card.picture = it),
                Words(card).Shaped(static (words, isWide) => words.Stretch(168, 0, isWide ? 536 : 330)),
                Area(
                    Row(12,
                        Area()
                            .With<HorizontalLayoutGroup>(static row =>
                                (row.Spacing, row.ChildControlWidth, row.ChildControlHeight) = (12, true, true))
                            .Do(built => card.prizes = built.Transform),
                        Gain(Icon("missions/point", 72),
                            Text("", 30, Theme.Gain, FontWeight.ExtraBold).Out<TextLabel>(text => card.pointsText = text)))
                ).Size(230, 108).In(new(1, 1, -166, -64), new(1, 0.5f, -410, 0)),
                Area(
                    Area((star is null
                            ? RoundButton("teal", "glyphs/refresh", card.OpenReroll, 84).Named("change-mission")
                                .With<NewDailyMissionPopupEventListener>(it =>
                                    (it.newDailyMissionPopupEvent, it.objectEnhancer, it.button) =
                                        (panel!.hints.NewMissions, panel.hints.objectEnhancer, it.GetComponent<Button>()!))
                            : TimerPill(230).Out<TimerController>(timer => star.shownTimer = timer).Do(built => star.timerPanel = built))
                        .At(new Vector2(0.5f)).Do(built => card.rerollButton = built)
                    ).Do(built => card.inProgressPanel = built),
                    SunButton("mission_collect".GetLocalization(), card.RedeemPrize, size: 36)
                        .OnlyByClick().Named("collect").Fill().Hidden().Do(built => card.toRedeemPanel = built)
                ).Size(240, 88).In(new(1, 0, -166, 58), new(1, 0.5f, -150, 0))
            ).With<CanvasGroup>(group => card.popEffects = group)));
        }).Layout(height: 0, flexibleHeight: 1);

    /// <summary>Title and description, and the bar below them.</summary>
    static Element Words(DailyMissionContainer card) => Area(
        Text("", 38, weight: FontWeight.ExtraBold, align: TextAlignment.CapitalLeft).Out<TextLabel>(text => card.missionTypeText = text)
            .Shaped(static (text, isWide) => Span(text, isWide ? 0.66f : 0.72f, 0.96f)),
        Text("", 28, Theme.Muted, align: TextAlignment.UpperLeft, wrap: true).Out<TextLabel>(text => card.descriptionText = text)
            .Shaped(static (text, isWide) => Span(text, isWide ? 0.42f : 0.36f, isWide ? 0.68f : 0.72f)),
        ScoreBar.Build(onDark: false).Out<ScoreBar>(bar => (card.slider, card.percentageText) = (bar.slider, bar.text))
            .Shaped(static (bar, isWide) => Span(bar, isWide ? 0.25f : 0.2f, isWide ? 0.25f : 0.2f, 44)));

    /// <summary>As wide as the row, between two heights of it.</summary>
    static void Span(RectTransform part, float from, float to, float height = 0)
    {
        (part.AnchorMin, part.AnchorMax) = (new Vector2(0, from), new Vector2(1, to));
        (part.OffsetMin, part.OffsetMax) = (new Vector2(0, -height / 2), new Vector2(0, height / 2));
    }

    static Element Question(DailyMissionUIManager panel) => DialogLayer().With<CanvasGroup>().Hidden().Named("reroll").Do(built =>
        built.AddComponent<RerollMissionCanvas>(canvas =>
        {
            panel.rerollMissionCanvas = canvas;
            canvas.rerollMissionCanvasGroup = built.GetComponent<CanvasGroup>()!;
            built.Transform.Build(
                Fill(Theme.Scrim.WithAlpha(0.8f)).Blocking()
                    .With<Button>(button => button.OnClick.AddListener(canvas.CloseCanvas)).AsGround(),
                PopupPanel("mission_change_title".GetLocalization(), canvas.CloseCanvas, false,
                    NoticeText("mission_change_question".GetLocalization()).Fill(72, 190, 72, 80),
                    Area(
                        TealButton("", canvas.RequestChangeMissionTokens, "icons/token").OnlyByClick().Named("change-for-tokens")
                            .Out<TextLabel>(text => canvas.tokenCost = text).Fill().Do(button => canvas.tokenPanel = button),
                        TealButton("mission_change_video".GetLocalization(), icon: "icons/video").OnlyByClick().Named("change-for-video")
                            .WithVideo(VideoType.DailyMissionReload, canvas.RequestChangeMissionVideo, canvas.RequestVideoFailed)
                            .Fill().Do(button => canvas.videoRewardPanel = button)
                    ).Bottom(126, 48, 160)
                ).Size(972, 460).At(new Vector2(0.5f)).Do(paper => canvas.rerollMissionPanelEffect = paper.Transform));
        }));
}
