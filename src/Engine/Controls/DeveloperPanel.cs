namespace Harbinet.Engine;

/// <summary>
/// Controls for developers, written where they are used: while the panel is shown, <see cref="Drawing"/> is raised in each
/// frame, and what its handlers call appears from top to bottom.
/// </summary>
public static class DeveloperPanel
{
    public static event Action? Drawing;

    public static void Label(string text, float width = 0, float height = 0) { }

    /// <summary>True once for each click.</summary>
    public static bool Button(string text, float width = 0, float height = 0) => false;

    public static bool Toggle(string text, bool value, float width = 0, float height = 0) => value;

    public static string TextField(string text, float width = 0, float height = 0) => text;

    /// <summary>What follows stands side by side until the row is disposed.</summary>
    public static IDisposable? Row() => null;

    internal static void Draw() => Drawing?.Invoke();
}
