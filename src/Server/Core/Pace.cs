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
}
