namespace Harbinet.FoundationEngine;

/// <summary>Gives the backend's client the game's own clock.</summary>
public class ScriptableNowProvider : Sorvel.ScriptableNowProvider
{
    public override DateTime GetUtcNow() => ServiceLocator.NowProvider.UtcNow;
}
