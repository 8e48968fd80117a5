namespace Harbinet.FoundationEngine;

/// <summary>Gives its rectangle the size and scale of a canvas, and moves a camera back as far as that scale asks.</summary>
public class JoinedPerspectiveCanvas : Component
{
    public Canvas? source;
    public Camera? perspectiveCamera;
    public float baseZpos = -1006;

    RectTransform? SourceRect => source.OrNull()?.RectTransform;

    protected override void OnEnable() => ApplySource();

    protected override void OnLateUpdate()
    {
        if (SourceRect is not { HasChanged: true } changed)
            return;
        changed.HasChanged = false;
        ApplySource();
    }

    void ApplySource()
    {
        if (SourceRect is not { } from)
            return;
        RectTransform.LocalScale = from.LocalScale;
        RectTransform.SizeDelta = from.SizeDelta;
        if (perspectiveCamera.IsPresent())
            perspectiveCamera.Transform.LocalPosition =
                perspectiveCamera.Transform.LocalPosition.WithZ(baseZpos / MathF.Max(0.001f, from.LocalScale.X));
    }
}
