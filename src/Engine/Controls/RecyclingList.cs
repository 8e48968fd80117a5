using System.Numerics;

namespace Harbinet.Engine;

/// <summary>
/// Shows any number of rows with the few cells that fit into the window of the scroll view on its object. The cells stand
/// in a layout group between two padders, which take the room of the rows that are not seen.
/// </summary>
public class RecyclingList : Component, IPotentialDragHandler, IScrollHandler
{
    readonly List<RecyclingCell> activeCells = [];
    readonly List<RecyclingCell> waitingCells = [];
    /// <summary>Where each row ends, from the list's start and without its padding.</summary>
    readonly List<float> ends = [];
    RectTransform? recycledCells;
    bool isSetUp;
    Tween? jump;
    Padding padding = new();
    IRecyclingListDelegate? source;
    float spacing;

    /// <summary>Setting it loads the data.</summary>
    public IRecyclingListDelegate? Delegate
    {
        get => source;
        set
        {
            source = value;
            if (isSetUp)
                ReloadData();
        }
    }

    /// <summary>Set before the list wakes up.</summary>
    public Axis Direction { get; set; } = Axis.Vertical;

    public float Spacing
    {
        get => spacing;
        set
        {
            spacing = value;
            ApplySpacing();
        }
    }

    public Padding Padding
    {
        get => padding;
        set
        {
            padding = value;
            ApplySpacing();
        }
    }

    public ScrollRect ScrollRect => GetComponent<ScrollRect>()
        ?? throw new InvalidOperationException($"'{Name}' needs a ScrollRect beside its RecyclingList.");

    /// <summary>The cells that are seen, from the list's start.</summary>
    public IReadOnlyList<RecyclingCell> ActiveCells => activeCells;

    /// <summary>How far the list has been scrolled from its start, in content units.</summary>
    public float ScrollPosition
    {
        get => Container is not { } container ? 0
            : Direction == Axis.Vertical ? container.AnchoredPosition.Y : -container.AnchoredPosition.X;
        set
        {
            if (Container is not { } container)
                return;
            ScrollRect.StopMovement();
            Place(container, value);
        }
    }

    /// <summary>The furthest that the list can be scrolled.</summary>
    public float ScrollSize => Container is { } container ? MathF.Max(0, container.Size[(int)Direction] - ViewLength) : 0;

    protected RectTransform? Container { get; private set; }

    protected HorizontalOrVerticalLayoutGroup? LayoutGroup { get; private set; }

    protected LayoutElement? FirstPadder { get; private set; }

    protected LayoutElement? LastPadder { get; private set; }

    float ViewLength => (ScrollRect.Viewport ?? RectTransform).Size[(int)Direction];

    /// <summary>A cell that waits since the template built it, or a new one; it is awake and ready to be filled.</summary>
    public T GetCell<T>(Element template) where T : RecyclingCell
    {
        var cell = waitingCells.FindLast(waiting => waiting.Template == template) ?? Build(template);
        waitingCells.Remove(cell);
        cell.Transform.SetParent(Container, worldPositionStays: false);
        return (T)cell;
    }

    /// <summary>Any cell of that template, which stays where it is: it tells what all of them have in common.</summary>
    public T AnyCell<T>(Element template) where T : RecyclingCell => (T)(
        activeCells.Find(cell => cell.Template == template) ?? waitingCells.Find(cell => cell.Template == template) ?? Build(template));

    /// <summary>Asks for everything anew.</summary>
    /// <param name="position">The share of the way through the list to stand at, 0 at its start; without it the place is kept.</param>
    public void ReloadData(float? position = null)
    {
        SetUpOnce();
        jump?.Kill();
        while (activeCells.Count > 0)
            Recycle(activeCells.Count - 1);
        ends.Clear();
        var count = source?.GetCellCount(this) ?? 0;
        var end = 0f;
        for (var i = 0; i < count; i++)
        {
            end += source!.GetCellSize(this, i) + (i == 0 ? 0 : spacing);
            ends.Add(end);
        }

        var container = Container!;
        container.SetSize(Direction, end + PaddingBefore + PaddingAfter);
        ScrollPosition = Math.Clamp(position * ScrollSize ?? ScrollPosition, 0, ScrollSize);
        ShowVisible();
    }

