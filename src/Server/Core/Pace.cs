namespace Harbinet.Server;

/// <summary>How often something may be done: so many times at once, and then once in each further span of the server's clock.</summary>
public sealed class Pace(int atOnce, TimeSpan each)
{
    /// <summary>When all that was done will have been made up for.</summary>
    DateTime rested;

    /// <summary>False, and nothing is counted, when it is too soon.</summary>
    public bool Take(DateTime now)
    {
        // Also after the clock was turned back.
        if (rested < now || rested > now + atOnce * each)
            rested = now;
        if (rested + each > now + atOnce * each)
            return false;
        rested += each;
        return true;
    }

    /// <summary>Whether forgetting it would change nothing.</summary>
    internal bool IsRested(DateTime now) => rested <= now;
}

/// <summary>The same pace for each of many, such as players.</summary>
public sealed class Paces<TKey>(int atOnce, TimeSpan each) where TKey : notnull
{
    readonly Dictionary<TKey, Pace> byKey = [];

    /// <inheritdoc cref="Pace.Take"/>
    public bool Take(TKey key, DateTime now)
    {
        if (!byKey.TryGetValue(key, out var pace))
            byKey[key] = pace = new(atOnce, each);
        return pace.Take(now);
    }

    /// <summary>Lets go of those that would begin anew. To be called now and then.</summary>
    public void Tidy(DateTime now)
    {
        foreach (var (key, pace) in byKey)
            if (pace.IsRested(now))
                byKey.Remove(key);
    }
}
