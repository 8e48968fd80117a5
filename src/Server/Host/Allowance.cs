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

    public bool Take(long bytes)
    {
        lock (access)
        {
            var now = Stopwatch.GetTimestamp();
            left = Math.Min(perSecond * SavedSeconds, left + Stopwatch.GetElapsedTime(last, now).TotalSeconds * perSecond);
            last = now;
            if (left < 1)
                return false;
            left -= 1 + bytes / BytesOfMessage;
            return true;
        }
    }
}
