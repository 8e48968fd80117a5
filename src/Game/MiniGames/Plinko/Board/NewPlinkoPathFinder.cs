namespace Harbinet.MiniGames;

/// <summary>Finds a random way from a start to the slot in which the ball has to land.</summary>
public sealed class NewPlinkoPathFinder : Component
{
    public const int MAX_CONSECUTIVE_HORIZONTAL_MOVES = 1;

    public NewPlinkoGridLayoutGroup gridLayoutGroup = null!;

    /// <param name="startX">In the first row.</param>
    /// <param name="targetX">In the last.</param>
    /// <param name="randomnessFactor">How often the ball hops sideways, from 0 to 1.</param>
    public List<Vector3> GetOtherPath(int startX, int targetX, float randomnessFactor)
    {
        var path = new List<Vector3>();
        var current = NodeAt(startX, 0);
        var sideways = 0;
        var last = gridLayoutGroup.RowCount - 1;
        path.Add(current.GetDestination());
        if (last <= 0)
            return path;
        for (var y = 0; ; y++)
        {
            TryHorizontalMovements(
                path, ref current, ref sideways, gridLayoutGroup.GetMaxXForRow(y), (1 - 0.7f * y / last) * randomnessFactor, last);
            if (y == last - 1)
                break;
            var reach = (int)MathF.Round(1 - 0.5f * y / last);
            var next = Math.Clamp(current.X + Chance.Shared.Next(-reach, reach + 1), 0, gridLayoutGroup.GetMaxXForRow(y + 1));
            AddIntermediateNodes(path, ref sideways, current.X, y, next, y + 1);
            current = NodeAt(next, y + 1);
        }

        AddIntermediateNodes(path, ref sideways, current.X, last - 1, targetX, last);
        return path;
    }

    public void AddIntermediateNodes(List<Vector3> path, ref int sideways, int fromX, int fromY, int toX, int toY)
    {
        var (wayX, wayY) = (toX - fromX, toY - fromY);
        if (Math.Abs(wayX) <= 1 && Math.Abs(wayY) <= 1)
        {
            if (MayGo(wayX != 0 && wayY == 0, ref sideways))
                path.Add(NodeAt(toX, toY).GetDestination());
            return;
        }

        var (steps, lastX, lastY) = (Math.Max(Math.Abs(wayX), Math.Abs(wayY)), fromX, fromY);
        for (var step = 1; step <= steps; step++)
        {
            var share = (float)step / steps;
            var y = fromY + (int)(share * wayY);
            var x = Math.Clamp(
                gridLayoutGroup.AdjustXForRowTransition(fromX + (int)(share * wayX), fromY, y), 0, gridLayoutGroup.GetMaxXForRow(y));
            if ((x != lastX || y != lastY) && !MayGo(y == lastY, ref sideways))
                continue;
            path.Add(NodeAt(x, y).GetDestination());
            (lastX, lastY) = (x, y);
        }
    }

    public void TryHorizontalMovements(
        List<Vector3> path, ref NewPlinkoPathNode current, ref int sideways, int maxX, float factor, int lastRow)
    {
        if (Chance.Shared.NextSingle() >= factor || sideways >= MAX_CONSECUTIVE_HORIZONTAL_MOVES || current.Y >= lastRow - 2)
            return;
        var direction = Chance.Shared.NextSingle() < 0.5f ? -1 : 1;
        if (current.X + direction < 0 || current.X + direction > maxX)
            direction = -direction;
        if (current.X + direction >= 0 && current.X + direction <= maxX)
            AddHorizontalMove(path, ref current, ref sideways, direction);
    }

    public void AddHorizontalMove(List<Vector3> path, ref NewPlinkoPathNode current, ref int sideways, int direction)
    {
        var x = Math.Clamp(current.X + direction, 0, gridLayoutGroup.GetMaxXForRow(current.Y));
        if (sideways > 0 || x == current.X)
            return;
        current = NodeAt(x, current.Y);
        path.Add(current.GetDestination());
        sideways++;
    }

    /// <summary>Never twice sideways in a row; each way down allows it again.</summary>
    static bool MayGo(bool isSideways, ref int sideways)
    {
        if (isSideways && sideways >= MAX_CONSECUTIVE_HORIZONTAL_MOVES)
            return false;
        sideways = isSideways ? sideways + 1 : 0;
        return true;
    }

    NewPlinkoPathNode NodeAt(int x, int y) =>
        gridLayoutGroup.FindNode(x, y) ?? throw new ArgumentOutOfRangeException(nameof(x), x, $"The board has no peg there in row {y}.");
}
