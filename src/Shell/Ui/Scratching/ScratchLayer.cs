namespace Harbinet.FoundationEngine;

/// <summary>The pixels of a layer that is scratched off, and how many are gone.</summary>
sealed class ScratchLayer
{
    readonly int adjustedFingerSize;
    readonly Color noAlpha;

    /// <summary>Half the height of the round brush, by the square of the distance from its middle column.</summary>
    readonly int[] cachedSquares;

    readonly bool[,] revealedPixels;
    int revealedPixelsCount;

    public ScratchLayer(int width, int height, int fingerSize, Color noAlpha)
    {
        (adjustedFingerSize, this.noAlpha) = (fingerSize, noAlpha);
        Texture = Texture.Blank(width, height);
        revealedPixels = new bool[width, height];
        var afsSquared = fingerSize * fingerSize;
        cachedSquares = [.. Enumerable.Range(0, afsSquared + 1).Select(i => (int)Math.Sqrt(afsSquared - i))];
        Cover();
    }

    public Texture Texture { get; }

    public Vector2 Size => new(Texture.Width, Texture.Height);

    public float Progress => revealedPixelsCount / (float)revealedPixels.Length;

    public void Cover()
    {
        Array.Clear(revealedPixels);
        revealedPixelsCount = 0;
        var line = new Color[Texture.Width];
        Array.Fill(line, Color.White);
        for (var row = 0; row < Texture.Height; row++)
            Texture.SetPixels(0, row, Texture.Width, 1, line);
        Texture.Apply();
    }

    /// <summary>Scratches off a round spot; what lies outside the layer doesn't count.</summary>
    public void Stamp((int X, int Y) at)
    {
        for (var i = -adjustedFingerSize; i < adjustedFingerSize; i++)
        {
            var column = at.X + i;
            if (column < 0 || column >= Texture.Width)
                continue;
            var half = cachedSquares[i * i];
            for (var row = Math.Max(0, at.Y - half); row < Math.Min(Texture.Height, at.Y + half); row++)
            {
                if (revealedPixels[column, row])
                    continue;
                revealedPixels[column, row] = true;
                revealedPixelsCount++;
                Texture.SetPixel(column, row, noAlpha);
            }
        }
    }
}
