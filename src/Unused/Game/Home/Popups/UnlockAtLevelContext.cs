namespace Zivazo;

/// <summary>What "UnlockAtLevelPopup" tells.</summary>
public sealed class UnlockAtLevelContext : ISceneContext
{
    public int currentLevel;
    public int requiredLevel;

    /// <summary>A phrase with a place for the required level.</summary>
    public string key = "";
}
