namespace Harbinet.FoundationEngine;

/// <summary>A ticket to scratch off, and the next one after that.</summary>
[Scene("Gallery.Scratch")]
sealed class ScratchGallery : ScreenScene
{
    static readonly string[] Prizes = ["coin", "token", "ticket", "coin", "heart", "coin"];

    protected override Element Content() => Area(
        Picture("table/room-portrait").Fill(),
        Area(
            PaperPanel(
                Text("Find three alike", Theme.TitleText, Theme.Ink, FontWeight.ExtraBold).Top(70, 84),
                Area(Field(), Layer()).Fill(Theme.PanelPadding + 8, 290, Theme.PanelPadding + 8, 176),
                ProgressBar(0).Bottom(36, 212, Theme.PanelPadding + 8),
                SunButton("Another ticket", icon: "glyphs/refresh").Bottom(120, 54, 180).Named("Next")),
            Ribbon("Lucky ticket").At(new Vector2(0.5f, 1), 0, -4),
            Area().Named("Confetti").With<Confetti>()
        ).Size(920, 1180).In(new Spot(0.5f, 0.5f), new Spot(0.5f, 0.5f, 0, -30, 0.82f)).Named("Ticket").With<ScratchTicket>());

    static Element Field() => Column(16, Tiles(0), Tiles(3)).Inset(4);

    static Element Tiles(int first) =>
        WideRow(16,
            [.. Prizes.Skip(first).Take(3)
                .Select(prize => Well(Icon($"icons/{prize}", 150).At(new Vector2(0.5f, 0.5f))).Layout(flexibleWidth: 1))])
            .Layout(flexibleHeight: 1);

    /// <summary>What is scratched off is the mask; the picture on it goes with it.</summary>
    static Element Layer() => Fill(Color.White).Named("Layer").Do(layer =>
    {
        layer.AddComponent<Mask>(mask => mask.ShowMaskGraphic = false);
        layer.Transform.Build(
            Picture("ui/panel-teal").Fill().Do(cover => cover.GetComponent<Image>()!.RaycastTarget = true),
            Column(0, Stars(), Stars(), Area().Layout(flexibleHeight: 1), Stars(), Stars()).Inset(30),
            WhiteText("Scratch here", Theme.ResultText, shadow: Color.Hex("0B5461")));
        layer.AddComponent<Scratch>(scratch => (scratch.fingerSize, scratch.resolutionRatio, scratch.completedThreshold) = (46, 2, 0.6f));
    });

    static Element Stars() =>
        WideRow(0, [.. Enumerable.Repeat(
            Area(Icon("glyphs/star", 44, Color.White.WithAlpha(0.16f)).At(new Vector2(0.5f, 0.5f))).Layout(flexibleWidth: 1), 7)])
            .Layout(flexibleHeight: 1);

    /// <summary>Shows how much is scratched off, celebrates, and covers the ticket again.</summary>
    sealed class ScratchTicket : Component
    {
        Scratch layer = null!;
        Button next = null!;

        protected override void OnEnable()
        {
            layer = GetComponentInChildren<Scratch>(includeInactive: true)!;
            next = SceneObject.Find("Next")!.GetComponent<Button>()!;
            ListenWhileEnabled(layer.ScratchDone, Celebrate);
            ListenWhileEnabled(next.OnClick, Begin);
            Begin();
        }

        protected override void OnUpdate() =>
            GetComponentInChildren<BarFillerV2>()!.CurrentValue = layer.CalculateProgress() / layer.completedThreshold;

        void Begin()
        {
            layer.Hide();
            next.Interactable = false;
        }

        void Celebrate(Scratch scratch)
        {
            GetComponentInChildren<Confetti>()!.Burst(90);
            next.Interactable = true;
        }
    }
}
