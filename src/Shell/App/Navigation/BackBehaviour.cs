namespace Harbinet.App;

/// <summary>What the back key does on a screen.</summary>
public enum BackBehaviour
{
    Default = 0,
    Blocked = 1,

    /// <summary>Leads to a named screen.</summary>
    Redirect = 2,

    /// <summary>The controller decides in <see cref="BaseSceneController.GetBackCustomData"/>.</summary>
    Custom = 3,

    /// <summary>Nothing for a while after the screen has appeared, then something else.</summary>
    BlockedForTime = 4,
}

public readonly record struct BackButtonData(
    BackBehaviour BackBehaviour, string? RedirectedScene = null, ISceneContext? SceneContext = null);
