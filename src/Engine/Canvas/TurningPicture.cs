namespace Harbinet.Engine;

/// <summary>
/// Stands in for many graphics while they turn together. Without a graphics card each turned picture is dear, so they are drawn into one
/// beforehand.
/// </summary>
public sealed class TurningPicture : Graphic
{
    [NotCopied] RenderTexture? picture;

    /// <summary>Holds the graphics; it lies below this object and fills it.</summary>
    public CanvasGroup Content { get; set; } = null!;

    /// <summary>As they look when it is switched on.</summary>
    public bool IsOn
    {
        get => picture is not null;
        set
        {
            Destroy(picture);
            Content.Alpha = 1;
            picture = value ? FrameRenderer.Capture(Content.RectTransform) : null;
            Content.Alpha = value ? 0 : 1;
            SetDirty();
        }
    }

    protected internal override Rect? DrawnArea => picture is null ? default(Rect) : RectTransform.Rect;

    public override void Draw(DrawContext context)
    {
        if (picture is not null)
            context.DrawTexture(picture, RectTransform.Rect, Color);
    }

    protected override void OnDestroy() => Destroy(picture);
}
