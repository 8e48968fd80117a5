using com.Harbinet.Layout;
using Harbinet.Restaurant;
using static Harbinet.Home.ChooseTableButtonCenteringHandler;

namespace Harbinet.Home;

/// <summary>A table's card in the chooser: its place in a frame, name, facts and the way in, with a curtain that hangs behind it.</summary>
public static class TableCard
{
    /// <summary>From the middle of one card to that of the next.</summary>
    public const float Pitch = 640;

    const float Width = 680;
    const float Height = 900;
    const float CurtainHeight = 280;

    /// <summary>Room for the tokens under the coins, which the dearest tables need.</summary>
    const float SecondLine = 28;

    [SceneTemplate("table-card")]
    public static Element Plain() => Build("coral");

    [SceneTemplate("table-card-expert")]
    public static Element Expert() => Build("teal", "chooser_top_expert");

    [SceneTemplate("table-card-monthly")]
    public static Element Monthly() => BuildMonthly("coral");

    [SceneTemplate("table-card-monthly-expert")]
    public static Element MonthlyExpert() => BuildMonthly("teal");

    static Element BuildMonthly(string band) =>
        Build<MonthlyTableButtonController, MonthlyTableVisualHandler, ChooseTableButtonChestHandler>(band, "chooser_top_monthly")
            .Out<MonthlyTableButtonController>(static button => button.ingredientRewardButtonTemplate = RaceIngredientReward.Build());

    public static Element Build(string band, string topTextKey = "") =>
        Build<ChooseTableButtonController, ChooseTableButtonVisualHandler, ChooseTableButtonChestHandler>(band, topTextKey);

    /// <summary>A card with handlers of a feature's own.</summary>
    /// <param name="band">Coral, teal or dark.</param>
    /// <param name="onPicture">What lies on the place's picture, such as a timer.</param>
    public static Element Build<TButton, TVisual, TChest>(
        string band, string topTextKey = "", Func<TButton, TVisual, Element>? onPicture = null)
        where TButton : ChooseTableButtonController, new()
        where TVisual : ChooseTableButtonVisualHandler, new()
        where TChest : ChooseTableButtonChestHandler, new() => parent =>
    {
        var page = Area().Layout(Pitch, Height).Hidden()(parent);
        var button = page.AddComponent<TButton>();
        var visual = page.AddComponent<TVisual>(static it => it.highlight = "#" + Theme.Ink.ToHex().TrimStart('#'));
        var chest = page.AddComponent<TChest>();
        var centering = page.AddComponent<ChooseTableButtonCenteringHandler>(it => it.topTextLocalizationKey = topTextKey);
        (button.visualHandler, button.chestHandler, button.centeringHandler) = (visual, chest, centering);
        button.ingredientRewardButtonTemplate = TableIngredients.Build();

        SceneObject cover = null!;
        Area(
                Curtain(chest, centering),
                Area(
                        Hollow(Around("ui/shadow-button", 0.9f, 0.8f)),
                        Picture("ui/panel").Fill().Blocking(),
                        Place(button, visual, centering).Containing(onPicture?.Invoke(button, visual) ?? Area())
                            .Top(452 - SecondLine, 20, 20),
                        Name(visual, band),
                        Facts(visual).Top(126 + SecondLine, 584 - SecondLine, 38),
                        SunButton("tables_play".GetLocalization(), button.OnButtonClicked, size: Theme.MainButtonText).Named("play")
                            .Bottom(126, 44, 38).Do(built => visual.playable = [.. visual.playable, built]),
                        Reason(visual).Bottom(118, 50, 38).Do(built => visual.locked = [.. visual.locked, built]),
                        Corner(visual).At(new Vector2(0, 1), -6, 6, new Vector2(0, 1)),
                        Corner(visual).At(Vector2.One, 6, 6, new Vector2(0, 1)).Mirrored(),
                        Area().Size(170, 170).At(new Vector2(0.5f, 1), 0, -22).Do(built => visual.tableHeaderSocket = built.RectTransform!))
                    .With<Button>(static it => it.IsGround = true).With<UIAudioButton>()
                    .Out<Button>(it => (button.tableButton = it).OnClick.AddListener(button.OnButtonClicked)),
                Area().Named("bring-forward").Blocking().Do(built => cover = built)
                    .With<Button>(it => it.OnClick.AddListener(() => page.GetComponentInParent<SnappedScroll>()?.SnapAnimated(page))))
            .Size(Width, Height).With<TableCardLook>(look => look.cover = cover)(page.Transform);
        page.AddComponent<ScrollPositionLerp>(static lerp => lerp.FillListeners());
        page.SetActive(true);
        return page;
    };

