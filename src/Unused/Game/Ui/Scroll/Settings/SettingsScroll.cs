/*
 * Keeps the width, spacing and scale of a fixed set of scroll elements in line with the screen's
 * orientation and with which element is centred. Waking up collects the elements and their
 * layouts, and enabling applies the current orientation and then follows its changes. The centring
 * handlers maintain currentFocus, which the orientation pass reads to give the focused element its
 * own scale. All scales are chosen in ScaleFor and carried out by the shared ElementScales.
 */
namespace Zivazo;

/// <summary>Fits the elements of a <see cref="SnapScroll"/> to the screen's shape and enlarges the centred one.</summary>
public sealed class SettingsScroll : Component
{
    public float focusedPortraitScale = 1;
    public float focusedLandscapeScale = 0.85f;
    public float unfocusedPortraitScale = 0.85f;
    public float unfocusedLandscapeScale = 0.85f;
    public float scalingDuration = 0.25f;
    public float portraitWidth = 170;
    public float landscapeWidth = 170;
    public float portraitContentSpacing;
    public float landscapeContentSpacing = -40;
    public HorizontalOrVerticalLayoutGroup? scrollLayout;
    public SnapScroll? snapScroll;
    public List<RectTransform> availableTables = [];

    RectTransform? currentFocus;
    readonly List<RectTransform> elements = [];
    readonly ElementScales scaling = new();
    readonly Dictionary<RectTransform, LayoutElement?> elementLayouts = [];

    /// <summary>
    /// Only LandscapeLeft counts as landscape; any other value takes the portrait settings.
    /// </summary>
    static bool IsLandscape => OrientationManager.CurrentOrientation == DisplayOrientation.LandscapeLeft;

    public void Scale(RectTransform element, float target, float duration) => scaling.To(element, target, duration);

    public void OnOrientationChanged(object? sender, OrientationChangedEventArgs e)
    {
        var landscape = e.newOrientation == DisplayOrientation.LandscapeLeft;
        if (scrollLayout.IsPresent())
            scrollLayout.Spacing = landscape ? landscapeContentSpacing : portraitContentSpacing;
        foreach (var element in elements)
        {
            if (elementLayouts[element] is { } layout)
                layout.PreferredWidth = landscape ? landscapeWidth : portraitWidth;
            // A duration of 0, unlike the scalingDuration used when the focus moves.
            Scale(element, ScaleFor(element == currentFocus, landscape), 0);
        }
    }

    public void OnElementCentered(int index, RectTransform element)
    {
        currentFocus = element;
        foreach (var other in elements)
            Scale(other, ScaleFor(other == element, IsLandscape), scalingDuration);
    }

    public void OnElementUncentered(int index, RectTransform element)
    {
        // The focus is cleared whichever element is passed, so an old element must be uncentred
        // before the new one is centred.
        currentFocus = null;
        Scale(element, ScaleFor(focused: false, IsLandscape), scalingDuration);
    }

    protected override void OnWakeUp()
    {
        // Copied once: tables added to availableTables later are not scaled or resized.
        elements.AddRange(availableTables);
        // Each element gets an entry, null if it has no LayoutElement, so the lookup on an
        // orientation change finds its key.
        foreach (var element in elements)
            elementLayouts[element] = element.GetComponent<LayoutElement>();
    }

    protected override void OnEnable()
    {
        // Catches up with a turn of the screen that happened while this was disabled.
        OnOrientationChanged(this, new OrientationChangedEventArgs { newOrientation = OrientationManager.CurrentOrientation });
        OrientationManager.OrientationChanged += OnOrientationChanged;
        snapScroll.OrNull()?.SetPadding();
    }

    protected override void OnDisable() => OrientationManager.OrientationChanged -= OnOrientationChanged;

    /// <summary>
    /// With the default values a centred element goes from 0.85 to 1 in portrait but stays at 0.85
    /// in landscape.
    /// </summary>
    float ScaleFor(bool focused, bool landscape) => (focused, landscape) switch
    {
        (true, false) => focusedPortraitScale,
        (true, true) => focusedLandscapeScale,
        (false, false) => unfocusedPortraitScale,
        (false, true) => unfocusedLandscapeScale,
    };
}
