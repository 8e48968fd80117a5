using Harbinet.Engine;

namespace Harbinet.Desktop;

/// <summary>What the game is drawn on, and how that reaches the window.</summary>
interface IWindowSurface : IDisposable
{
    void Resize(int width, int height);

    /// <summary>Draws the world and shows it; waits for the display where the system can do that.</summary>
    void Draw();

    void Fill(Color color);

    /// <summary>The window has lost what it showed.</summary>
    void Exposed();
}
