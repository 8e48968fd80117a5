/*
 * Two shape followers set the canvas scaler's reference resolution, choosing among four by
 * orientation and by the name of the aspect ratio. Apply does the whole choice, and a resize
 * reaches it through ShapeFollower. The first asks the main camera for the shape if there is one,
 * while the second always works it out from the screen. Without a canvas scaler on the object,
 * both do nothing.
 */
namespace Zivazo;

/// <summary>
/// Gives the canvas scaler on its object a reference resolution for each way of standing, with others for very long screens.
/// </summary>
public sealed class DualCanvasScaler : ShapeFollower
{
    public Vector2 referenceResolutionWidePortrait = new(1080, 1920);
    public Vector2 referenceResolutionWideLandscape = new(1920, 1080);
    public Vector2 referenceResolutionUltraWidePortrait = new(1080, 2220);
    public Vector2 referenceResolutionUltraWideLandscape = new(2220, 1080);

    CanvasScaler? _cs;

    /// <summary>The shape that was last applied.</summary>
    string aspect = "";

    protected override bool AppliesLate => true;

    protected override void Apply(DisplayOrientation orientation)
    {
        // The scaler is looked up again only when none is cached or the cached one is gone.
        if ((_cs = _cs.OrNull() ?? GetComponent<CanvasScaler>()) is not { } scaler)
            return;
        // The cast keeps the fraction: 1080 / 2220 gives about 0.49, where whole numbers would
        // give 0.
        aspect = CameraMain.Instance.IsPresent()
            ? CameraMain.aspectRatio
            : AspectRatio.ConvertToAspectRatio((float)Screen.Width / Screen.Height);
        // A long shape counts only together with its own orientation. Portrait with "ultrawideP"
        // gives 1080 x 2220 by default, but portrait with "ultrawideL" falls through to 1080 x
        // 1920.
        scaler.ReferenceResolution = (orientation == DisplayOrientation.Portrait, aspect) switch
        {
            (true, "ultrawideP") => referenceResolutionUltraWidePortrait,
            (true, _) => referenceResolutionWidePortrait,
            (false, "ultrawideL") => referenceResolutionUltraWideLandscape,
            (false, _) => referenceResolutionWideLandscape,
        };
    }
}

/// <summary>The same at once with the turn, and with the longest screens among the very long ones.</summary>
public sealed class UltraWideAdjustment : ShapeFollower
{
    /// <summary>
    /// Both wide defaults are equal, so a turn changes the reference resolution only on very long
    /// screens, unless other values are set.
    /// </summary>
    public Vector2 referenceResolutionWidePortrait = new(1280, 1280);
    public Vector2 referenceResolutionWideLandscape = new(1280, 1280);
    public Vector2 referenceResolutionUltraWidePortrait = new(1280, 1480);
    public Vector2 referenceResolutionUltraWideLandscape = new(1530, 1280);

    protected override void Apply(DisplayOrientation orientation)
    {
        if (GetComponent<CanvasScaler>() is not { } canvasScaler)
            return;
        var aspect = AspectRatio.ConvertToAspectRatio((float)Screen.Width / Screen.Height);
        canvasScaler.ReferenceResolution = (orientation == DisplayOrientation.Portrait, aspect) switch
        {
            (true, "ultrawideP" or "90:195") => referenceResolutionUltraWidePortrait,
            (true, _) => referenceResolutionWidePortrait,
            (false, "ultrawideL" or "195:90") => referenceResolutionUltraWideLandscape,
            (false, _) => referenceResolutionWideLandscape,
        };
    }
}
