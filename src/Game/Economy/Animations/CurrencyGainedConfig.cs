namespace Harbinet.Economy;

/// <summary>The manner of a flying icon: it bursts out, hangs for a moment and is drawn to its counter. Seconds and canvas units.</summary>
public sealed record CurrencyGainedConfig
{
    public float CurrencyPathDuration { get; init; } = 0.9f;

    /// <summary>From one icon to the next.</summary>
    public float CurrencyMoveDelay { get; init; } = 0.045f;

    public float CurrencyMoveDelayRandomOffset { get; init; } = 0.015f;

    /// <summary>Larger than life on the way, the counter's size at the end.</summary>
    public AnimationCurve ScaleCurve { get; init; } = AnimationCurve.Smooth((0, 0), (0.25f, 1.5f), (0.55f, 1.35f), (1, 0.75f));

    public AnimationCurve PathCurve { get; init; } = new(new(0, 0, 2, 2), new(0.4f, 0.335f, 0.12f, 0.12f), new(1, 1, 2.2f, 2.2f));

    public AnimationCurve FadeCurve { get; init; } = AnimationCurve.Of(Ease.OutQuad);

    public float FadeDuration { get; init; } = 0.1f;

    public float StartingScale { get; init; } = 0.3f;

    public float StartPositionRadius { get; init; } = 30;

    public Spread XOffset { get; init; } = (-240, 240);

    public Spread YOffset { get; init; } = (-220, 90);

    public float RandomStartPosition => new Spread(-StartPositionRadius, StartPositionRadius).Pick();

    public Vector2 MidPoint => new(XOffset.Pick(), YOffset.Pick());

    public Vector2 ThreeQuarter => new(XOffset.Pick() / 6, 0);

    public float DelayOf(int index) =>
        MathF.Max(0, CurrencyMoveDelay * index + new Spread(-CurrencyMoveDelayRandomOffset, CurrencyMoveDelayRandomOffset).Pick());
}
