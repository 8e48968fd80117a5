namespace Harbinet.MiniGames;

/// <summary>The pegs of the board. Each knows its place, so that a way down can be found from one to the next.</summary>
public sealed class NewPlinkoGridLayoutGroup : UnevenGridLayoutGroup
{
    readonly List<NewPlinkoPathNode> _grid = [];

    public List<NewPlinkoPathNode> Grid => _grid;

    public int RowCount => Grid.Count == 0 ? 0 : Grid.Max(static node => node.Y) + 1;

    /// <summary>The last column.</summary>
    public int GetMaxXForRow(int y) => (y % 2 == 0 ? ElementsPerEvenIndexRow : ElementsPerOddIndexRow) - 1;

    public int AdjustXForRowTransition(int currentX, int currentY, int nextY) =>
        currentY % 2 == nextY % 2 ? currentX : Math.Min(currentX, GetMaxXForRow(nextY));

    public NewPlinkoPathNode? FindNode(int x, int y) => Grid.Find(node => node.X == x && node.Y == y);

    protected override void SetCellsAlongAxis(int axis)
    {
        base.SetCellsAlongAxis(axis);
        _grid.Clear();
        var column = 0;
        for (var i = 0; i < LayoutChildren.Count; i++)
        {
            var (row, peg) = (FindRowIndex(i), LayoutChildren[i].SceneObject);
            var node = peg.GetOrAdd<NewPlinkoPathNode>();
            (node.X, node.Y, peg.Name) = (column, row, $"PlinkoNode ({column} {row})");
            _grid.Add(node);
            column = column == GetMaxXForRow(row) ? 0 : column + 1;
        }
    }
}

/// <summary>A peg. It lights up when the ball strikes it.</summary>
public sealed class NewPlinkoPathNode : Component
{
    const double LitSeconds = 0.15;

    /// <summary>Where the ball touches it, from its middle.</summary>
    public Vector2 offset = new(0, 60);

    public int X { get; set; }

    public int Y { get; set; }

    public static Element Build() => Picture("plinko/peg").With<NewPlinkoPathNode>();

    /// <summary>The place in the world where the ball touches it.</summary>
    public Vector3 GetDestination() => new(Transform.TransformPoint(RectTransform.Rect.Center + offset), 0);

    public void Strike()
    {
        var image = GetComponent<Image>()!;
        Tweens.Kill(image);
        image.Sprite = Sprites.Get("plinko/peg-hit");
        Tweens.Call(LitSeconds, () => image.Sprite = Sprites.Get("plinko/peg")).SetTarget(image);
    }

    public override string ToString() => $"Node X: {X}, Y: {Y}";
}
