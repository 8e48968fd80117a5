using System.Numerics;

namespace Harbinet.Engine;

public enum ScreenMatchMode
{
    MatchWidthOrHeight,
    /// <summary>The canvas is never smaller than the reference.</summary>
    Expand,
    /// <summary>The canvas is never larger than the reference.</summary>
    Shrink,
}

/// <summary>Gives the canvas on the same object a size near a reference resolution, whatever the screen has.</summary>
public sealed class CanvasScaler : Component
{
    Vector2 referenceResolution = new(1080, 1920);
    ScreenMatchMode screenMatchMode;
    float matchWidthOrHeight;
    float referencePixelsPerUnit = 100;

    public Vector2 ReferenceResolution { get => referenceResolution; set => Set(ref referenceResolution, value); }

    public ScreenMatchMode ScreenMatchMode { get => screenMatchMode; set => Set(ref screenMatchMode, value); }

    /// <summary>0 keeps the reference's width, 1 its height; between them, the geometric mean.</summary>
    public float MatchWidthOrHeight { get => matchWidthOrHeight; set => Set(ref matchWidthOrHeight, value); }

    /// <summary>A sprite of this many pixels per unit shows one pixel for each canvas unit.</summary>
    public float ReferencePixelsPerUnit { get => referencePixelsPerUnit; set => Set(ref referencePixelsPerUnit, value); }

    /// <summary>Real pixels for each canvas unit on an area of that size.</summary>
    internal float ScaleFor(Vector2 pixels)
    {
        var ratio = pixels / Vector2.Max(referenceResolution, Vector2.One);
        return screenMatchMode switch
        {
            ScreenMatchMode.Expand => Math.Min(ratio.X, ratio.Y),
            ScreenMatchMode.Shrink => Math.Max(ratio.X, ratio.Y),
            _ => MathF.Pow(ratio.X, 1 - Match) * MathF.Pow(ratio.Y, Match),
        };
    }

    float Match => Math.Clamp(matchWidthOrHeight, 0, 1);

    protected override void OnEnable() => GetComponent<Canvas>()?.Fit();

    protected override void OnSettingChanged() => GetComponent<Canvas>()?.Fit();
}