    /// <summary>Five cards move at once, so nothing is drawn that another part covers or that can't be seen.</summary>
    static Element Hollow(Element picture) => picture.Out<Image>(static image => image.FillCenter = false);

    /// <summary>The metal corners and the band hide the picture's corners, which spares it a mask.</summary>
    static Element Place(
        ChooseTableButtonController button, ChooseTableButtonVisualHandler visual, ChooseTableButtonCenteringHandler centering) =>
        Area(
            Fill(Color.Hex("C99A55")),
            Picture("table/place-village-square").Top(476, 3, 3).Out<Image>(picture => visual.background = picture),
            Fill(Theme.Night.WithAlpha(0.5f)).Inset(3).Out<Image>(shade => visual.darkenBackground = shade),
            Chain().Out<Animator>(chain => centering.chainAnimator = chain),
            Column(8, CashBack("icons/coin", label => visual.coinsCashBackText = label),
                CashBack("icons/token", label => visual.tokensCashbackText = label))
                .Size(230, 104).At(new Vector2(0, 0), 128, 160).Do(built => visual.cashBackTag = built),
            Row(10).Size(520, 96).At(new Vector2(1, 0), -276, 72).Do(built => button.eventRewardsContainer = built.RectTransform)
                .Out<LayoutGroup>(static row => row.ChildAlignment = ChildAlignment.MiddleRight));

    static Element CashBack(string icon, Action<TextLabel> take) => Picture("ui/name-teal").Layout(230, 48).Containing(
        Icon(icon, 40).At(new Vector2(1, 0.5f), -28, 2),
        WhiteText("", Theme.SmallestText, FontWeight.Bold).Fill(12, 4, 50, 0).Out(take));

    /// <summary>It rattles while the table is locked, and bursts when the player first sees it open.</summary>
    static Element Chain()
    {
        var rattle = new AnimationClip("Rattle").Animate<Transform>("",
            AnimationCurve.Smooth((0, 0), (0.08f, 1.6f), (0.2f, -1.3f), (0.32f, 0.7f), (0.45f, 0)), static (chain, angle) =>
                chain.LocalRotation = angle);
        var burst = new AnimationClip("Burst")
            .Animate<Transform>("", AnimationCurve.Smooth((0, 1), (0.5f, 1), (0.65f, 0.96f), (1.3f, 1.25f)),
                static (chain, scale) => chain.LocalScale = new Vector3(scale, scale, 1))
            .Call(0.65f, static chain => chain.GetComponent<Image>()!.Sprite = Sprites.Get("home/chain-broken"))
            .Animate<CanvasGroup>("", AnimationCurve.Linear((0, 1), (0.95f, 1), (1.3f, 0)), static (chain, alpha) => chain.Alpha = alpha);
        return Picture("home/chain").Size(690, 460).At(new Vector2(0.5f)).With<CanvasGroup>()
            .With<Animator>(it => it.Controller = new AnimatorController()
                .State("Still").State(rattle.Name, rattle).State(burst.Name, burst)
                .Go(null, rattle.Name, IsLocked).Go(rattle.Name, "Still").Go(null, burst.Name, IsUnlocked));
    }

    static Element Name(ChooseTableButtonVisualHandler visual, string band) => Area(
        Picture($"ui/band-{band}").Fill(),
        Picture("ui/band-dark").Fill().Do(built => visual.locked = [.. visual.locked, built]),
        WhiteText("", Theme.TitleText).Fill(36, 14, 36, 0).Named("name").Out<TextLabel>(label => visual.titleText = label)
    ).Size(704, 108).At(new Vector2(0.5f, 1), 0, SecondLine - 516);

