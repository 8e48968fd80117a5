namespace Harbinet.Ui;

/// <summary>
/// Rays behind a prize. Turned, they are the dearest thing to paint in the game, so they swing in briefly and rest upright.
/// </summary>
public sealed class Sunburst : Component
{
    /// <summary>From one ray to the next: turned by this, the picture looks as it does upright.</summary>
    const float DegreesApart = 22.5f;

    const double SwingSeconds = 0.9;

    public static Element Build(float size) => Kit.Picture("ui/rays", Color.White.WithAlpha(0.72f)).Size(size, size).With<Sunburst>();

    public void Swing()
    {
        if (Transform.LocalRotation != 0)
            return;
        Transform.LocalRotation = DegreesApart;
        Transform.TweenRotation(0, SwingSeconds).SetEase(Ease.OutQuad);
    }
}
