namespace Harbinet.Engine;

/// <summary>The one clock: game time, which can be sped up, beside real time.</summary>
public static class Time
{
    /// <summary>A hitch longer than this moves game time by this much only.</summary>
    public const double LongestFrame = 1 / 3.0;

    static float scale = 1;

    public static float Scale
    {
        get => scale;
        set => scale = value is >= 0 and <= 100 ? value
            : throw new ArgumentOutOfRangeException(nameof(value), value, "The time scale lies between 0 and 100.");
    }

    /// <summary>Game seconds since the start.</summary>
    public static double Now { get; private set; }

    /// <summary>Real seconds since the start.</summary>
    public static double RealtimeSinceStartup { get; private set; }

    public static float DeltaTime { get; private set; }

    public static float UnscaledDeltaTime { get; private set; }

    public static int FrameCount { get; private set; }

    /// <summary>Where the device's date comes from. Tests put in one that they can turn.</summary>
    public static TimeProvider DeviceClock { get; set; } = TimeProvider.System;

    /// <summary>The device's date, which its owner can set to anything.</summary>
    public static DateTime UtcNow => DeviceClock.GetUtcNow().UtcDateTime;

    internal static void Advance(double seconds)
    {
        RealtimeSinceStartup += seconds;
        var length = Math.Min(seconds, LongestFrame);
        UnscaledDeltaTime = (float)length;
        DeltaTime = (float)(length * scale);
        Now += length * scale;
        FrameCount++;
    }

    internal static void Reset()
    {
        scale = 1;
        DeviceClock = TimeProvider.System;
        (Now, RealtimeSinceStartup, DeltaTime, UnscaledDeltaTime, FrameCount) = (0, 0, 0, 0, 0);
    }
}
