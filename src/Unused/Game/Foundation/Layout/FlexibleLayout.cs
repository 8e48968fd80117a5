namespace Harbinet.FoundationEngine;

/// <summary>
/// Flows its children into rows like words in a paragraph. It knows the children that were there when it woke up;
/// those that are switched off leave no gap.
/// </summary>
public class FlexibleLayout : Component
{
    public Padding padding = new();

    /// <summary>Between the elements of a row, and between the rows.</summary>
    public Vector2 spacing;

    public LayoutAnchor anchor;

    /// <summary>The most elements in a row; below 1 there is no limit.</summary>
    public int maxColumns;

    public List<KeepTogether> keepTogether = [];

    RectTransform mContainer = null!;
    Vector2 mContainerSize;
    List<RectTransform> mTransforms = [];

    public enum Vertical { Top, Middle, Bottom }

    public enum Horizontal { Left, Center, Right }

    /// <summary>Where the block of rows sits in the container.</summary>
    public struct LayoutAnchor
    {
        public Vertical vertical;
        public Horizontal horizontal;
    }

    /// <summary>Children that begin a new row rather than being torn apart.</summary>
    public class KeepTogether
    {
        public List<RectTransform> elements = [];
    }

    sealed class LayoutRow
    {
        public List<RectTransform> Elements { get; } = [];
        public float Height { get; private set; }

        /// <summary>Of the elements alone, without the spacing.</summary>
        public float Width { get; private set; }

        public int Columns => Elements.Count;

        public float WidthWith(float spacing) => Width + spacing * (Columns - 1);

        public void AddElement(RectTransform rect)
        {
            Elements.Add(rect);
            Height = MathF.Max(Height, rect.GetHeight());
            Width += rect.GetWidth();
        }
    }

    Vector2 ContainerSize => mContainer.GetSize() - new Vector2(padding.Horizontal, padding.Vertical);

    protected override void OnWakeUp()
    {
        mContainer = RectTransform;
        mTransforms = [.. Transform.Children.OfType<RectTransform>()];
    }

    protected override void OnEnable()
    {
        mContainerSize = ContainerSize;
        SetLayout();
    }

    protected override void OnUpdate()
    {
        var size = ContainerSize;
        if (size == mContainerSize)
            return;
        mContainerSize = size;
        SetLayout();
    }

    /// <summary>Lays the children out at once.</summary>
    public void SetLayout()
    {
        var rows = FillRows();
        var block = rows.Sum(row => row.Height) + spacing.Y * (rows.Count - 1);
        var y = anchor.vertical switch
        {
            Vertical.Bottom => block - mContainerSize.Y,
            Vertical.Middle => (mContainerSize.Y - block) * -0.5f,
            _ => 0,
        } - padding.Top;
        foreach (var row in rows)
        {
            PlaceRow(row, y);
            y -= row.Height + spacing.Y;
        }
    }

    List<LayoutRow> FillRows()
    {
        var columns = maxColumns < 1 ? int.MaxValue : maxColumns;
        var active = mTransforms.FindAll(rect => rect.IsPresent() && rect.SceneObject.ActiveSelf);
        var pending = new List<KeepTogether>(keepTogether);
        var row = new LayoutRow();
        var rows = new List<LayoutRow> { row };
        foreach (var rect in active)
        {
            var needed = spacing.X + rect.GetWidth() + WidthOfCompanions(rect, active, pending);
            if (row.Columns >= columns || needed + row.Width > mContainerSize.X)
                rows.Add(row = new LayoutRow());
            row.AddElement(rect);
        }

        // Nothing fitted beside the first row's edge: that row stayed empty.
        rows.RemoveAll(static row => row.Columns == 0);
        return rows;
    }

    /// <summary>A group counts once, when the first of its members is placed.</summary>
    float WidthOfCompanions(RectTransform rect, List<RectTransform> active, List<KeepTogether> pending)
    {
        var index = pending.FindLastIndex(group => group.elements.Contains(rect));
        if (index < 0)
            return 0;
        var width = 0f;
        foreach (var member in pending[index].elements)
            if (member != rect && member.IsPresent() && member.SceneObject.ActiveSelf)
                width += member.GetWidth() + (member == active[^1] ? 0 : spacing.X);
        pending.RemoveAt(index);
        return width;
    }

    void PlaceRow(LayoutRow row, float y)
    {
        var surplus = mContainerSize.X - row.WidthWith(spacing.X);
        var x = padding.Left + anchor.horizontal switch
        {
            Horizontal.Center => surplus * 0.5f,
            Horizontal.Right => surplus,
            _ => 0,
        };
        foreach (var element in row.Elements)
        {
            var (width, height) = (element.GetWidth(), element.GetHeight());
            element.Pivot = element.AnchorMin = element.AnchorMax = new Vector2(0, 1);
            element.AnchoredPosition = new Vector2(x, y + (height - row.Height) * 0.5f);
            x += width + spacing.X;
        }
    }
}
