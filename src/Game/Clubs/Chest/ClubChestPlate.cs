using static Harbinet.Engine.TextAlignment;

namespace Harbinet.Club;

/// <summary>The look of the weekly chest. The club's screen has a line of room for it upright, and a column across.</summary>
static class ClubChestPlate
{
    const float StepSize = 50;

    public static Element Build() => Driven<ChestClubController>(static chest => Area(
        Picture("ui/well-dark").Fill(),
        Area(
            Sunburst.Build(200).At(new Vector2(0.5f)).Do(built => chest.chestParticles = built),
            Area().Size(236, 236).At(new Vector2(0.5f)).Do(built => chest.newChestSocket = built.Transform),
            Icon("icons/tag-x2", 92).At(Vector2.One, -50, -48).Out<Image>(image => chest.tagImage = image).With<CanvasGroup>()
                .Out<CanvasGroup>(tag => chest.tagCanvasGroup = tag)
                .Do(chest.fireEventGojs.Add)
        ).Either(static it => it.LeftColumn(212),
            static it => it.Top(196, 4).Do(static built => built.RectTransform!.AnchorMax = new(0.44f, 1))).With<RectMask>(),
        Area(
            Title(label => chest.levelText = label),
            Subtitle(label => chest.victoriesText = label)
        ).Do(built => chest.levelContainer = built),
        Area(
            TimerPill(216).In(new(1, 1, -220, -46), new(0.44f, 1, 106, -146)).Out<TimerController>(timer => chest.timer = timer),
            RoundButton("cream", "glyphs/info", chest.OnChestButtonPress, 64).Named("about the chest")
                .In(new(1, 1, -54, -48), new(1, 1, -42, -46))
        ).Do(built => chest.onGoingContainer = built),
        Area(
            Picture("ui/pill-dark").Fill(),
            Area(Picture("ui/progress-mint").Fill().Do(built => chest.fill = built.RectTransform!)).Inset(4),
            Area().Do(built => chest.stepsContainer = built.Transform)
        ).With<Slider>(slider => (slider.Interactable, slider.FillRect, chest.victoriesSlider) = (false, chest.fill, slider)).Named("track")
            .Either(static it => it.Bottom(30, 72).Do(static built => Span(built, 232, 58)),
                static it => it.Bottom(28, 72, 38)),
        SunButton("club_chest_collect".GetLocalization(), chest.OnRedeemPressed, size: 36).Named("collect chest")
            .Do(built => chest.redeemObj = built).Either(static it => it.Top(92, 14).Do(static built => Span(built, -270, 20, from: 1)),
                static it => it.Top(84, 112).Do(static built => Span(built, 0, 16, from: 0.44f))),
        Notice("club_chest_pause", "club_chest_pause_text", "icons/hourglass", timer => chest.pauseTimer = timer)
            .Do(built => chest.pauseBetweenChests = built),
        Notice("club_chest_next_week", "club_chest_next_week_text", "icons/hourglass", timer => chest.nextChestTimer = timer)
            .Do(built => chest.chestNextWeek = built),
        Notice("club_chest_taken", "club_chest_taken_text", "icons/hourglass", timer => chest.afterTakenTimer = timer)
            .Do(built => chest.chestTaken = built),
        Notice("club_chest_blocked", "club_chest_blocked_text", "icons/lock", null).Do(built => chest.migrationNotice = built)));

    public static ClubChestLevelStep Step(Transform track, int index, int count)
    {
        var built = ClubChestLevelStep.Build(StepSize)(track);
        built.RectTransform!.AnchorMin = built.RectTransform.AnchorMax = new((index + 1f) / count, 0.5f);
        built.RectTransform.AnchoredPosition = Vector2.Zero;
        return built.GetComponent<ClubChestLevelStep>()!;
    }

    /// <summary>Across the parent, or what is right of a share of it, less the margins.</summary>
    static void Span(SceneObject built, float left, float right, float from = 0)
    {
        var rect = built.RectTransform!;
        rect.AnchorMin = rect.AnchorMin with { X = from };
        (rect.OffsetMin, rect.OffsetMax) = (rect.OffsetMin with { X = left }, rect.OffsetMax with { X = -right });
    }

    static Element Title(Action<TextLabel> take) => WhiteText("", 38, align: CapitalLeft).Out(take)
        .Either(static it => it.Top(52, 20).Do(static built => Span(built, 232, 340)),
            static it => it.Top(48, 22).Do(static built => Span(built, 0, 92, from: 0.44f)));

    static Element Subtitle(Action<TextLabel> take) => WhiteText("", 26, FontWeight.Bold, CapitalLeft, Theme.Mist).Out(take)
        .Either(static it => it.Top(36, 72).Do(static built => Span(built, 232, 300)),
            static it => it.Top(36, 72).Do(static built => Span(built, 0, 10, from: 0.44f)));

    /// <summary>Why there is no chest to be filled, and from when on there is.</summary>
    static Element Notice(string title, string text, string sign, Action<TimerController>? timer) => Area(
        Icon(sign, 72).In(new(0, 0, 178, 52), new(0.44f, 1, -40, -160)),
        Area(
            WhiteText(title.GetLocalization(), 36, align: CapitalLeft).Either(static it => it.Top(50, 26), static it => it.Top(46, 2)),
            WhiteText(text.GetLocalization(), 26, FontWeight.Bold, CapitalLeft, Theme.Mist)
                .Either(static it => it.Top(36, 82), static it => it.Top(30, 44)),
            timer is null ? Area() : TimerPill(380, "club_chest_starts").In(new(0, 0, 190, 56), new(0, 1, 190, -128)).Out(timer)
        ).Either(static it => it.Fill(left: 232, right: 20), static it => it.Fill(24, 0, 16, 218)));
}
