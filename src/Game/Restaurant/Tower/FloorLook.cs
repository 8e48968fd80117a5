using Harbinet.Ads;
using Harbinet.NewHome.Home21Tutorial;

namespace Harbinet.Restaurant;

/// <summary>How the parts of a floor look. Places count from the room's top left corner.</summary>
static class FloorLook
{
    public const float Width = 1008, Height = 520;

    /// <summary>The card of a dish.</summary>
    public const float CardX = 344, CardY = 88, CardWidth = 476, CardHeight = 396;

    static readonly Color Veil = Color.Hex("1A1458").WithAlpha(0.42f);

    /// <summary>Seen from the room's middle.</summary>
    static readonly Rect NamePlate = new(434 - Width / 2, Height / 2 - 76, 296, 62);

    /// <summary>Puts an element's rectangle at a place of its parent, both counted from the top left.</summary>
    public static Element Box(this Element element, float x, float y, float width, float height) =>
        element.Size(width, height).At(new Vector2(0, 1), x + width / 2, -(y + height / 2), new Vector2(0.5f));

    public static Element Background() => Driven<FloorBackground>(static room => Area(
        Picture("restaurant/wall").Fill().Out<Image>(image => room.fullBackgroundImg = image),
        Area().Named("room").Do(built => room.decorationSocket = built.Transform),
        Area(
            Picture("restaurant/pier").Box(-36, 0, 36, Height).Out<Image>(image => room.sideBackgroundImg = image),
            Picture("restaurant/lift").Box(838, 120, 170, 360).Out<Image>(image => room.rightLifterBackground = image),
            Picture("restaurant/lift-lamp").Box(903, 142, 40, 40).Out<Image>(image => room.topLifterBackground = image),
            Picture("restaurant/lift-lamp-lit").Box(903, 142, 40, 40).Named("lit lamp").Do(built => room.elevatorLightObj = built),
            Window(
                // The feet of whoever stands in the cabin are level with the room's floor.
                Area(Area().Named("rider").Box(70, 308, 0, 0).Do(built => room.chefStartPosition = built.Transform))
                    .Named("cabin").Do(built => room.lifterInternalObj = built),
                Area(Picture("restaurant/lift-door").Fill()).Size(70, 280).At(new Vector2(0, 0.5f), 0, 0, new Vector2(0, 0.5f))
                    .Out<Image>(image => room.leftDoorImg = image),
                Area(Picture("restaurant/lift-door").Fill().Mirrored()).Size(70, 280).At(new Vector2(1, 0.5f), 0, 0, new Vector2(1, 0.5f))
                    .Out<Image>(image => room.rightDoorImg = image)
            ).Box(853, 192, 140, 280),
            Picture("ui/pill-dark").Box(466, 15, 264, 60).Containing(
                WhiteText("", 34).Fill(44, 2, 14, 0).Out<TextLabel>(label => room.floorTitle = label)),
            Picture("ui/step-current").Box(434, 12, 62, 65).Containing(
                Text("", 32, Theme.OnSun, FontWeight.ExtraBold).Fill(4, 5, 4, 0).Out<TextLabel>(label => room.floorNumber = label))
        ).Named("open floor").Do(built => room.lifterAnimator = built),
        Area(NewFloorLight.Build()).Named("new floor").With<CanvasGroup>(static group => group.BlocksRaycasts = false)
            .Out<CanvasGroup>(group => room.newFloorEffect = group)));

    public static Element Cook() => Driven<FloorAnimator>(static cook => Area(
        Steam.Build("restaurant/steam", 100, new(70, 250), new(112, 262)).Do(built => cook.steam = built)));

    public static Element Timer() => Driven<FloorTimer>(static timer => Area(
        Area(
            DarkPlate(),
            Picture("dishes/gratin").Box(12, 2, 104, 104).Out<Image>(image => timer.picture = image),
            Clock(timer.cooking).Box(138, 12, 322, 40)
                .Out<HorizontalLayoutGroup>(static row => row.ChildAlignment = ChildAlignment.MiddleLeft),
            ProgressBar(0, onDark: true).Box(134, 60, 318, 30).Out<BarFillerV2>(bar => timer.cooking.bar = bar)
        ).Box(CardX, CardY, CardWidth, 108).Named("cooking").Do(built => timer.cooking.root = built),
        Area(
            Clock(timer.building).Box(0, 0, 478, 40),
            ProgressBar(0, onDark: true).Box(44, 56, 390, 32).Out<BarFillerV2>(bar => timer.building.bar = bar)
        ).Box(265, 228, 478, 96).Named("building").Do(built => timer.building.root = built),
        Text("", 26, Theme.Muted, align: TextAlignment.CapitalLeft).Box(CardX + 238, CardY + 132, 190, 36).Named("takes")
            .Out<TextLabel>(label => timer.waitingText = label)
    )).Out<FloorTimer>(static timer => timer.SceneObject.AddComponent<TimerController>(it =>
    {
        it.timeFormat = TimeFormatType.Adaptive4Numbers;
        it.OnEndTimer.AddListener(timer.OnTimerEnded);
    }));

