namespace Harbinet.Home;

/// <summary>
/// Lays the home's tiles out: a column upright, a row across, and the first steps below them. The play tile takes the room that
/// other features leave.
/// </summary>
public sealed class HomeContainerAdapter : WindowFollower
{
    static readonly Vector2 LyingCell = new(621, 215);
    static readonly Vector2 StandingCell = new(261, 450);
    static readonly Vector2 Gap = new(41, 24);

    public PlayTile playTile = null!;
    public GridLayoutGroup mainLayout = null!;
    public GridLayoutGroup thirdRowLayout = null!;

    /// <summary>They stand at the foot of the screen; upright only while the tiles leave them room.</summary>
    public SceneObject hosts = null!;

    int tiles;
    bool hasThirdRow;

    public override void FindPlace()
    {
        var isWide = ScreenShape.IsLandscape;
        (tiles, hasThirdRow) = (CountTiles(mainLayout), CountTiles(thirdRowLayout) > 0);
        var cells = Math.Max(isWide ? 4 : 3, tiles + 1);
        var cell = isWide ? StandingCell : LyingCell;
        var whole = Span(cells);
        var play = Span(cells - tiles);
        var top = hasThirdRow ? 0 : isWide ? -64 : -80;

        Place(playTile.RectTransform, play, new Vector2((play.X - whole.X) / 2, top));
        playTile.Arrange(play);
        (mainLayout.CellSize, mainLayout.Spacing) = (cell, Gap);
        (mainLayout.Constraint, mainLayout.ConstraintCount) = (isWide ? GridConstraint.FixedRowCount : GridConstraint.FixedColumnCount, 1);
        Place(mainLayout.RectTransform, Span(Math.Max(1, tiles)),
            isWide ? new Vector2((play.X + Gap.X) / 2, top) : new Vector2(0, top - play.Y - Gap.Y));
        thirdRowLayout.CellSize = isWide ? new Vector2(whole.X, 160) : LyingCell;
        Place(thirdRowLayout.RectTransform, thirdRowLayout.CellSize, new Vector2(0, -whole.Y - Gap.Y));
        hosts.SetActive(isWide || cells == 3);

        Vector2 Span(int count) =>
            isWide ? cell with { X = count * (cell.X + Gap.X) - Gap.X } : cell with { Y = count * (cell.Y + Gap.Y) - Gap.Y };
    }

    protected override void OnLateUpdate()
    {
        if (CountTiles(mainLayout) != tiles || CountTiles(thirdRowLayout) > 0 != hasThirdRow)
            FindPlace();
    }

    /// <summary>How many tiles are shown.</summary>
    internal static int CountTiles(GridLayoutGroup grid)
    {
        var count = 0;
        for (var i = 0; i < grid.Transform.ChildCount; i++)
            if (grid.Transform.GetChild(i).SceneObject is { ActiveSelf: true } tile
                && tile.GetComponent<HomeSlot>() is not { IsShown: false })
                count++;
        return count;
    }

    /// <summary>Hangs it by the middle of its upper edge.</summary>
    static void Place(RectTransform rect, Vector2 size, Vector2 at)
    {
        rect.AnchorMin = rect.AnchorMax = rect.Pivot = new Vector2(0.5f, 1);
        (rect.SizeDelta, rect.AnchoredPosition) = (size, at);
    }
}
