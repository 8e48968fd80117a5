namespace Harbinet.Competition;

/// <summary>Keeps its object only where the championship is held.</summary>
public sealed class ChampionshipInactiveDisabler : Component
{
    public bool enableIfChampionshipActive;

    protected override void OnStart() => SceneObject.SetActive(enableIfChampionshipActive);
}
