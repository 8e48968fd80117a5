using System.Numerics;
using Harbinet.Engine;

namespace Harbinet.Tests.Ui;

static class Grids
{
    public static RectTransform Build<T>(Vector2 size, int children, Action<T> setUp) where T : LayoutGroup, new()
    {
        var grid = SceneObject.Rect("grid").RectTransform!;
        grid.SizeDelta = size;
        grid.Pivot = new Vector2(0, 1);
        for (var i = 0; i < children; i++)
            SceneObject.Rect($"{i}", grid);
        grid.SceneObject.AddComponent(setUp);
        LayoutRebuilder.ForceRebuildImmediate(grid);
        return grid;
    }

    /// <summary>Left, upper edge, width and height.</summary>
    public static (float, float, float, float) PlaceOf(RectTransform grid, int child)
    {
        var rect = (RectTransform)grid.GetChild(child);
        return (rect.LocalPosition.X + rect.Rect.XMin, -(rect.LocalPosition.Y + rect.Rect.YMax), rect.Width, rect.Height);
    }
}
