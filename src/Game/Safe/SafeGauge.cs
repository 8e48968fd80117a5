namespace Zivazo;

/// <summary>How much of one currency the safe holds. A balloon with the amount follows the end of the bar.</summary>
public sealed class SafeGauge : Component
{
    const float BalloonWidth = 190, Height = 36;

    /// <summary>Beside the amount, the balloon says that there is no more room.</summary>
    const float FullBalloonWidth = 280;

    const float MaximumWidth = 300;

    public BarFillerV2 bar = null!;
    public TextLabel accumulated = null!, maximum = null!, full = null!;
    public Confetti particles = null!;
    RectTransform balloon = null!;
    RectTransform track = null!;

    public static Element Build(string icon, Action<SafeGauge> take) => Driven<SafeGauge>(gauge => Area(
        Picture("ui/plate-dark", Theme.Dimmed).Fill(),
        Icon(icon, 104).At(new Vector2(0, 0.5f), 96),
        WhiteText("", 30, FontWeight.Bold, TextAlignment.CapitalLeft, Theme.Mist).Size(MaximumWidth, 44)
            .At(new Vector2(0, 1), 186, -78, new Vector2(0, 0.5f)).Out<TextLabel>(text => gauge.maximum = text),
        ProgressBar(0, color: "sun", onDark: true).Bottom(Height, 46, 0).Do(built =>
        {
            gauge.track = built.RectTransform!;
            (gauge.track.OffsetMin, gauge.track.OffsetMax) =
                (gauge.track.OffsetMin with { X = 186 }, gauge.track.OffsetMax with { X = -36 });
            gauge.bar = built.GetComponentInChildren<BarFillerV2>(includeInactive: true)!;
        }),
        Balloon("down", hot: false,
                Text("", 42, weight: FontWeight.ExtraBold).Named("amount").Out<TextLabel>(text => gauge.accumulated = text),
                Text("safe_full".GetLocalization(), 36, Theme.Gain, FontWeight.ExtraBold).Out<TextLabel>(text => gauge.full = text))
            .Size(BalloonWidth, 82).At(Vector2.Zero, 0, 140).Named("balloon").Do(built => gauge.balloon = built.RectTransform!),
        Area().With<Confetti>().Out<Confetti>(confetti => gauge.particles = confetti)
    )).Do(built => take(built.GetComponent<SafeGauge>()!));

    /// <summary>Shows both numbers at once, without a motion.</summary>
    public void Fill(long amount, long capacity)
    {
        maximum.Text = "safe_holds".GetLocalization(CoreEngineFormatter.FormatNumber(capacity));
        bar.UpdateGraphic(amount, capacity);
        Follow(amount, capacity);
    }

    protected override void OnRectChanged()
    {
        if (bar is not null)
            Follow((long)bar.CurrentValue, (long)bar.MaxValue);
    }

    void Follow(long amount, long capacity)
    {
        accumulated.Text = CoreEngineFormatter.FormatNumber(amount);
        var isFull = capacity > 0 && amount >= capacity;
        full.SceneObject.SetActive(isFull);
        var width = isFull ? FullBalloonWidth : BalloonWidth;
        balloon.SizeDelta = balloon.SizeDelta with { X = width };
        accumulated.RectTransform.Stretch(0, 0, isFull ? width * 0.46f : 0, 0);
        full.RectTransform.Stretch(width * 0.46f, 0, 0, 0);
        var (left, right) = (186f, RectTransform.Width - 36);
        var end = left + (right - left) * (capacity == 0 ? 0 : Math.Min(1, (float)amount / capacity));
        // It never leaves the plate; its tail shows where the bar ends.
        var place = Math.Clamp(end, left + width / 2 - 30, Math.Max(left + width / 2, RectTransform.Width - 20 - width / 2));
        balloon.AnchoredPosition = balloon.AnchoredPosition with { X = place };
        if (balloon.Find("Tail") is { } tail)
            ((RectTransform)tail).AnchoredPosition =
                ((RectTransform)tail).AnchoredPosition with { X = Math.Clamp(end - place, -width / 2 + 34, width / 2 - 34) };
        // The balloon needs the room above the bar; the other text moves aside for it.
        var isFree = place - width / 2 > left + MaximumWidth;
        maximum.RectTransform.AnchoredPosition = maximum.RectTransform.AnchoredPosition with { X = isFree ? left : place + width / 2 + 24 };
    }
}
