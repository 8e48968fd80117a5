using System.Numerics;

namespace Harbinet.Engine;

/// <summary>
/// The mouse. The window or a test reports it in window pixels from the upper left; it acts at the start of the next
/// frame, in the order of the reports.
/// </summary>
public static class PointerInput
{
    enum Kind { Move, Press, Release, Scroll, Leave }

    readonly record struct Report(Kind Kind, Vector2 Value, PointerButton Button);

    static readonly List<Report> Waiting = [];
    static readonly HashSet<PointerButton> Held = [];

    static PointerInput() => EventSystem.Start();

    /// <summary>In real pixels from the screen's lower left corner.</summary>
    public static Vector2 Position { get; private set; }

    /// <summary>False before the pointer has come into the window, and after it has left.</summary>
    public static bool IsInside { get; private set; }

    public static void Move(float x, float y)
    {
        var report = new Report(Kind.Move, new Vector2(x, y), default);
        // Only the last of several moves in a row can still be seen.
        if (Waiting.Count > 0 && Waiting[^1].Kind == Kind.Move)
            Waiting[^1] = report;
        else
            Waiting.Add(report);
    }

    public static void Press(PointerButton button = PointerButton.Left) => Waiting.Add(new Report(Kind.Press, default, button));

    public static void Release(PointerButton button = PointerButton.Left) => Waiting.Add(new Report(Kind.Release, default, button));

    /// <summary>The wheel's way in window pixels; positive y shows what lies above. A notch is <see cref="PixelsPerNotch"/>.</summary>
    public static void Scroll(float dx, float dy) => Waiting.Add(new Report(Kind.Scroll, new Vector2(dx, dy), default));

    public const float PixelsPerNotch = 100;

    public static void Leave() => Waiting.Add(new Report(Kind.Leave, default, default));

    internal static void Process()
    {
        for (var i = 0; i < Waiting.Count; i++)
        {
            var (kind, value, button) = Waiting[i];
            switch (kind)
            {
                case Kind.Move:
                    var position = new Vector2(value.X * Screen.Density, Screen.Height - value.Y * Screen.Density);
                    // Presses and releases come with their place, which is mostly the known one.
                    if (IsInside && position == Position)
                        break;
                    (Position, IsInside) = (position, true);
                    EventSystem.PointerMoved();
                    break;
                case Kind.Press:
                    if (Held.Add(button))
                        EventSystem.ButtonPressed(button);
                    break;
                case Kind.Release:
                    if (Held.Remove(button))
                        EventSystem.ButtonReleased(button);
                    break;
                case Kind.Scroll:
                    EventSystem.Scrolled(value);
                    break;
                case Kind.Leave:
                    IsInside = false;
                    EventSystem.PointerMoved();
                    break;
            }
        }

        Waiting.Clear();
    }

    internal static void Reset()
    {
        Waiting.Clear();
        Held.Clear();
        (Position, IsInside) = (default, false);
    }
}
