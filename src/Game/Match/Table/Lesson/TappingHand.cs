namespace ZivazoV2;

/// <summary>A gloved hand that taps on something, and follows it wherever it goes.</summary>
public sealed class TappingHand : Component
{
    const double TapSeconds = 0.55;

    Func<RectTransform?> target = null!;
    Transform glove = null!;

    /// <summary>From the middle of the target, as a share of its size.</summary>
    public Vector2 Aside { get; set; }

    public static Element Build(Func<RectTransform?> target) => Point().Named("tapping-hand").With<TappingHand>(it =>
    {
        it.target = target;
        it.Transform.Build(
            Picture("ui/ring-timer", Theme.Sun).Size(84, 84),
            Picture("hosts/hand-cursor").Size(128, 160).Turned(20).Do(built => it.glove = built.Transform));
    });

    protected override void OnEnable()
    {
        glove.LocalScale = Vector3.One;
        glove.TweenScale(0.86f, TapSeconds).SetEase(Ease.InOutSine).SetLoops(-1, LoopType.Yoyo);
    }

    protected override void OnDisable() => Tweens.Kill(glove);

    protected override void OnLateUpdate()
    {
        if (target() is not { } shown)
            return;
        var place = Transform.Parent!.InverseTransformPoint(shown.TransformPoint(shown.Rect.Center + shown.Size * Aside));
        if (place != RectTransform.AnchoredPosition)
            RectTransform.AnchoredPosition = place;
    }
}
