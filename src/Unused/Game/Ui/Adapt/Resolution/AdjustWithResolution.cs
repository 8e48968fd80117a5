namespace Zivazo;

/// <summary>Scale, place and size on screens of one shape.</summary>
[Serializable]
public sealed class ResolutionScale
{
    public string aspectRation = "9:16";
    public float scale = 1;
    public Vector3 position;
    public Vector2 size;

    public string AspectRationPort => aspectRation;

    public float Scale => scale;

    public Vector3 Position => position;

    public Vector2 Size => size;
}

/// <summary>Scales, places and sizes its rectangle by the shape of the screen.</summary>
public sealed class AdjustWithResolution : ShapeFollower
{
    public List<ResolutionScale> resScale = [];

    /// <summary>For shapes that aren't in the list.</summary>
    public ResolutionScale defaultPortrait = new();

    /// <inheritdoc cref="defaultPortrait"/>
    public ResolutionScale defaultLandscape = new();

    protected override bool AppliesLate => true;

    public void AdjustNow() => Apply(OrientationManager.CurrentOrientation);

    protected override void Apply(DisplayOrientation orientation)
    {
        var shape = CameraMain.aspectRatio;
        var isUpright = orientation == DisplayOrientation.Unknown || IsPortrait(orientation);
        var chosen = resScale.Find(scale => scale.AspectRationPort == shape) ?? (isUpright ? defaultPortrait : defaultLandscape);
        var _rect = RectTransform;
        _rect.LocalScale = new Vector3(chosen.Scale);
        _rect.AnchoredPosition = new Vector2(chosen.Position.X, chosen.Position.Y);
        _rect.SizeDelta = chosen.Size;
    }
}

/// <summary>A place in the world on screens of one shape.</summary>
[Serializable]
public sealed class RatioTransform
{
    public string ratio = "";
    public Vector3 position;
    public Vector3 localScale = Vector3.One;
}

/// <summary>Places and scales its object by the shape that the main camera shows; other shapes change nothing.</summary>
public sealed class TransformRatioAdapter : ShapeFollower
{
    public RatioTransform[] ratioTransforms = [];

    protected override bool AppliesLate => true;

    protected override void Apply(DisplayOrientation orientation)
    {
        if (CameraMain.Instance is null)
            return;
        var shape = CameraMain.aspectRatio;
        if (Array.Find(ratioTransforms, entry => entry.ratio == shape) is not { } found)
            return;
        Transform.Position = found.position;
        Transform.LocalScale = found.localScale;
    }
}
