namespace Harbinet.Server;

static class ChanceExtension
{
    /// <summary>One of them, each as likely as its weight says.</summary>
    public static T Pick<T>(this Random chance, IReadOnlyList<T> from, Func<T, double> weight)
    {
        var left = chance.NextDouble() * from.Sum(weight);
        foreach (var entry in from)
            if ((left -= weight(entry)) < 0)
                return entry;
        return from[^1];
    }
}
