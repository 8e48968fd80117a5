namespace Harbinet.Home;

/// <summary>Opens the second scene instead when the horse race has more leagues than the first one has room for.</summary>
public sealed class LoadDualSceneButton : LoadSceneButton
{
    const int MostLeaguesOfFirstScene = 5;

    public string secondSceneName = "";

    public override void LoadScene()
    {
        if (string.IsNullOrEmpty(sceneName) || string.IsNullOrEmpty(secondSceneName))
            return;
        MarkNavigated();
        Preferences.SetInt(FirstTimePrefix + secondSceneName, 1);
        var target = ServiceLocator.RaceManager.LeagueCount > MostLeaguesOfFirstScene ? secondSceneName : sceneName;
        ServiceLocator.NavigationSystem.EnqueueNavigation(target, ChosenContext);
    }
}
