using System.Numerics;

namespace Harbinet.Engine;

/// <summary>
/// Many people double-click everything. The second half isn't meant for what the first has brought under the pointer, nor a
/// second Enter for the next screen's main button.
/// </summary>
sealed class LastPress
{
    /// <summary>A slow hand takes 0.4 s, and the frames around it a little more.</summary>
    const double DoubleSeconds = 0.45;

    /// <summary>Whoever clicks on and on is faster; whoever looks, and presses again because nothing has happened, takes longer.</summary>
    const double BurstSeconds = 0.25;

    /// <summary>What is pressed in a longer frame is pressed before its picture shows, so the rest of it doesn't count.</summary>
    const double LongestFrame = 0.1;

    /// <summary>In window pixels: a finger doesn't come down twice on the same spot.</summary>
    const float SamePlace = 20;

    static double now;

    SceneObject? target;
    Vector2 place;
    double at, swallowedAt;

    bool IsRecent => now - at < DoubleSeconds;

    public static void NextFrame() => now += Math.Min(Time.UnscaledDeltaTime, LongestFrame);

    public void Note(SceneObject? pressed, Vector2 position = default) => (target, place, at) = (pressed, position, now);

    public bool IsRepeatedOn(SceneObject? pressed) => pressed is not null && pressed == target && IsRecent;

    /// <summary>
    /// True for a press that belongs to nobody. Whoever clicks on and on has to pause before it counts for the new object, but a press
    /// that wasn't heard makes no honest player wait longer for the next one.
    /// </summary>
    public bool Swallows(SceneObject? pressed, Vector2 position = default)
    {
        var isSoon = IsRecent || now - swallowedAt < BurstSeconds;
        if (target is null || pressed == target || !isSoon || Vector2.Distance(position, place) > SamePlace * Screen.Density)
            return false;
        swallowedAt = now;
        return true;
    }
}