    /// <summary>Brings a row into view. The player's hand on the list ends the ride.</summary>
    /// <param name="viewOffset">The place in the window that is aimed at: 0 its start, 1 its end.</param>
    /// <param name="cellOffset">The place of the row that comes there: 0 its start, 1 its end.</param>
    /// <param name="completed">Called on arrival, not when the player intervened.</param>
    public void JumpToDataIndex(
        int dataIndex, float viewOffset = 0, float cellOffset = 0, Ease ease = Ease.InOutQuad, double seconds = 0, Action? completed = null)
    {
        if (dataIndex < 0 || dataIndex >= ends.Count)
            return;
        jump?.Kill();
        var (start, end) = (PaddingBefore + StartOf(dataIndex), PaddingBefore + ends[dataIndex]);
        var target = Math.Clamp(start + (end - start) * cellOffset - ViewLength * viewOffset, 0, ScrollSize);
        if (seconds <= 0)
        {
            ScrollPosition = target;
            ShowVisible();
            completed?.Invoke();
            return;
        }

        jump = Tweens.To(() => ScrollPosition, value => ScrollPosition = value, target, seconds).SetEase(ease).SetTarget(this);
        if (completed is not null)
            jump.OnComplete(completed);
    }

    public void OnPotentialDrag(PointerEvent e) => jump?.Kill();

    public void OnScroll(PointerEvent e) => jump?.Kill();

    protected override void OnWakeUp()
    {
        SetUpOnce();
        if (source is not null && ends.Count == 0)
            ReloadData();
    }

    protected override void OnEnable() => ListenWhileEnabled(ScrollRect.OnValueChanged, OnScrolled);

    protected internal override void OnRectChanged()
    {
        if (isSetUp)
            ShowVisible();
    }

    /// <summary>Makes the list's own content in the scroll view.</summary>
    protected virtual void SetUp()
    {
        var scroll = ScrollRect;
        var content = SceneObject.Rect("Container", scroll.Viewport ?? RectTransform);
        var group = Direction == Axis.Vertical
            ? (HorizontalOrVerticalLayoutGroup)content.AddComponent<VerticalLayoutGroup>()
            : content.AddComponent<HorizontalLayoutGroup>();
        UseContainer(content.RectTransform!, group);
    }

    /// <summary>Ties the container to the start of the window and puts the padders into it.</summary>
    protected void UseContainer(RectTransform container, HorizontalOrVerticalLayoutGroup group)
    {
        (Container, LayoutGroup) = (container, group);
        var isVertical = Direction == Axis.Vertical;
        container.AnchorMin = isVertical ? new Vector2(0, 1) : Vector2.Zero;
        container.AnchorMax = isVertical ? Vector2.One : new Vector2(0, 1);
        container.Pivot = isVertical ? new Vector2(0.5f, 1) : new Vector2(0, 0.5f);
        container.LocalEulerAngles = Vector3.Zero;
        container.LocalScale = Vector3.One;
        container.SizeDelta = Vector2.Zero;
        container.AnchoredPosition = Vector2.Zero;

        var scroll = ScrollRect;
        scroll.Content = container;
        scroll.Horizontal = !isVertical;
        scroll.Vertical = isVertical;
        group.ChildAlignment = ChildAlignment.UpperLeft;
        group.ChildControlWidth = group.ChildControlHeight = true;
        group.ChildForceExpandWidth = isVertical;
        group.ChildForceExpandHeight = !isVertical;
        ApplySpacing();

        FirstPadder = SceneObject.Rect("First Padder", container).AddComponent<LayoutElement>();
        LastPadder = SceneObject.Rect("Last Padder", container).AddComponent<LayoutElement>();
        recycledCells = SceneObject.Rect("Recycled Cells", scroll.Transform, active: false).RectTransform;
    }

