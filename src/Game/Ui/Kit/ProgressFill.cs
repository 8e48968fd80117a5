using System.Numerics;
using Harbinet.Engine;

namespace Harbinet.Ui.Kit;

/// <summary>The filled part of a bar: as wide as the share, never narrower than its round ends.</summary>
public sealed class ProgressFill : Component
{
    float share;
    [NotCopied] Tween? motion;

    public float Share
    {
        get => share;
        set
        {
            share = Math.Clamp(value, 0, 1);
            Fit();
        }
    }

    public Tween Grow(float to, float seconds) =>
        motion = Tweens.To(() => share, value => Share = value, to, seconds).SetEase(Ease.OutCubic).SetTarget(this);

    protected override void OnEnable() => Fit();

    protected override void OnDisable() => motion?.Kill();

    protected override void OnRectChanged() => Fit();

    void Fit()
    {
        if (SceneObject?.RectTransform is not { Parent: RectTransform track } rect)
            return;
        var ends = rect.Height;
        var width = share <= 0 ? 0 : MathF.Max(ends, track.Width * share);
        rect.AnchorMin = Vector2.Zero;
        rect.AnchorMax = new Vector2(0, 1);
        rect.Pivot = new Vector2(0, 0.5f);
        rect.SizeDelta = rect.SizeDelta with { X = width };
        if (GetComponent<Image>() is { } image)
            image.Enabled = width > 0;
    }
}
