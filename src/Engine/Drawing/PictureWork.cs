namespace Harbinet.Engine;

/// <summary>
/// The pictures that a frame lacks. Those without which something would be missing are drawn at once, on all
/// processors; those that only make something sharper follow in the background, and last those that are only foreseen.
/// </summary>
static class PictureWork
{
    static readonly List<(DrawnTexture Texture, int Width, int Height)> Needed = [];
    static readonly List<(DrawnTexture Texture, int Width, int Height)> Wanted = [];
    static readonly OrderedDictionary<DrawnTexture, (int Width, int Height)> Foreseen = [];
    static volatile bool isSharpening;

    static PictureWork() => World.Abandoned += Foreseen.Clear;

    /// <summary>Pictures in a saved file or a test don't get sharper later.</summary>
    public static bool InBackground { get; set; } = true;

    public static void AddNeeded(DrawnTexture texture, int width, int height) => Needed.Add((texture, width, height));

    public static void AddWanted(DrawnTexture texture, int width, int height) => Wanted.Add((texture, width, height));

    public static void AddForeseen(DrawnTexture texture, int width, int height) => Foreseen[texture] = (width, height);

    /// <summary>True when pictures have come that the frame just drawn lacks.</summary>
    public static bool Catch()
    {
        if (!InBackground)
        {
            Needed.AddRange(Wanted);
            Wanted.Clear();
        }

        // One batch at a time: while the window is resized, most wishes are out of date before their turn would come.
        if (Wanted.Count > 0 && !isSharpening)
            Sharpen([.. Wanted.Distinct()]);
        Wanted.Clear();
        if (Needed.Count == 0)
        {
            DrawOneAhead();
            return false;
        }

        Parallel.ForEach(Needed.Distinct(), static work => work.Texture.Prepare(work.Width, work.Height));
        Needed.Clear();
        return true;
    }

    /// <summary>Only one, so that nothing on the screen waits long for its turn. The drawing that follows it takes the next.</summary>
    static void DrawOneAhead()
    {
        while (InBackground && !isSharpening && Foreseen.Count > 0)
        {
            var (texture, size) = Foreseen.GetAt(0);
            Foreseen.RemoveAt(0);
            if (texture.LacksPixels)
                Sharpen([(texture, size.Width, size.Height)]);
        }
    }

    static void Sharpen((DrawnTexture Texture, int Width, int Height)[] work)
    {
        isSharpening = true;
        BesideFrames.Run(() =>
        {
            foreach (var (texture, width, height) in work)
                texture.Prepare(width, height);
            isSharpening = false;
            // That drawing also asks again for what was turned down meanwhile.
            World.NeedsDrawing();
        });
    }
}
