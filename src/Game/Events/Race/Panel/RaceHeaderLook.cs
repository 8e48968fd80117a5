using Harbinet.MiniGames;
using Harbinet.Tournament;
using ZivazoV2;

namespace Harbinet.Events;

/// <summary>The horse's yard in its frame, with the prizes at the right and the feed button below.</summary>
static class RaceHeaderLook
{
    public const float Height = 640;

    const float FrameHeight = 472, Edge = 16, ControlHeight = 104, BoardWidth = 204;

    static readonly string[] Medals = ["gold", "silver", "bronze"];

    public static Element Build(HeaderFiller header) => PaperPanel(
        Area(Yard(header)).Fill(Edge, Height - FrameHeight - Edge, Edge, Edge),
        Area(
            Feeding(header).Do(built => header.inProgressContainer = built),
            State(header).Hidden().Do(built => header.genericContainer = built)).Bottom(ControlHeight, 26, 24));

    static Element Yard(HeaderFiller header) => Area(
        Picture("ui/plate-dark").Inset(3).With<Mask>().Containing(
            Picture("race/stable").Out<Image>(image => header.headerBackground = image).With<AspectRatioFitter>(static fitter =>
            {
                fitter.RectTransform.Pivot = new Vector2(0.5f, 0);
                (fitter.AspectMode, fitter.AspectRatio) = (AspectMode.EnvelopeParent, 1080f / 560);
            })).Do(built => header.woodContainer = built),
        Trough(header).In(new(0.5f, 0, 110, 72), new(0.5f, 0, 76, 72)),
        Area().Size(10, 10).In(new(0.5f, 0, -186, 24, 0.88f), new(0.5f, 0, -230, 24, 0.86f))
            .Do(built => header.horseSocket = built.RectTransform!),
        Area().Size(300, 280).In(new(0.5f, 0, -186, 164), new(0.5f, 0, -230, 164))
            .Pressable(header.ShowHorseBallon).AsGround().Named("ask the horse"),
        // Placed from above, since in a wide window the line about hay makes the yard lower.
        Speech(header).In(new(0.5f, 1, -92, -78), new(0.5f, 1, -110, -70)),
        Board(header).Do(built => header.prizeBoard = built).Size(BoardWidth, 372).At(new Vector2(1, 0), -18 - BoardWidth / 2, 18 + 186),
        TimerPill(BoardWidth).At(new Vector2(1, 1), -18 - BoardWidth / 2, -42).Do(built =>
        {
            header.raceTimer = built.GetComponent<TimerController>()!;
            header.timerBackground = built.GetComponent<Image>()!;
            header.raceTimerText = built.GetComponentInChildren<TextLabel>(includeInactive: true)!;
        }),
        Picture("ui/picture-frame").Fill(),
        Descriptor(header));

    /// <summary>What stands in front of the horse: its trough, or the gift when the race is over.</summary>
    static Element Trough(HeaderFiller header) => Area(
        Picture("ui/glow").Size(360, 300).At(new Vector2(0.5f), 0, 24).Do(built => header.giftGround = built),
        Area().Do(built => (header.forkAndKnife, header.shelfParent) = (built, built.Transform)),
        Icon("icons/gift", 170).At(new Vector2(0.5f), 0, 40)
            .Do(built => (header.prize, header.raceEndGift) = (built, built.GetComponent<Image>()!)))
        .Size(240, 107);

    static Element Speech(HeaderFiller header) => Area(
            Balloon("down", false, Text("", 28, wrap: true).Out<TextLabel>(label => header.arriveFirstText = label)).Size(300, 112)
                .Do(built => header.normalLeftPanel = built),
            Balloon("down", false, Text("", 28, wrap: true).Out<TextLabel>(label => header.specialDurationText = label))
                .Size(300, 112).Hidden().Do(built => header.specialLeftPanel = built))
        .Size(300, 112).With<CanvasGroup>().Out<CanvasGroup>(group => header.speechBalloon = group);

