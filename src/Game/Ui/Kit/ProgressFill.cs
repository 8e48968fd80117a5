using System.Numerics;
using Harbinet.Engine;

namespace Harbinet.Ui.Kit;

/// <summary>Keeps the filled part of a bar as wide as its share, never narrower than its round ends.</summary>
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

    public Tween Grow(float to, float seconds)
    {
        motion?.Kill();
        return motion = Tweens.To(() => share, value => Share = value, to, seconds).SetEase(Ease.OutCubic).SetTarget(this);
    }

    protected override void OnEnable() => Fit();

    protected override void OnDisable() => motion?.Kill();

    protected override void OnRectChanged() => Fit();

    void Fit()
    {
        if (SceneObject is not { RectTransform: { ChildCount: > 0 } track } || track.GetChild(0) is not RectTransform fill)
            return;
        fill.AnchorMin = Vector2.Zero;
        fill.AnchorMax = new Vector2(0, 1);
        fill.Pivot = new Vector2(0, 0.5f);
        fill.SizeDelta = new Vector2(share <= 0 ? 0 : MathF.Max(track.Height, track.Width * share), 0);
        fill.AnchoredPosition = Vector2.Zero;
        fill.SceneObject.SetActive(share > 0);
    }
}
