using Harbinet.Scripts.SpriteRendererUI;

namespace Zivazo;

/// <summary>A text among sprites: it sorts with its canvas or camera rectangle and fades with the canvas groups above it.</summary>
public class RichTextV2 : TextRenderer
{
    CameraRect? _cameraRect;

    /// <summary>The alpha that was asked for, before the canvas groups; negative until the text is first shown.</summary>
    float colorAlpha = -1;

    float _canvasAlpha = 1;

    /// <summary>Reading gives what is shown; writing asks for an alpha that the canvas groups then lower.</summary>
    public override Color Color
    {
        get => base.Color;
        set
        {
            colorAlpha = value.A;
            base.Color = value.WithAlpha(colorAlpha * _canvasAlpha);
        }
    }

    public void SetAlpha() => base.Color = base.Color.WithAlpha(_canvasAlpha * colorAlpha);

    /// <summary>For whoever has changed the text and what it stands in; the lines are laid out when they are drawn.</summary>
    public void GenerateTextMesh() => SetSortingLayer();

    public void SetSortingLayer()
    {
        _cameraRect = _cameraRect.OrNull() ?? GetComponentInParent<CameraRect>(includeInactive: true);
        SortingLayerId = _cameraRect?.sortingLayerId ?? GetComponentInParent<Canvas>(includeInactive: true)?.SortingLayerId ?? 0;
    }

    protected override void OnEnable()
    {
        SetSortingLayer();
        Fade();
    }

    protected override void OnParentChanged()
    {
        _cameraRect = null;
        SetSortingLayer();
        Fade();
    }

    protected override void OnCanvasGroupChanged() => Fade();

    protected override void OnAnimationApplied() => SetAlpha();

    void Fade()
    {
        if (colorAlpha < 0)
            colorAlpha = base.Color.A;
        _canvasAlpha = CanvasGroups.AlphaAbove(Transform);
        SetAlpha();
    }
}
