namespace Harbinet.Ui;

/// <summary>
/// Brings the elements of a list to other sizes, as lists do with the one in their middle. A new size replaces the one under way.
/// </summary>
public sealed class ElementScales
{
    readonly Dictionary<Transform, Tween> running = [];

    /// <summary>At once when there is no time.</summary>
    public void To(Transform element, Vector3 scale, float seconds)
    {
        if (running.Remove(element, out var former))
            former.Kill();
        if (!element.IsPresent())
            return;
        if (seconds <= 0)
            element.LocalScale = scale;
        else if (element.LocalScale != scale)
            running[element] = element.TweenScale(scale, seconds).SetEase(Ease.Linear);
    }

    public void To(Transform element, float scale, float seconds) => To(element, new Vector3(scale), seconds);
}
