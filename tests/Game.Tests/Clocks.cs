using Harbinet.Engine;
using Harbinet.Foundation;

namespace Harbinet.Tests;

sealed class StoppedClock(DateTime now) : INowProvider
{
    public DateTime LocalNow => now;

    public DateTime UtcNow => now;
}

/// <summary>Runs with the game's frames.</summary>
sealed class FrameClock : INowProvider
{
    /// <summary>No frame has seen this time.</summary>
    public TimeSpan Slept { get; set; }

    public DateTime LocalNow => UtcNow.AddHours(2);

    public DateTime UtcNow => new DateTime(2026, 6, 1, 12, 0, 0, DateTimeKind.Utc).AddSeconds(Time.Now) + Slept;
}
