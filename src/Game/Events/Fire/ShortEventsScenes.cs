using Harbinet.Store.Backend;
using Harbinet.TweenLibrary;

namespace Harbinet.Events;

/// <summary>The fire above its paper: how it is lit, what it brings, and how long it lasts.</summary>
[Scene(ShortEventPopupController.SceneName)]
sealed class ShortEventsScene : PopupScene<ShortEventPopupController>
{
    const float StepHeight = 150;

    /// <summary>The time's share of a wide paper's last row. The button fills the rest.</summary>
    const float TimeShare = 0.55f;

    ShortEventPopupController? popup;

    protected override PopupShape? Shape =>
        popup is { IsLarge: false } ? PopupShape.OfHeight(620, 300)
        : ScreenShape.IsLandscape ? new(new(1240, 740), 230)
        : PopupShape.OfHeight(512 + StepCount * (StepHeight + 16), 360);

    /// <summary>The last step is for players whom the club chest's event reaches.</summary>
    static int StepCount => ServiceLocator.ShortEventDataGetter.GetEvent(ShortEventType.ShortEventClubChest) is null ? 3 : 4;

    /// <summary>The victories that light the fire.</summary>
    static int? Streak => ServiceLocator.ShortEventDataGetter.GetEvent(ShortEventType.ShortEventCoins)?.Mission?.target;

    protected override Element Content(ShortEventPopupController popup)
    {
        this.popup = popup;
        return Area(
            Sunburst.Build(1500).At(new Vector2(0.5f, 1), 0, 130)
                .Out<Sunburst>(static rays => rays.Swing()).Do(built => popup.rays = built),
            Area(
                BurningFlame.Build(400).At(new Vector2(0.5f), pivot: new Vector2(0.5f)).Do(built => popup.litFlame = built),
                Icon("fire/flame-off", 400).At(new Vector2(0.5f), pivot: new Vector2(0.5f)).Do(built => popup.unlitFlame = built),
                Icon("fire/ember", 260).At(new Vector2(0.5f), 0, -40).Do(built => popup.ember = built)
            ).Size(400, 400).In(new(0.5f, 1, 0, 170), new(0.5f, 1, 0, 152, 0.6f)),
            PopupPanel("", popup.Close, false,
                Phrase(34).Top(48, 92, 60).Out<PhraseLocalizationRichTextUI>(text => popup.subtitleLarge = text),
                Phrase(36).Top(150, 100, 70).Out<PhraseLocalizationRichTextUI>(text => popup.subtitleSmall = text),
                Phrase(34).Top(110, 250, 70).Out<PhraseLocalizationRichTextUI>(text => popup.infoLarge = text),
                Driven<ShortEventPopupAnimationController>(explanation => Steps(popup, popup.explanation = explanation))
                    .Fill(38, 0, 38, 160),
                Phrase(28).Bottom(40, 300, 60).Out<PhraseLocalizationRichTextUI>(text => popup.infoSmall = text)
                    .Shaped(static (text, isWide) => text.AnchoredPosition = new Vector2(0, isWide ? 214 : 292)),
                BeforeEvent(popup).Bottom(120, 210),
                RunningTime(popup),
                SunButton("", popup.OnClickButton, size: Theme.MainButtonText).Named("fire-main")
                    .Do(built => (popup.playButton, popup.button) = (built, Phrased(built)))
                    .Shaped((button, isWide) =>
                    {
                        var isBesideTime = isWide && popup.IsLarge;
                        (button.AnchorMin, button.AnchorMax) = (new Vector2(isBesideTime ? TimeShare : 0, 0), Vector2.UnitX);
                        (button.OffsetMin, button.OffsetMax) = (new Vector2(isBesideTime ? 20 : 48, 48), new Vector2(-48, 174));
                    })
            ).Do(built => popup.title = Phrased(built.Find("title")!)));
    }

