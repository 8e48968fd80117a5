/*
 * Three components pick a ResolutionMatch by aspect ratio through NearestResolution.Find and apply
 * it to a canvas scaler. A scaler set in the field goes before the one on the same object. The
 * first component follows turns and resizes through ShapeFollower and narrows the list to the
 * current orientation; the other two match whenever they are enabled and use their list
 * unfiltered.
 */
namespace Zivazo;

/// <summary>Weighs width against height as the known resolution does that is nearest to the screen and stands the same way.</summary>
public sealed class ResolutionMatcher : ShapeFollower
{
    public CanvasScaler? _canvasScaler;
    public ResolutionMatch defaultHorizontalResolutionMatch = new(1920, 1080, 1);
    public ResolutionMatch defaultVerticalResolutionMatch = new(1080, 1920, 0);
    public List<ResolutionMatch> resolutionList = [];

    protected override bool AppliesLate => true;

    public void MatchResolution() => Apply(OrientationManager.CurrentOrientation);

    protected override void OnWakeUp()
    {
        MatchResolution();
        // The match above runs with only the configured entries in the list, and Find gets the
        // default as a separate argument. From here on both defaults are candidates in the list
        // too.
        resolutionList.Add(defaultHorizontalResolutionMatch);
        resolutionList.Add(defaultVerticalResolutionMatch);
    }

    protected override void Apply(DisplayOrientation orientation)
    {
        var isLandscape = orientation is DisplayOrientation.LandscapeLeft or DisplayOrientation.LandscapeRight;
        // LandscapeLeft on an entry stands for both landscape orientations: with the screen at
        // LandscapeRight such an entry still fits. An entry with any other orientation needs a
        // portrait screen. The filter is lazy and runs only when the sequence is read.
        var fitting = resolutionList.Where(match =>
            match.Orientation == DisplayOrientation.LandscapeLeft ? isLandscape : IsPortrait(orientation));
        var match = NearestResolution.Find(
            isLandscape ? defaultHorizontalResolutionMatch : defaultVerticalResolutionMatch, fitting, static match => match.AspectRatio);
        NearestResolution.LogMatch(match);
        NearestResolution.ApplyTo(_canvasScaler.OrNull() ?? GetComponent<CanvasScaler>(), match);
    }
}

/// <summary>The same for a screen that always stands one way.</summary>
public sealed class VerticalResolutionMatcher : Component
{
    public CanvasScaler? _canvasScaler;
    public ResolutionMatch defaultResolutionMatch = new(1080, 1920, 0);
    public List<ResolutionMatch> resolutionList = [];

    protected override void OnWakeUp()
    {
        Match();
        resolutionList.Add(defaultResolutionMatch);
    }

    /// <summary>
    /// Matching again here takes in entries that were added while the component was off.
    /// </summary>
    protected override void OnEnable() => Match();

    void Match()
    {
        var match = NearestResolution.Find(defaultResolutionMatch, resolutionList, static match => match.AspectRatio);
        NearestResolution.LogMatch(match);
        NearestResolution.ApplyTo(_canvasScaler.OrNull() ?? GetComponent<CanvasScaler>(), match);
    }
}

/// <summary>The same with the list that all popups share.</summary>
public sealed class VerticalResolutionMatcherConfig : Component
{
    public CanvasScaler? _canvasScaler;
    public PopupResolutionsConfig popupResolutionsConfig = new();

    /// <summary>
    /// The configuration is only read: its default goes to Find separately and is not added to the
    /// list.
    /// </summary>
    protected override void OnEnable() => NearestResolution.ApplyTo(
        _canvasScaler.OrNull() ?? GetComponent<CanvasScaler>(),
        NearestResolution.Find(
            popupResolutionsConfig.DefaultResolutionMatch, popupResolutionsConfig.ResolutionList, static match => match.AspectRatio));
}
