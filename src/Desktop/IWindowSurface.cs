using SkiaSharp;

namespace Harbinet.Desktop;

/// <summary>What the game is drawn on, and how that reaches the window.</summary>
interface IWindowSurface : IDisposable
{
    void Resize(int width, int height);

    /// <summary>Draws the world and shows it; waits for the display where the system can do that.</summary>
    void Draw();

    /// <summary>Shows something else than the world, before that is first drawn.</summary>
    void Paint(Action<SKCanvas> paint);

    /// <summary>The window has lost what it showed.</summary>
    void Exposed();
}