    static Element Steps(ShortEventPopupController popup, ShortEventPopupAnimationController explanation)
    {
        ShortEventButton streak = null!;
        var lines = new List<UITweenScale>();
        return Area(
            Area(
                Fill(Color.Hex("E3C48D")).Size(6, (StepCount - 1) * (StepHeight + 16))
                    .At(new Vector2(0, 1), 48, -StepHeight / 2, new Vector2(0.5f, 1))
                    .Shaped(static (rail, isWide) => rail.GetComponent<Image>()!.Enabled = !isWide)
                    .Do(built => explanation.progressBar = built.RectTransform!),
                Step(0, "icons/trophy", lines,
                    Heading("fireevent_popup_step1", Streak).Fill(0, 62, 0, 12),
                    Area().Size(170, 54).At(Vector2.Zero, 0, 14, Vector2.Zero).Named("ticks")
                        .With<ShortEventButton>(it => (streak = it).buttonType = ShortEventButtonType.EndMatch)
                        .Do(built => FlameLook.Ticks(streak, 54)(built.Transform))),
                Step(1, "fire/flame-1", lines,
                    Heading("fireevent_popup_step2").Fill(0, 62, 0, 12), Line("fireevent_popup_step2_info"))
            ).Do(built => popup.steps = built),
            Area(
                Step(2, "icons/coin", lines,
                    Gain().Fill(0, 62, 0, 12).Out<TextLabel>(text => popup.coinEvent1 = text),
                    Line("").Out<TextLabel>(text => popup.coinEvent2 = text),
                    Picture("ui/badge").Size(104, 46).At(Vector2.Zero, -84, 26).Containing(WhiteText("", 26).Fill(8, 0, 8, 0))
                        .Out<TextLabel>(text => popup.coinEventTag = text)),
                Step(3, "icons/chest-teal", lines,
                    Gain().Fill(0, 62, 0, 12).Out<TextLabel>(text => popup.chest = text), Line("fireevent_popup_chest_info"))
                    .Hidden(StepCount < 4)
            ).Do(built => popup.rewards = built)
        ).Do(_ => explanation.steps = [.. lines.Where(static line => line.SceneObject.ActiveSelf)]);
    }

    static Element Step(int index, string icon, List<UITweenScale> lines, params Element[] words) => Area(
            Picture("ui/round-dark").Size(64, 68).At(new Vector2(0, 0.5f), 48).Containing(WhiteText($"{index + 1}", 30).Fill(0, 4)),
            Area(
                Picture(index == 0 ? "ui/well-chosen" : "ui/well").Fill(),
                Icon(icon, 104).At(new Vector2(0, 0.5f), 92, pivot: new Vector2(0.5f)),
                Area(words).Fill(176, 0, 16)).Fill(104))
        .Shaped((step, isWide) =>
        {
            step.Pivot = new Vector2(0.5f);
            var hasNeighbour = isWide && index % 2 == 0 && index + 1 < StepCount;
            (step.AnchorMin, step.AnchorMax) =
                (new Vector2(isWide && index % 2 == 1 ? 0.5f : 0, 1), new Vector2(hasNeighbour ? 0.5f : 1, 1));
            var top = (isWide ? index / 2 : index) * (StepHeight + 16);
            (step.OffsetMin, step.OffsetMax) = (new Vector2(0, -top - StepHeight), new Vector2(hasNeighbour ? -8 : 0, -top));
        })
        .With<UITweenScale>(line =>
        {
            line.uiTweenSequence =
                new(TweenActivationEvent.Custom, new UITweenScaleData(0.28f, AnimationCurve.Of(Ease.OutBack), finalScale: Vector3.One));
            lines.Add(line);
        });

    static Element BeforeEvent(ShortEventPopupController popup) => Area(
        Phrase(30).Top(44).Out<PhraseLocalizationRichTextUI>(text => popup.timer = text),
        TimerPill(300).At(new Vector2(0.5f, 0), 0, 30)
            .Out<TimerController>(it => (popup.timerController1, popup.timerText1) = (it, LabelOf(it)))
    ).Do(built => popup.preEventPanel = built);

