namespace Harbinet.Foundation.RandomExtensions;

/// <summary>
/// Shuffling and picking. Every client deals the cards of a match itself, from its seed, with
/// <see cref="Shuffle"/> over a seeded <see cref="System.Random"/>: neither may ever draw in another order.
/// </summary>
public static class RandomExtension
{
    public static IList<T> Shuffle<T>(this IList<T> list, RandomNext rng)
    {
        ArgumentNullException.ThrowIfNull(list);
        ArgumentNullException.ThrowIfNull(rng);

        for (var last = list.Count - 1; last > 0; last--)
        {
            var partner = rng(last + 1);
            (list[partner], list[last]) = (list[last], list[partner]);
        }
        return list;
    }

    public static T Random<T>(this IList<T> list, RandomNext rng)
    {
        ArgumentNullException.ThrowIfNull(list);
        ArgumentNullException.ThrowIfNull(rng);
        return list[rng(list.Count)];
    }

    /// <summary>Picks <paramref name="count"/> different elements in random order, fewer when there are not as many.</summary>
    public static IEnumerable<T> RandomSet<T>(this IEnumerable<T> list, int count, RandomNext rng)
    {
        ArgumentNullException.ThrowIfNull(list);
        ArgumentNullException.ThrowIfNull(rng);
        return list.ToList().Shuffle(rng).Take(count);
    }
}
