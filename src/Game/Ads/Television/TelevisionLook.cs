using Harbinet.Economy;
using Harbinet.Home;

namespace Harbinet.Ads;

/// <summary>The parts of the Television's screens.</summary>
static class TelevisionLook
{
    public static readonly Vector2 CardSize = new(446, 566);

    static readonly Vector2 Middle = new(0.5f), TopMiddle = new(0.5f, 1), Foot = new(0.5f, 0);

    /// <summary>The set with a picture on its screen.</summary>
    public static Element Set(float width) => Area(Area(
            Area(
                Picture("ui/stage-plum").Fill(),
                Icon("icons/video", 210).At(Middle),
                Picture("television/glass").Fill()
            ).Size(400, 300).At(Middle, -58, -10),
            Picture("television/set").Fill()
        ).Size(660, 600).Scaled(width / 660)).Size(width, width * 600 / 660);

    public static Element HomeIcon() => parent =>
    {
        var button = HomeLook.SideButton("television/icon", "television_title".GetLocalization(),
            static () => ServiceLocator.NavigationSystem.NavigateImmediate(TelevisionScene.SceneName, null))
            .Named("television")(parent);
        button.GetComponent<HomeSlot>()!.IsShown = false;
        var balloon = HomeLook.Tag().Scaled(0)(button.Find("Face")!.Transform);
        button.AddComponent<TelevisionIconViewController>(icon =>
        {
            icon.buttonIcon = button.Find("Icon")!.GetComponent<Image>()!;
            (icon.newVideoIcon, icon.noVideoIcon) = (Sprites.Get("television/icon"), Sprites.Get("television/icon-idle"));
            icon.coinShinies = [Coin(-34, -30, 38), Coin(-12, -38, 32)];
            (icon.balloon, icon.balloonText) = (balloon.Transform, balloon.GetComponentInChildren<TextLabel>(includeInactive: true)!);

            ShineEffect Coin(float x, float y, float size) =>
                Icon("icons/coin", size).At(new Vector2(0.5f), x, y)
                    .With<ShineEffect>()(icon.buttonIcon.Transform).GetComponent<ShineEffect>()!;
        });
        return button;
    };

    public static Element StepCard(int position, TelevisionScrollCenteredEvent centered) => parent =>
    {
        var card = Area().Named($"step {position + 1}").Layout(CardSize.X - 24, CardSize.Y).Blocking()(parent);
        card.AddComponent<TelevisionStepViewController>(step =>
        {
            (step.position, step.televisionScrollCentered) = (position, centered);
            card.Transform.Build(Area(
                Picture("store/card").Fill().Out<Image>(built => step.frame = built),
                Area().Fill(16, 124, 16, 16).Do(built => step.body = built.Transform),
                Area(
                    ProgressBar(0).Fill()
                        .Do(built => step.progressSlider = built.GetComponentInChildren<BarFillerV2>(includeInactive: true)!),
                    Text("", 30, weight: FontWeight.ExtraBold).Named("progress").Out<TextLabel>(built => step.progressText = built)
                ).Size(370, 52).At(Foot, 0, 74).Do(built => step.progress = built.Transform),
                Clock(label => step.coolDownTimerText = label, 32).Size(260, 60).At(Foot, 0, 74).Scaled(0)
                    .Do(built => step.coolDownTimerContent = built.Transform),
                Picture("store/card", Color.Hex("0C243800")).Fill().Out<Image>(built => step.lockMaskImage = built),
                Area().Size(84, 84).At(TopMiddle, 0, -2).Do(built => step.mark = built.Transform)
            ).Size(CardSize.X, CardSize.Y).Do(built => step.face = built.Transform));
        });
        return card;
    };

    /// <summary>A heap of the first prize, higher with each step, over the amounts of all.</summary>
    public static Element Prizes(List<Prize> prizes, string firstId, int position) => Area(
        Icon(firstId switch
        {
            "currency.coins" => $"store/coins-{Math.Min(position + 1, 6)}",
            "currency.tokens" => "store/tokens-2",
            "currency." + SkipTicketCall.Currency => ExpressTicketDataModel.expressTicketIcon,
            _ => "icons/gift",
        }, 250).At(Middle, 0, 44),
        Row(28, [.. prizes.Select(prize => TelevisionPrizeController.Build(prize, prizes.Count > 1 ? 46 : 58))]).Bottom(72, 22, 16));

    public static Element Mark(TelevisionStep step) => step.State switch
    {
        TelevisionStepState.Completed => Picture("ui/step-done").Fill(),
        TelevisionStepState.Locked => Picture("ui/step-later").Fill().Containing(Icon("glyphs/lock", 40, Color.White).At(Middle, 0, 2)),
        _ => Picture("ui/step-current").Fill()
            .Containing(Text($"{step.Order + 1}", 36, Theme.OnSun, FontWeight.ExtraBold).Fill(0, 4, 0, 0)),
    };

    public static Element Clock(Action<TextLabel> take, float size) =>
        Pill("dark", IconAndText("glyphs/clock", size, Theme.Sun, Text("", size, Theme.Sun, FontWeight.ExtraBold).Named("time").Out(take)));

    public static Element Dot() => Picture("ui/dot").Layout(18, 18);

    public static void LightDot(Transform dot, bool isLit)
    {
        dot.GetComponent<Image>()!.Sprite = Sprites.Get(isLit ? "ui/dot-active" : "ui/dot");
        dot.GetComponent<LayoutElement>()!.PreferredWidth = isLit ? 36 : 18;
    }
}