    static Element RunningTime(ShortEventPopupController popup) => Area(
        TimerPill(300, "fireevent_ends_in").At(new Vector2(0.5f), -150)
            .Out<TimerController>(it => (popup.timerController2, popup.timerText2) = (it, LabelOf(it))),
        Balloon("left", hot: true,
            IconAndText("fire/extend-1", 72, null, Text("fireevent_extend".GetLocalization(), 32, weight: FontWeight.ExtraBold)))
            .Size(250, 92).At(new Vector2(0.5f), 168).Named("extend-fire").Pressable(popup.OfferExtension).Hidden()
            .Do(built => popup.extensionBalloon = built)
    ).Shaped((line, isWide) =>
    {
        // The chooser needs no button to go there, and leaves the row to the time.
        var isAlone = popup.playButton is { ActiveSelf: false };
        (line.AnchorMin, line.AnchorMax) = (Vector2.Zero, new Vector2(isWide && !isAlone ? TimeShare : 1, 0));
        var up = isWide ? 60 : isAlone ? 110 : 186;
        (line.OffsetMin, line.OffsetMax) = (new Vector2(0, up), new Vector2(0, up + 100));
    });

    static Element Phrase(float size) => Text("", size, Theme.Muted, wrap: true).With<PhraseLocalizationRichTextUI>();

    static PhraseLocalizationRichTextUI Phrased(SceneObject built) =>
        built.GetComponentInChildren<TextLabel>(includeInactive: true)!.SceneObject.GetOrAdd<PhraseLocalizationRichTextUI>();

    static Element Heading(string key, params object?[] numbers) =>
        Text(key.GetLocalization(numbers), 38, weight: FontWeight.ExtraBold, align: TextAlignment.CapitalLeft);

    static Element Gain() => Text("", 40, Theme.Gain, FontWeight.ExtraBold, TextAlignment.CapitalLeft);

    static Element Line(string key) =>
        Text(key == "" ? "" : key.GetLocalization(), 28, Theme.Muted, align: TextAlignment.CapitalLeft).Fill(0, 16, 0, 84);

    static TextLabel LabelOf(TimerController timer) => timer.GetComponentInChildren<TextLabel>(includeInactive: true)!;
}

/// <summary>More time for the fire, at three prices.</summary>
[Scene(ShortEventsExtensionSceneController.SceneName)]
sealed class ShortEventsExtensionScene : PopupScene<ShortEventsExtensionSceneController>
{
    const int Offers = 3;

    protected override PopupShape? Shape => PopupShape.OfHeight(800);

    protected override Element Content(ShortEventsExtensionSceneController popup) =>
        PopupPanel("fireevent_extend_title".GetLocalization(), popup.OnNavigateBack, false,
                NoticeText("fireevent_extend_text".GetLocalization()).Top(80, 90, 70),
                TimerPill(360, "fireevent_ends_in").At(new Vector2(0.5f, 1), 0, -210).Out<TimerController>(timer =>
                    (popup.eventTimer, popup.eventTimerText) = (timer, timer.GetComponentInChildren<TextLabel>(includeInactive: true)!)),
                WideRow(Theme.ButtonGap,
                    [.. Enumerable.Range(0, Offers).Select(index => Slot(index, popup).Layout(width: 0, flexibleWidth: 1))])
                    .Fill(Theme.PanelPadding, 48, Theme.PanelPadding, 270))
            .Do(built => popup.backButtons = [built.Find("close")!.GetComponent<Button>()!]);

    static Element Slot(int index, ShortEventsExtensionSceneController popup) => Area(
            Picture("store/card").Fill(),
            Icon($"fire/extend-{index + 1}", 210).At(new Vector2(0.5f, 1), 0, -130),
            WhiteText("", 40, shadow: Theme.Night).Bottom(56, 134, 10).Named("time"),
            TealButton("", size: 38).Named("buy").Bottom(100, 24, 20).Selling())
        .Named($"extension-{index + 1}").With<FireEventExtensionSlot>(slot =>
        {
            popup.fireEventExtensionSlots.Add(slot);
            slot.extensionTimeText = slot.SceneObject.Find("time")!.GetComponent<TextLabel>()!;
            slot.storeButton = slot.SceneObject.Find("buy")!.GetComponent<PurchaseButtonV2>()!;
            slot.storeButton.OnPurchaseSuccess += slot.OnPurchaseCompleted;
        });
}