    static Element Board(HeaderFiller header) => Area(
        Area().Do(built => header.rightContainerParent = built.Transform),
        Area(
            Icon("icons/gift", 118).At(new Vector2(0.5f), 0, 0).Out<Image>(image => header.runningGift = image),
            Icon("glyphs/info", 40, Color.White).At(new Vector2(1, 0), -6, 8).Do(built => header.prizeInfoDummy = built))
            .Size(140, 124).At(new Vector2(0.5f, 1), 0, -78).Pressable(header.OnPrizeClick).Named("prize")
            .Out<Button>(button => header.prizeButton = button),
        WhiteText("race_prizes".GetLocalization(), Theme.LabelText, FontWeight.Bold, color: Theme.Mist).Top(36, 142, 8),
        Area([.. Medals.Select((medal, place) => PrizeRow(header, medal, place))]).Fill(8, 14, 8, 182));

    static Element PrizeRow(HeaderFiller header, string medal, int place) => Area(
            Icon($"icons/medal-{medal}", 48).At(new Vector2(0, 0.5f), 26),
            WhiteText("", 28, align: TextAlignment.CapitalRight, color: place == 0 ? Theme.Sun : Color.White).Fill(46, 0, 6)
                .Out<TextLabel>(label => header.weeklyPrizeTexts = [.. header.weeklyPrizeTexts, label]))
        .Part(Axis.Vertical, place, Medals.Length, 0).With<WeeklyPrizeContainer>().Named($"prize-{place + 1}")
        .Pressable<WeeklyPrizeContainer>(static prize => prize.OnClick())
        .Out<WeeklyPrizeContainer>(it => header.weeklyPrizes = [.. header.weeklyPrizes, it]);

    static Element Descriptor(HeaderFiller header) => Picture("ui/balloon").Size(360, 96).Hidden().Containing(
            Text("", 32, weight: FontWeight.ExtraBold).Fill(24, 14, 24, 10).Out<TextLabel>(label => header.descriptorText = label))
        .Do(built => header.descriptorPanel = built.RectTransform!);

    static Element Feeding(HeaderFiller header) => Area(
        Ingredient(header),
        Area(
            Steps(header).Do(built => header.canDonateContainer = built),
            Area(
                Text("race_wait".GetLocalization(), Theme.LabelText, Theme.Muted).Top(38, 8),
                TimerPill(260).At(new Vector2(0.5f, 0), 0, 34).Do(built =>
                {
                    header.waitTimer = built.GetComponent<TimerController>()!;
                    header.waitTimerText = built.GetComponentInChildren<TextLabel>(includeInactive: true)!;
                })).Hidden().Do(built => header.waitContainer = built)).LeftColumn(332),
        SunButton("").Named("feed").Fill(left: 356).OnlyByClick().Do(button =>
        {
            header.donateFace = button.GetComponent<Button>()!;
            header.feedButtonText = button.GetComponentInChildren<TextLabel>(includeInactive: true)!;
            header.feedButtonText.FontSize = header.feedButtonText.MaxSize = 50;
            header.feedButtonText.RectTransform.Stretch(left: 100);
            button.Find("Face")!.Transform.Build(Text("", 66).Size(84, 84).At(new Vector2(0, 0.5f), 78, 2).Out<TextLabel>(label =>
                (header.feedIcon, label.AutoSize) = (label, false)));
            header.donateButton = button.AddComponent<RepeatButton>(repeat =>
            {
                repeat.startTriggering.AddListener(header.DonationStart);
                repeat.trigger.AddListener(header.Donate);
                repeat.stopTriggering.AddListener(header.DonationEnded);
            });
        }));

    /// <summary>On the trough, though it belongs to the controls: it goes when there is nothing to feed.</summary>
    static Element Ingredient(HeaderFiller header) => Area(
            Picture("ui/glow").Size(210, 190).At(new Vector2(0.5f), 0, 34).Do(built => header.ingredientButtonEffect = built),
            Point().At(new Vector2(0.5f), 88, 52).Do(built => header.tutorialBalloonPlace = built.RectTransform!),
            Area(Food().Out<TextLabel>(label => header.ingredientIcon = label)).Named("food")
                .With<Animator>(static animator => animator.Controller = FoodMoves)
                .Out<Animator>(animator => header.donateAnimator = animator),
            Picture("ui/pill-dark").Size(134, 54).At(new Vector2(0.5f, 0), 0, 10)
                .Out<Image>(image => header.ownedFoodBackground = image).Containing(
                    WhiteText("", 30).Fill(10, 2, 46).Out<TextLabel>(label => header.ownedText = label),
                    Icon("glyphs/edit", 28, Color.White).At(new Vector2(1, 0.5f), -30)
                        .Out<Image>(image => header.ingredientSelectionButton = image)))
        .Size(220, 200).Pressable(header.OnIngredientButtonClicked).Named("ingredient")
        .Out<Button>(button => header.ingredientButton = button).In(new(0.5f, 1, 110, 144), new(0.5f, 1, 76, 144));

