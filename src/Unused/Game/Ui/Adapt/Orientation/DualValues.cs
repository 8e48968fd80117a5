using System.Collections;

namespace Zivazo;

/// <summary>Shows one object upright and another one across; neither before the screen was measured.</summary>
public sealed class DualSceneObject : OrientationFollower
{
    public SceneObject? portrait;
    public SceneObject? landscape;

    protected override void Apply(DisplayOrientation orientation)
    {
        portrait.SetActiveIfNot(orientation == DisplayOrientation.Portrait);
        landscape.SetActiveIfNot(orientation == DisplayOrientation.LandscapeLeft);
    }
}

/// <summary>Two spacings for the row or column on the same object.</summary>
public sealed class DualLayoutSpacing : OrientationFollower
{
    public float portrait;
    public float landscape;

    protected override void Apply(DisplayOrientation orientation)
    {
        if (GetComponent<HorizontalOrVerticalLayoutGroup>() is { } group)
            group.Spacing = IsPortrait(orientation) ? portrait : landscape;
    }
}

/// <summary>Two weights between width and height for the canvas scaler on the same object.</summary>
public sealed class DualScreenMatchMode : OrientationFollower
{
    public float portraitMatch;
    public float landscapeMatch;

    protected override void Apply(DisplayOrientation orientation)
    {
        if (GetComponent<CanvasScaler>() is not { } scaler)
            return;
        if (orientation == DisplayOrientation.Portrait)
            scaler.MatchWidthOrHeight = portraitMatch;
        else if (orientation == DisplayOrientation.LandscapeLeft)
            scaler.MatchWidthOrHeight = landscapeMatch;
    }
}

/// <summary>
/// Lets the <see cref="DualRectTransform"/> on the same object follow its references for two frames after a turn, while they still settle.
/// </summary>
public sealed class DualRectTransformDelayedUpdate : OrientationFollower
{
    protected override bool AppliesLate => true;

    protected override bool AppliesOnEnable => false;

    protected override void Apply(DisplayOrientation orientation) => StartRoutine(UpdateForTwoFrames());

    IEnumerator UpdateForTwoFrames()
    {
        if (GetComponent<DualRectTransform>() is not { } follower)
            yield break;
        follower.updateEachFrame = true;
        try
        {
            yield return null;
            yield return null;
        }
        finally
        {
            // Also when the screen is closed meanwhile.
            follower.updateEachFrame = false;
        }
    }
}

/// <summary>Enables one component upright and another one across.</summary>
public sealed class OrientationEnabledSceneBehaviour : OrientationFollower
{
    public Component? portrait;
    public Component? landscape;

    /// <summary>Off, only a turn of the screen counts.</summary>
    public bool fireOnEnable = true;

    public SceneEvent onPortrait = new();
    public SceneEvent onLandscape = new();

    protected override bool AppliesOnEnable => fireOnEnable;

    protected override void Apply(DisplayOrientation orientation)
    {
        var (off, on, told) = IsPortrait(orientation) ? (landscape, portrait, onPortrait) : (portrait, landscape, onLandscape);
        if (off.IsPresent())
            off.Enabled = false;
        if (on.IsPresent())
            on.Enabled = true;
        told.Invoke();
    }
}

/// <summary>Waits until the screen has settled in one orientation, then puts the object on a place in the world.</summary>
public sealed class AnchorRectToWorldPosition : OrientationFollower
{
    public Vector3 worldAnchorPosition;

    /// <summary>The orientation in which this happens.</summary>
    public DisplayOrientation screenOrientation;

    protected override void Apply(DisplayOrientation orientation)
    {
        if (orientation == screenOrientation)
            StartRoutine(Anchor());
    }

    IEnumerator Anchor()
    {
        yield return null;
        yield return null;
        yield return null;
        Transform.Position = worldAnchorPosition;
    }
}