    /// <summary>Asks for the cell of that place and puts it before or after those that are seen.</summary>
    protected virtual void AddCell(int cellIndex, bool atEnd)
    {
        var dataIndex = cellIndex % ends.Count;
        var cell = source!.GetCell(this, dataIndex, cellIndex);
        (cell.CellIndex, cell.DataIndex) = (cellIndex, dataIndex);
        cell.Transform.SetParent(Container, worldPositionStays: false);
        cell.Transform.LocalScale = Vector3.One;
        SizeCell(cell, ends[cellIndex] - StartOf(cellIndex));
        activeCells.Insert(atEnd ? activeCells.Count : 0, cell);
        cell.Transform.SiblingIndex = atEnd ? Container!.ChildCount - 2 : 1;
    }

    protected virtual void SizeCell(RecyclingCell cell, float size)
    {
        var element = cell.SceneObject.GetOrAdd<LayoutElement>();
        if (Direction == Axis.Vertical)
            element.MinHeight = element.PreferredHeight = size;
        else
            element.MinWidth = element.PreferredWidth = size;
    }

    float PaddingBefore => Direction == Axis.Vertical ? padding.Top : padding.Left;

    float PaddingAfter => Direction == Axis.Vertical ? padding.Bottom : padding.Right;

    float StartOf(int index) => index == 0 ? 0 : ends[index - 1] + spacing;

    void SetUpOnce()
    {
        if (isSetUp)
            return;
        isSetUp = true;
        SetUp();
    }

    void ApplySpacing()
    {
        if (LayoutGroup is null)
            return;
        LayoutGroup.Spacing = spacing;
        LayoutGroup.Padding = padding;
    }

    void OnScrolled(Vector2 position) => ShowVisible();

    void Place(RectTransform container, float position) => container.AnchoredPosition = Direction == Axis.Vertical
        ? container.AnchoredPosition with { Y = position }
        : container.AnchoredPosition with { X = -position };

    void ShowVisible()
    {
        if (Container is null || FirstPadder is null || LastPadder is null)
            return;
        var (first, last) = FindVisible();
        for (var i = activeCells.Count - 1; i >= 0; i--)
            if (activeCells[i].CellIndex < first || activeCells[i].CellIndex > last)
                Recycle(i);
        if (first <= last)
        {
            if (activeCells.Count == 0)
                AddCell(first, atEnd: true);
            while (activeCells[0].CellIndex > first)
                AddCell(activeCells[0].CellIndex - 1, atEnd: false);
            while (activeCells[^1].CellIndex < last)
                AddCell(activeCells[^1].CellIndex + 1, atEnd: true);
        }

        // The group puts its spacing after the first padder and before the last one.
        SetPadder(FirstPadder, first <= last && first > 0 ? StartOf(first) - spacing : -1);
        SetPadder(LastPadder, first <= last && last < ends.Count - 1 ? ends[^1] - ends[last] - spacing : -1);
    }

    (int First, int Last) FindVisible()
    {
        if (ends.Count == 0)
            return (0, -1);
        var from = ScrollPosition - PaddingBefore;
        return (RowAt(from), RowAt(from + ViewLength));
    }

    /// <summary>The first row that ends after that place.</summary>
    int RowAt(float position)
    {
        var index = ends.BinarySearch(position);
        return Math.Clamp(index < 0 ? ~index : index + 1, 0, ends.Count - 1);
    }

    void SetPadder(LayoutElement padder, float length)
    {
        padder.SceneObject.SetActive(length >= 0);
        if (Direction == Axis.Vertical)
            padder.MinHeight = length;
        else
            padder.MinWidth = length;
    }

    void Recycle(int index)
    {
        var cell = activeCells[index];
        activeCells.RemoveAt(index);
        cell.Transform.SetParent(recycledCells, worldPositionStays: false);
        waitingCells.Add(cell);
    }

    /// <summary>A cell wakes up when it first gets a place, as a complete one.</summary>
    RecyclingCell Build(Element template)
    {
        var cell = template(recycledCells!).GetComponent<RecyclingCell>()
            ?? throw new InvalidOperationException($"A template of '{Name}' has built no {nameof(RecyclingCell)}.");
        cell.Template = template;
        waitingCells.Add(cell);
        return cell;
    }
}