    /// <summary>The ingredient in the trough, and each piece of it that flies to the horse.</summary>
    public static Element Food() =>
        Text("", 108).Size(130, 130).At(new Vector2(0.5f), 0, 40).Out<TextLabel>(static label => label.AutoSize = false);

    /// <summary>The food jumps in the trough while the player feeds.</summary>
    static readonly AnimatorController FoodMoves = new AnimatorController()
        .State("Normal", new AnimationClip("Normal").Call(0, static animator => animator.Transform.LocalPosition = Vector3.Zero))
        .State("Pressed", new AnimationClip("Pressed") { Loop = true }.Animate<Transform>(
            "", AnimationCurve.Smooth((0, 0), (0.08f, 10), (0.16f, 0)),
            static (food, height) => food.LocalPosition = new Vector3(0, MathF.Round(height), 0)))
        .Go("Normal", "Pressed", on: "Pressed").Go("Pressed", "Normal", on: "Normal");

    /// <summary>How much a step gives, as keys of which one is lit.</summary>
    static Element Steps(HeaderFiller header) => parent =>
    {
        var built = Area().Named("steps")(parent);
        var keys = header.multiplierValues;
        for (var i = 0; i < keys.Length; i++)
            Picture("ui/key").Part(Axis.Horizontal, i, keys.Length, 12)(built.Transform);
        var chosen = Picture("ui/key-chosen")(built.Transform).RectTransform!;
        (chosen.AnchorMin, chosen.AnchorMax, chosen.SizeDelta) = (Vector2.Zero, Vector2.UnitY, Vector2.Zero);
        var selector = built.AddComponent<UISelector>(it =>
        {
            (it.containerTransform, it.slider, it.sliderMargin) = (built.RectTransform!, chosen, -8);
            (it.whiteColor, it.alphaColor) = (Theme.OnSun, Theme.Ink);
        });
        for (var i = 0; i < keys.Length; i++)
        {
            var step = i;
            Area().Part(Axis.Horizontal, i, keys.Length, 12)
                .Pressable(() => selector.SwitchMode(step)).Named($"step-{keys[i]}")(built.Transform);
        }

        selector.texts = [.. keys.Select((units, i) => Text($"{units}", 42, weight: FontWeight.ExtraBold)
            .Part(Axis.Horizontal, i, keys.Length, 12)(built.Transform).GetComponent<TextLabel>()!)];
        header.multiplierSelector = selector;
        return built;
    };

    static Element State(HeaderFiller header) => Area(
        Text("", 34, wrap: true).Out<TextLabel>(label => header.stateText = label).Fill(14, 4, 400, 4),
        SunButton("").Named("state").Size(380, ControlHeight).At(new Vector2(1, 0.5f), -190).Do(button =>
            (header.stateButton, header.stateButtonText) =
                (button.GetComponent<Button>()!, button.GetComponentInChildren<TextLabel>(includeInactive: true)!)));

    /// <summary>Over the whole screen.</summary>
    public static Element Tutorial(HeaderFiller header) => Area(
        Fill(Theme.Scrim.WithAlpha(0.72f)).With<CanvasGroup>().Hidden().Named("tutorial").Pressable(header.EndTutorial).AsGround()
            .Out<CanvasGroup>(group => header.tutorialBackground = group),
        TappingHand.Build(() => header.ingredientButton.RectTransform).Hidden().Do(built => header.tutorialHand = built),
        Point().With<ObjectEnhancer>().Out<ObjectEnhancer>(it => (header.enhancer, it.unenhanceOnDisable) = (it, true)));

    /// <summary>It looks out over the offers of hay.</summary>
    public static Element ShopHorse() => Icon("race/horse-eat", 360).At(new Vector2(0.5f, 0), 0, 10);

    public static Element[] HayPacks() =>
        [.. Enumerable.Range(1, 3).Select(static size => HeapPurchasableController.Build($"race/hay-{size}", "race_hay_amount"))];
}