    static Element Facts(ChooseTableButtonVisualHandler visual) => WideRow(10,
        Fact("tables_entry", 1.35f, label => visual.betText = label).Do(built => visual.playable = [.. visual.playable, built]),
        Fact("tables_jackpot", 1.6f, label => visual.jackpotText = label),
        Fact("tables_target", 0.8f, label => visual.tableScore = label).Do(built => visual.playable = [.. visual.playable, built]));

    static Element Fact(string key, float share, Action<TextLabel> take) => Well(
        Text(key.GetLocalization(), 25, Theme.Muted).Top(36, 14, 8),
        Text("", 38, weight: FontWeight.ExtraBold, wrap: true).Named(key).Bottom(70 + SecondLine, 6, 16)
            .Out<TextLabel>(label => label.MinSize = 20).Out(take)).Layout(0, flexibleWidth: share);

    static Element Reason(ChooseTableButtonVisualHandler visual) => Picture("ui/plate-dark").Containing(
        Icon("icons/lock", 66).At(new Vector2(0, 0.5f), 62),
        Text("", 30, Color.White, align: TextAlignment.MiddleLeft, wrap: true).Named("reason").Fill(116, 10, 20, 8)
            .Out<TextLabel>(label => visual.blockedDescriptionText = label));

    static Element Corner(ChooseTableButtonVisualHandler visual) =>
        Picture("home/corner").Out<Image>(corner => visual.corners = [.. visual.corners, corner]);

    /// <summary>Raised, it is hidden behind the card.</summary>
    static Element Curtain(ChooseTableButtonChestHandler chest, ChooseTableButtonCenteringHandler centering) => Picture("home/curtain")
        .Named("curtain").Size(640, CurtainHeight).At(new Vector2(0.5f, 0), 0, 30, new Vector2(0.5f, 0)).Containing(Area(
                Picture("ui/glow").Named("glow").Size(330, 330).At(new Vector2(0, 0), 140, 146).Scaled(0),
                Icon("chests/wood", 196).Named("chest").At(new Vector2(0, 0), 140, 146).Out<Image>(image => chest.chestImage = image),
                WhiteText("", 32, align: TextAlignment.CapitalLeft).Size(316, 44).At(new Vector2(0, 0), 404, 178)
                    .Out<TextLabel>(label => chest.titleText = label),
                ScoreBar.Build().Size(316, 46).At(new Vector2(0, 0), 404, 122).Out<ScoreBar>(bar => chest.progression = bar),
                Point().In(new(0, 0, 445, 4), new(0, 0, 24, 146)).Do(built => chest.balloonTransform = built.Transform))
            .Named("table-chest").Pressable(chest.OnChestClicked).Hidden())
        .Do(curtain =>
        {
            var content = curtain.Transform.GetChild(0).SceneObject;
            centering.drappoUpController = Drop(curtain, 30, 0.18, Ease.InCubic);
            centering.drappoDownController = Drop(curtain, -58, 0.3, Ease.OutBack);
            centering.drappoDownWithChestController = Drop(curtain, 46 - CurtainHeight, 0.4, Ease.OutBack);
            centering.drappoDownWithChestController.OnStarted.AddListener(() => content.SetActive(true));
            // A full chest hops a few times, then waits in its light.
            chest.onRedeemable = curtain.AddComponent<StepSequencePlayer>(static player => player.Steps.AddRange(
                new AnimationStep("table-chest/glow", static glow => glow.Transform.TweenScale(1, 0.4), Delay: 1.5),
                new AnimationStep("table-chest/chest", static box =>
                    box.Transform.TweenScale(1.14f, 0.35).SetEase(Ease.InOutSine).SetLoops(10, LoopType.Yoyo))));
        });

    static StepSequencePlayer Drop(SceneObject curtain, float height, double seconds, Ease ease) =>
        curtain.AddComponent<StepSequencePlayer>(player =>
            player.Steps.Add(new AnimationStep("", moved => moved.RectTransform!.TweenAnchorPositionY(height, seconds).SetEase(ease))));
}
