namespace Harbinet.Engine;

/// <summary>The drawable area of the window, in real pixels. The window, a test or a tool sets it.</summary>
public static class Screen
{
    public static int Width { get; private set; } = 1080;

    public static int Height { get; private set; } = 1920;

    /// <summary>Real pixels for each unit in which the desktop measures windows: 2 on a dense display.</summary>
    public static float Density { get; private set; } = 1;

    /// <summary>Where nothing covers the picture, in real pixels from the lower left: on a desktop, everywhere.</summary>
    public static Rect SafeArea => new(0, 0, Width, Height);

    /// <summary>Real pixels at the foot of the window that canvases leave to a banner.</summary>
    public static float CoveredAtBottom
    {
        get;
        set
        {
            field = value;
            World.NeedsDrawing();
        }
    }

    /// <summary>Real pixels for each inch, by the measure that desktops use.</summary>
    public static float Dpi => 96 * Density;

    /// <summary>There is no graphics card, so every pixel that changes costs the processor's time.</summary>
    public static bool IsPaintedByProcessor { get; set; }

    // The four rotation switches of a handheld device. On a desktop they say which shapes the window may take.
    public static bool AutorotateToPortrait { get; set; } = true;
    public static bool AutorotateToPortraitUpsideDown { get; set; } = true;
    public static bool AutorotateToLandscapeLeft { get; set; } = true;
    public static bool AutorotateToLandscapeRight { get; set; } = true;

    public static event Action? Resized;

    public static void Resize(int width, int height, float density = 1)
    {
        if (width <= 0 || height <= 0)
            throw new ArgumentOutOfRangeException(nameof(width), $"{width} x {height}", "A screen has at least one pixel.");
        if ((width, height, density) == (Width, Height, Density))
            return;
        (Width, Height, Density) = (width, height, density);
        Listeners.Tell(Resized, "After a change of the window's size");
        World.NeedsDrawing();
    }
}
