using System.Diagnostics;

namespace Zivazo;

/// <summary>How fast time runs at the card table.</summary>
public static class MatchTimeManager
{
    const float baseTimeScale = 1;
    const float fastSpeedScale = 50;
    const float normalMatchScale = 1;
    const float fastMatchScale = 5;

    sealed class Switches
    {
        public bool useFastMatch;
    }

    static Switches Kept => ServiceLocator.Kept<Switches>();

    public static void BaseSpeed() => Time.Scale = baseTimeScale;

    /// <summary>Fast matches are for whoever runs the game in a debugger.</summary>
    public static void MatchSpeed() => Time.Scale = Kept.useFastMatch && Debugger.IsAttached ? fastMatchScale : normalMatchScale;

    /// <summary>For a table that has fallen behind the game.</summary>
    public static void FastSpeed() => Time.Scale = fastSpeedScale;

    public static void SpeedUpMatches() => UseFastMatch(true);

    public static void SpeedDownMatches() => UseFastMatch(false);

    static void UseFastMatch(bool isOn)
    {
        Kept.useFastMatch = isOn;
        MatchSpeed();
    }
}
