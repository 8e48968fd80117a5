using System.Diagnostics;

namespace Harbinet.Server.Host;

/// <summary>So many messages a second, of which ten seconds' worth can be saved up. Long ones count for several.</summary>
sealed class Allowance(int perSecond)
{
    const double SavedSeconds = 10;
    const double BytesOfMessage = 8 * 1024;

    readonly Lock access = new();
    double left = perSecond * SavedSeconds;
    long last = Stopwatch.GetTimestamp();

    /// <summary>Whether forgetting it would change nothing.</summary>
    public bool IsRested
    {
        get
        {
            lock (access)
                return Renewed() >= perSecond * SavedSeconds;
        }
    }

    /// <param name="messages">For how many it counts beside its length.</param>
    public bool Take(long bytes, double messages = 1)
    {
        lock (access)
        {
            left = Renewed();
            last = Stopwatch.GetTimestamp();
            if (left < 1)
                return false;
            left -= messages + bytes / BytesOfMessage;
            return true;
        }
    }

    double Renewed() => Math.Min(perSecond * SavedSeconds, left + Stopwatch.GetElapsedTime(last).TotalSeconds * perSecond);
}
