using SkiaSharp;

namespace Harbinet.Engine;

/// <summary>
/// One number for each small square of a frame, mixed from everything that is drawn on it, in order. A square whose number
/// is that of the frame before looks the same. So nothing has to report what it changes, and nothing can forget to.
/// </summary>
sealed class TileMarks(int width, int height)
{
    const int Side = 16;
    const ulong Mixer = 0x9E3779B97F4A7C15;

    readonly int columns = Count(width);
    readonly int rows = Count(height);
    ulong[] now = new ulong[Count(width) * Count(height)];
    ulong[] before = new ulong[Count(width) * Count(height)];

    public void Begin() => Array.Fill(now, Mixer);

    /// <param name="look">Differs whenever what is drawn there does.</param>
    public void Add(SKRect pixels, int look)
    {
        // Asked this way round, a place that is no number is left out, too.
        if (!(pixels.Right > 0 && pixels.Bottom > 0 && pixels.Left < width && pixels.Top < height))
            return;
        var (left, right) = ((int)Math.Max(0, pixels.Left) / Side, (int)Math.Min(width - 1, pixels.Right) / Side);
        var (top, bottom) = ((int)Math.Max(0, pixels.Top) / Side, (int)Math.Min(height - 1, pixels.Bottom) / Side);
        for (var row = top; row <= bottom; row++)
            foreach (ref var mark in now.AsSpan(row * columns + left, Math.Max(0, right - left + 1)))
                mark = (mark + (uint)look) * Mixer;
    }

    /// <summary>Ends the frame, and adds where it differs from the one before, from the top down.</summary>
    public void TakeChanges(List<SKRectI> changes)
    {
        for (var row = 0; row < rows; row++)
        {
            for (var column = 0; column < columns; column++)
            {
                var first = column;
                while (column < columns && now[row * columns + column] != before[row * columns + column])
                    column++;
                if (column > first)
                    changes.Add(new SKRectI(first * Side, row * Side, Math.Min(width, column * Side), Math.Min(height, (row + 1) * Side)));
            }
        }

        (now, before) = (before, now);
    }

    static int Count(int length) => (length + Side - 1) / Side;
}
