using System.Globalization;

namespace Harbinet.FoundationEngine;

/// <summary>
/// Shows a long list with a few views: those that leave on one side come back on the other with the next item. The views
/// are the children of the scroll view's content; each bears the index of its item as its name. Lists run from the
/// content's upper or left edge, where the content and its views have their pivots.
/// </summary>
public abstract partial class AdaptiveScrollView<T> : Component
{
    /// <summary>How view names are written.</summary>
    const string ZEROS = "000000000";

    /// <summary>The most views that change their items in a frame.</summary>
    const int MAX_MOVE_LIMIT = 5;

    /// <summary>The gap after each slot.</summary>
    public float padding;

    /// <summary>How many views move together; up to the number of views.</summary>
    public int movingElements = 1;

    public List<T> data = [];

    /// <summary>Two items side by side in each slot.</summary>
    public bool grid;

    /// <summary>Shown after the last item while one of its children is on.</summary>
    public RectTransform? toBottom;

    /// <summary>The camera that shows the list; the canvas's own unless set.</summary>
    public Camera? renderingCamera;

    ScrollRect? scrollRect;
    RectTransform contentRT = null!;
    List<Element> elements = [];
    bool inited, Updating;
    float gridSize, moveUpBase, moveDownBase, ratio = 1;
    Vector2 lastPosition;
    int direction;
    Camera? camera;

    sealed class Element(RectTransform transform)
    {
        int index;

        public RectTransform Transform => transform;

        public SceneObject SceneObject => transform.SceneObject;

        public int Index
        {
            get => index;
            set
            {
                index = value;
                SceneObject.Name = value.ToString(ZEROS, CultureInfo.InvariantCulture);
            }
        }
    }

    public bool ShowBottom => toBottom.IsPresent() && toBottom.Children.Any(child => child.SceneObject.ActiveSelf);

    protected bool horizontal => scrollRect is { Horizontal: true };

    float Slot => gridSize + padding;

    /// <summary>Fills a view with an item.</summary>
    public abstract void SetItem(Transform view, T item);

    /// <summary>Shows the items from the first one on.</summary>
    public void ResetElements(bool resetPosition)
    {
        if (!Prepare())
            return;
        ShowFrom(0);
        contentRT.SizeDelta = ContentSize();
        if (resetPosition)
            ScrollTo(0);
        // Where the list stays scrolled, the views catch up with it over the next frames.
        direction = 1;
        SetLayout();
    }

    /// <summary>Shows the items around one of them and brings that one to the middle.</summary>
    public void ResetElements(int center)
    {
        if (!Prepare())
            return;
        var half = elements.Count / 2;
        var middle = center < half ? half : Math.Min(center, data.Count - half);
        ShowFrom(middle - half);
        contentRT.SizeDelta = ContentSize();

        var view = RectTransform.Size[horizontal ? 0 : 1];
        var position = gridSize * 0.5f + Slot * (grid ? center / 2 : center) - view * 0.5f;
        ScrollTo(Math.Clamp(position, 0, MathF.Max(contentRT.SizeDelta[horizontal ? 0 : 1] - view, 0)));
        SetLayout();
    }

    protected override void OnWakeUp()
    {
        if (inited)
            return;
        Init();
        inited = true;
        SetLayout();
    }

    protected override void OnUpdate()
    {
        if (Updating || data is not { Count: > 0 } || elements.Count == 0)
            return;
        SetThresholds();
        var position = contentRT.AnchoredPosition;
        var delta = horizontal ? lastPosition.X - position.X : position.Y - lastPosition.Y;
        lastPosition = position;
        // A long jump takes several frames to catch up with, also when nothing moves any more.
        if (delta != 0)
            direction = MathF.Sign(delta);
        for (var limit = Math.Min(elements.Count - 1, MAX_MOVE_LIMIT); limit > 0 && direction != 0; limit--)
        {
            if (direction > 0 && MustMoveDown())
                MoveDown();
            else if (direction < 0 && MustMoveUp())
                MoveUp();
            else
                direction = 0;
        }
    }

    void Init()
    {
        scrollRect = GetComponent<ScrollRect>();
        contentRT = scrollRect?.Content ?? throw new InvalidOperationException($"'{Name}' has no scroll view with a content for its list.");
        elements = [.. contentRT.Children.OfType<RectTransform>().Where(view => view != toBottom).Select(view => new Element(view))];
        for (var i = 0; i < elements.Count; i++)
        {
            elements[i].Index = i;
            if (data is null || i >= data.Count)
                elements[i].SceneObject.SetActive(false);
        }

        if (elements.Count > 0)
            gridSize = elements[0].Transform.SizeDelta[horizontal ? 0 : 1];
    }

    bool Prepare()
    {
        if (IsDestroyed)
            return false;
        // An inactive list can be filled before it ever wakes up.
        OnWakeUp();
        return data is not null && elements.Count > 0;
    }

    void ShowFrom(int first)
    {
        for (var i = 0; i < elements.Count; i++)
            Show(elements[i], first + i);
    }

    void Show(Element element, int index)
    {
        var exists = index >= 0 && index < data.Count;
        if (exists || !Updating)
            element.Index = index;
        element.SceneObject.SetActive(exists);
        if (exists)
            SetItem(element.Transform, data[index]);
    }

    /// <summary>From the beginning of the list, along its axis.</summary>
    void ScrollTo(float way) => contentRT.AnchoredPosition = horizontal
        ? contentRT.AnchoredPosition with { X = -way }
        : contentRT.AnchoredPosition with { Y = way };
}
