namespace Harbinet.Foundation;

public static class NearestExtension
{
    /// <summary>
    /// The entry at that place; beyond either end, the one that stands there. For what is listed by grade, league or tier.
    /// </summary>
    public static T Nearest<T>(this IReadOnlyList<T> list, int place) => list[Math.Clamp(place, 0, list.Count - 1)];
}
