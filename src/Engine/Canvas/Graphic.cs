using System.Numerics;

namespace Harbinet.Engine;

/// <summary>Something that a canvas draws in the rectangle of its object.</summary>
public abstract class Graphic : Component
{
    internal LastPlace Place;
    Color color = Color.White;
    Material? material;
    Canvas? canvas;

    /// <summary>Multiplied with what is drawn.</summary>
    public virtual Color Color
    {
        get => color;
        set
        {
            if (color == value)
                return;
            color = value;
            World.NeedsDrawing();
        }
    }

    public Material? Material { get => material; set => Set(ref material, value); }

    /// <summary>Whether the pointer stops here.</summary>
    public bool RaycastTarget { get; set; } = true;

    /// <summary>The nearest canvas.</summary>
    public Canvas? Canvas => canvas.OrNull() ?? (canvas = GetComponentInParent<Canvas>(includeInactive: true));

    /// <summary>The picture has changed, and perhaps the size that it would like to have.</summary>
    public virtual void SetDirty() => World.NeedsDrawing();

    /// <summary>Draws in local units, y up, into <see cref="RectTransform.Rect"/>.</summary>
    public abstract void Draw(DrawContext context);

    /// <summary>What drawing can cover, in local units: outside the view it is left out. Null when that isn't known.</summary>
    protected internal virtual Rect? DrawnArea => null;

    /// <summary>Whether a point of the rectangle, in local units, belongs to the graphic.</summary>
    public virtual bool IsHit(Vector2 local) => true;

    protected internal override void OnRectChanged() => SetDirty();

    protected internal override void OnParentChanged()
    {
        canvas = null;
        SetDirty();
    }

    protected internal override void OnAnimationApplied() => SetDirty();

    protected override void OnSettingChanged() => SetDirty();

    /// <summary><see cref="Component.Set"/> for what changes the size that the graphic would like to have.</summary>
    protected void SetSized<T>(ref T field, T value)
    {
        if (Set(ref field, value) && SceneObject is { RectTransform: { } rect })
            LayoutRebuilder.MarkForRebuild(rect);
    }
}
