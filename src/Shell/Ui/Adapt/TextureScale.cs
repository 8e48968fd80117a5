namespace Zivazo;

/// <summary>Gives a texture another size and fits its picture to it. All processors share the rows.</summary>
public static class TextureScale
{
    /// <summary>Blends neighbouring pixels.</summary>
    public static void Bilinear(Texture texture, int newWidth, int newHeight) => Scale(texture, newWidth, newHeight, BilinearRow);

    /// <summary>Takes one pixel for each.</summary>
    public static void Point(Texture texture, int newWidth, int newHeight) => Scale(texture, newWidth, newHeight, PointRow);

    /// <summary>The pixels of both sizes, rows from the bottom.</summary>
    sealed record Job(Color[] From, int Width, int Height, Color[] To, int NewWidth, int NewHeight);

    static void Scale(Texture texture, int newWidth, int newHeight, Action<Job, int> fillRow)
    {
        if (newWidth <= 0 || newHeight <= 0)
            throw new ArgumentOutOfRangeException(nameof(newWidth), $"{newWidth} x {newHeight}", "A texture has at least one pixel.");
        var job = new Job(texture.GetPixels(), texture.Width, texture.Height, new Color[newWidth * newHeight], newWidth, newHeight);
        Parallel.For(0, newHeight, row => fillRow(job, row));
        texture.Resize(newWidth, newHeight);
        texture.SetPixels(job.To);
        texture.Apply();
    }

    static void BilinearRow(Job job, int row)
    {
        var (ratioX, ratioY) = ((job.Width - 1f) / job.NewWidth, (job.Height - 1f) / job.NewHeight);
        var y = (int)(row * ratioY);
        var (below, above) = (y * job.Width, Math.Min(y + 1, job.Height - 1) * job.Width);
        for (var column = 0; column < job.NewWidth; column++)
        {
            var x = (int)(column * ratioX);
            var next = Math.Min(x + 1, job.Width - 1);
            var across = column * ratioX - x;
            job.To[row * job.NewWidth + column] = Color.Lerp(
                Color.Lerp(job.From[below + x], job.From[below + next], across),
                Color.Lerp(job.From[above + x], job.From[above + next], across),
                row * ratioY - y);
        }
    }

    static void PointRow(Job job, int row)
    {
        var from = (int)(row * ((float)job.Height / job.NewHeight)) * job.Width;
        var ratioX = (float)job.Width / job.NewWidth;
        for (var column = 0; column < job.NewWidth; column++)
            job.To[row * job.NewWidth + column] = job.From[from + (int)(column * ratioX)];
    }
}
