using System.Numerics;

namespace Harbinet.Engine;

/// <summary>
/// Which parts of a texture were written, and when. A picture that changes a little in each frame, like a foil that is
/// scratched, is then repainted only there.
/// </summary>
sealed class WrittenParts(int width, int height)
{
    const int Side = 32;

    static int lastId;

    readonly int columns = (width + Side - 1) / Side;
    readonly (bool IsWritten, int Version)[] parts = new (bool, int)[((width + Side - 1) / Side) * ((height + Side - 1) / Side)];
    int version;

    /// <summary>Below zero, where no image has its number.</summary>
    public int Id { get; } = Interlocked.Decrement(ref lastId);

    public Vector2 Size => new(width, height);

    public void Write(int x, int y) => parts[y / Side * columns + x / Side].IsWritten = true;

    public void Write(int x, int y, int width, int height)
    {
        for (var row = y / Side; row <= (y + height - 1) / Side; row++)
            for (var column = x / Side; column <= (x + width - 1) / Side; column++)
                parts[row * columns + column].IsWritten = true;
    }

    /// <summary>What was written shows from now on.</summary>
    public void Apply()
    {
        version++;
        foreach (ref var part in parts.AsSpan())
            if (part.IsWritten)
                part = (false, version);
    }

    /// <summary>The parts that were ever written, where they lie when the whole texture is stretched over a rectangle.</summary>
    public IEnumerable<(Rect Area, int Version)> On(Rect whole)
    {
        var pixel = whole.Size / Size;
        for (var i = 0; i < parts.Length; i++)
        {
            var (x, y) = (i % columns * Side, i / columns * Side);
            if (parts[i].Version > 0)
                yield return (new Rect(whole.X + x * pixel.X, whole.Y + y * pixel.Y,
                    Math.Min(Side, width - x) * pixel.X, Math.Min(Side, height - y) * pixel.Y), parts[i].Version);
        }
    }
}