    public static Element ReduceTime() => Driven<FloorReduceTime>(static part => Area(
        TealButton("food_palace_two_hours".GetLocalization(), part.OnReduceTimePressed, "icons/video", 38)
            .Box(630, 208, 190, 88).Named("two hours less").WithTicketSign()));

    public static Element VideoReward() => Driven<FloorVideoReward>(static part => Area(Area(
            DarkPlate(),
            WhiteText("", 27, FontWeight.Bold).Box(20, 12, 376, 40).Out<TextLabel>(label =>
                part.purposeLocalization = label.SceneObject.AddComponent<PhraseLocalizationRichTextUI>()),
            ProgressBar(0, color: "sun", onDark: true).Box(24, 66, 428, 32).Out<BarFillerV2>(bar => part.timeBar = bar),
            Text("", 32, Theme.Sun, FontWeight.ExtraBold).Box(24, 112, 190, 60).Out<TextLabel>(label => part.reducedTimeText = label),
            TealButton("food_palace_watch".GetLocalization(), null, "icons/video", 32)
                .Box(226, 110, 226, 80).Named("watch again").WithTicketSign()
                .With<VideoRewardButton>(static it => it.videoType = VideoType.FoodPalaceReduceTime)
                .Out<VideoRewardButton>(it => part.videoRewardScript = it),
            RoundButton("coral", "glyphs/close", part.OnCancel, 60).Named("close video").At(new Vector2(1, 1), -22, -16))
        .Box(CardX, 208, CardWidth, 206)))
        .Out<FloorVideoReward>(static part => part.timerController = part.SceneObject.AddComponent<TimerController>(static it =>
            it.timeFormat = TimeFormatType.Adaptive4Numbers));

    public static Element Redeem() => Driven<FloorRedeemProduct>(static part => Area(
        // The floor's name stays bright.
        Area().Named("veil").With<HoleShade>(static veil => (veil.Color, veil.Hole, veil.RaycastTarget) = (Veil, NamePlate, false)),
        Window(Area(Picture("ui/rays", Color.White.WithAlpha(0.5f)).Fill(), Picture("ui/glow").Inset(110))
            .Box(581 - 340, 215 - 340, 680, 680)),
        Picture("restaurant/sleep").Box(352, 240, 100, 100),
        Area(
            Picture("dishes/gratin").Box(0, 0, 250, 250).Out<Image>(image => part.recepyToRedeem = image),
            PortionsTag.Build().Box(202, 8, 96, 96).Out<PortionsTag>(tag => part.multiplierText = tag)
        ).Box(456, 78, 250, 250).Named("dish").With<TransformScaleAnimation>(static it => (it.duration, it.ease) = (0.35f, Ease.OutBack)),
        Pill("dark", WhiteText("", 36, color: Theme.Candle).Out<TextLabel>(label => part.prizeToRedeemText = label)).Box(466, 308, 230, 68),
        SunButton("food_palace_collect".GetLocalization(), part.RedeemRecipe, size: 44).Box(431, 388, 300, 102).Named("collect dish")));

    public static Element UnderConstruction() => Driven<FloorUnderConstruction>(static site => Area(
        Area(
            Steam.Build("restaurant/dust", 60, new(250, 440), new(520, 470), new(800, 430)),
            DarkPlate().Box(265, 152, 478, 196)
        ).Named("works").Do(built => site.effect = built),
        Area(
            Window(Picture("ui/rays", Color.White.WithAlpha(0.55f)).Box(504 - 320, 280 - 320, 640, 640)),
            Picture("ui/pill-dark").Box(290, 136, 428, 66),
            SunButton("food_palace_open".GetLocalization(), site.ActivateFloor, size: 46).Box(342, 228, 324, 108).Named("open floor")
        ).Named("finished").Do(built => site.activateFloorButton = built),
        WhiteText("", 32).Box(290, 146, 428, 48).Out<TextLabel>(label => site.floorNumberAndTitleText = label)));

    static Element Clock(FloorTimer.Face face) =>
        IconAndText("glyphs/clock", 30, Theme.Sun,
            Text("", 36, Theme.Sun, FontWeight.ExtraBold).Out<TextLabel>(label => face.text = label), gap: 10);
}

/// <summary>The light in which a new floor appears: white at first, then rays that stay for a while.</summary>
sealed class NewFloorLight : Component
{
    const double FlashSeconds = 0.3;

    Image flash = null!;

    public static Element Build() => Area(
        Window(Picture("ui/rays", Color.White.WithAlpha(0.6f)).Box(504 - 420, 260 - 420, 840, 840)),
        Picture("ui/glow").Box(254, 10, 500, 500),
        Fill(Color.White).Named("flash")
    ).With<NewFloorLight>(static it => it.flash = it.Transform.Find("flash")!.GetComponent<Image>()!);

    protected override void OnEnable()
    {
        Tweens.Kill(flash);
        flash.Color = Color.White;
        flash.TweenFade(0, FlashSeconds);
    }
}
