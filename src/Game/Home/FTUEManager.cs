using Harbinet.Engine;

namespace Zivazo;

/// <summary>The guidance of new players.</summary>
public sealed class FTUEManager
{
    public bool completed { get; set; } = true;
}

/// <summary>The very first matches of a new player.</summary>
public static class AccessFlowV2Authority
{
    const string TutorialSkipped = "tutorialSkipped";

    public static bool tutorialSkipped
    {
        get => Preferences.GetInt(TutorialSkipped, 1) != 0;
        set => Preferences.SetInt(TutorialSkipped, value ? 1 : 0);
    }
}
