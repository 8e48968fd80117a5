using System.Diagnostics;

namespace Harbinet.Server.Host;

/// <summary>So many a second, of which ten seconds' worth can be saved up.</summary>
sealed class Allowance(int perSecond)
{
    const double SavedSeconds = 10;

    double left = perSecond * SavedSeconds;
    long last = Stopwatch.GetTimestamp();

    public bool Take()
    {
        var now = Stopwatch.GetTimestamp();
        left = Math.Min(perSecond * SavedSeconds, left + Stopwatch.GetElapsedTime(last, now).TotalSeconds * perSecond);
        last = now;
        if (left < 1)
            return false;
        left--;
        return true;
    }
}
