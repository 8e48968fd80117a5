namespace Harbinet.App;

/// <summary>Screens that an experiment shows in the place of others.</summary>
[ConfigType("sceneExperimentOverride")]
public sealed class SceneExperimentOverride : ConfigObject
{
    public SceneOverride[] sceneOverridesList = [];

    public string GetOverriddenScene(string targetScene) =>
        Array.Find(sceneOverridesList, entry => entry.targetScene != "" && IsSame(entry.targetScene, targetScene))
            is { overrideScene: not "" } found
        && !IsSame(found.overrideScene, targetScene)
            ? found.overrideScene
            : targetScene;

    static bool IsSame(string scene, string other) => string.Equals(scene, other, StringComparison.OrdinalIgnoreCase);
}

public sealed class SceneOverride
{
    public string targetScene = "";
    public string overrideScene = "";
}

[ConfigType("abTest")]
public sealed class ABTestConfig : ConfigObject
{
    public bool isCollectiblesActive;
    public bool isStoreLoggingActive;
    public bool isTrackingScrollActive;
    public bool isAdMediationLoggingActive;

    public bool IsCollectiblesActive => isCollectiblesActive;
    public bool IsStoreLoggingActive => isStoreLoggingActive;
    public bool IsTrackingScrollActive => isTrackingScrollActive;
    public bool IsAdMediationLoggingActive => isAdMediationLoggingActive;
}

/// <summary>Who sees an advertisement when the game opens.</summary>
[ConfigType("appOpenAdvAudiences")]
public sealed class AppOpenAdvAudiences : ConfigObject
{
    public string[] audiences = [];
    public bool enableToAll;
    public int userMinimumAge;

    public string[] Audiences => audiences;
    public int UserMinimumAge => userMinimumAge;

    public bool CheckAudiences(string[] userAudiences) => enableToAll || userAudiences.Any(audiences.Contains);
}
