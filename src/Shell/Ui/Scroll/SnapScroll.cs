using System.Collections;

namespace Harbinet.FoundationEngine;

/// <summary>Which sides are padded, so that the first and the last element can stand in the middle.</summary>
public enum ScrollLayout
{
    HORIZONTAL = 0,
    VERTICAL = 1,
}

/// <summary>Tells the index of an element and its rectangle.</summary>
public class SnapScrollCenterEvent : SceneEvent<int, RectTransform>;

/// <summary>
/// Makes a scroll view a picker: it always comes to rest with one element in the middle. A flick goes on by one element,
/// a longer drag ends on the nearest one.
/// </summary>
public partial class SnapScroll : Component, IBeginDragHandler, IEndDragHandler, IScrollHandler
{
    /// <summary>Switched-off children are left out of the list from the start.</summary>
    public bool ignoreDisabledElements;

    public ScrollLayout scrollLayout;

    /// <summary>The largest movement between two frames that counts as rest, as a share of the way; 0 doesn't wait for it.</summary>
    public float waitInertia = 0.01f;

    /// <summary>Animations in a second.</summary>
    public float centeringSpeed = 10;

    /// <summary>Centred as soon as the component is ready.</summary>
    public RectTransform? autoCenterOnEnable;

    public bool autoCenterOnEnableInstant;

    public AnimationCurve centeringAnimationCurve = AnimationCurve.EaseInOut();

    public SnapScrollCenterEvent ElementCentered = new();
    public SnapScrollCenterEvent ElementUncentered = new();

    ScrollRect? mScroll;
    List<LayoutElement>? scrollElements;
    Routine? waitingInertia, centering;
    int lastCenteredElement = -1, centeredOnBeginDrag = -1, lastActiveElementSelected = -1;
    bool isDirty, everCentered;

    public ScrollRect? Scroll => mScroll ??= GetComponent<ScrollRect>();

    public RectTransform? ScrollContent => Scroll?.Content;

    public HorizontalOrVerticalLayoutGroup? ContentLayout => ScrollContent?.GetComponent<HorizontalOrVerticalLayoutGroup>();

    /// <summary>Centring works; true from the second frame after enabling.</summary>
    public bool IsReady { get; private set; }

    /// <summary>The children that have a layout element, in their order.</summary>
    public List<LayoutElement> ScrollElements
    {
        get
        {
            if (scrollElements is { Count: > 0 } || ScrollContent is not { } content)
                return scrollElements ??= [];
            scrollElements = [];
            foreach (var child in content.Children)
                if ((!ignoreDisabledElements || child.SceneObject.ActiveSelf) && child.GetComponent<LayoutElement>() is { } element)
                    scrollElements.Add(element);
            return scrollElements;
        }
    }

    /// <summary>-1 while none has the centre.</summary>
    public int GetLastCenteredElement() => lastCenteredElement;

    /// <summary>The padding is computed anew.</summary>
    public void SetDirty() => isDirty = true;

    /// <summary>For when elements have come or gone.</summary>
    public void ResetScrollElements()
    {
        scrollElements = null;
        lastCenteredElement = lastActiveElementSelected = -1;
        if (SceneObject.ActiveInHierarchy)
            StartRoutine(GetReady());
    }

    public void SetPadding()
    {
        if (ContentLayout is not { } layout || Scroll is not { } scroll)
            return;
        var view = (scroll.Viewport ?? scroll.RectTransform).GetSize();
        var first = ScrollElements.Find(IsActive);
        var last = ScrollElements.FindLast(IsActive);
        var padding = layout.Padding;
        if (scrollLayout == ScrollLayout.VERTICAL)
            (padding.Top, padding.Bottom) = (Beside(view.Y, first?.PreferredHeight), Beside(view.Y, last?.PreferredHeight));
        else
            (padding.Left, padding.Right) = (Beside(view.X, first?.PreferredWidth), Beside(view.X, last?.PreferredWidth));
        layout.Padding = padding;
        LayoutRebuilder.ForceRebuildImmediate(layout.RectTransform);

        static int Beside(float room, float? element) => element is { } length ? SnapMath.PaddingToCenter(room, length) : 0;
    }

    protected override void OnEnable()
    {
        ListenWhileEnabled(ElementCentered, OnElementCentered);
        ListenWhileEnabled(ElementUncentered, OnElementUncentered);
        OrientationManager.OrientationChangedOneFrameAgo += OnOrientationChangedOneFrameAgo;
        StartRoutine(GetReady());
    }

    protected override void OnDisable()
    {
        OrientationManager.OrientationChangedOneFrameAgo -= OnOrientationChangedOneFrameAgo;
        StopMoving();
        everCentered = IsReady = false;
        if (ContentLayout is { } layout)
            layout.Padding = new Padding();
    }

    protected override void OnUpdate()
    {
        if (isDirty)
            SetPadding();
    }

    protected override void OnLateUpdate()
    {
        if (useContinuousAnimation)
            ScaleByDistance();
        if (!isDirty)
            return;
        isDirty = false;
        if (ScrollContent is { } content)
            LayoutRebuilder.ForceRebuildImmediate(content);
    }

    /// <summary>Padding and centring need the sizes that the first layouts give.</summary>
    IEnumerator GetReady()
    {
        yield return null;
        SetPadding();
        yield return null;
        IsReady = true;
        if (autoCenterOnEnable is { IsDestroyed: false, SceneObject.ActiveSelf: true } && !everCentered)
            CenterOn(autoCenterOnEnable, autoCenterOnEnableInstant);
    }

    protected virtual void OnOrientationChangedOneFrameAgo(object? sender, OrientationChangedEventArgs e) => ExceptionHandler.Guard(() =>
    {
        SetPadding();
        if (ElementAt(lastCenteredElement) is not { } element)
            return;
        NormalizedPosition = TargetOf(lastCenteredElement);
        OnElementCentered(lastCenteredElement, element.RectTransform);
    });

    static bool IsActive(LayoutElement element) => element.IsPresent() && element.SceneObject.ActiveSelf;

    LayoutElement? ElementAt(int index) => index >= 0 && index < ScrollElements.Count ? ScrollElements[index].OrNull() : null;
}
