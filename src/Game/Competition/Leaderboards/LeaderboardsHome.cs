using Harbinet.Competition;
using Harbinet.Home;
using Harbinet.Notifications;

namespace LeaderboardsPanel;

sealed class LeaderboardsHome : IHomeFeature
{
    public void AddTo(HomeParts home) => home.AddMenuButton<LeaderboardsButtonController>(20, "glyphs/trophy", "leaderboards_menu");
}

/// <summary>The way to the leaderboards. It comes together with the championship.</summary>
public sealed class LeaderboardsButtonController : MenuButton
{
    public override string SceneName => LeaderboardsPanelScene.SceneName;
    public override NotificationType NotificationType => NotificationType.OnOff;

    public override void OnShow() => RaiseNotificationChanged();

    protected override void OnStart()
    {
        ServiceLocator.UserGradeChampionshipDataHandler.StateChanged += ShowIfOpen;
        ShowIfOpen();
    }

    protected override void OnDestroy() => ServiceLocator.UserGradeChampionshipDataHandler.StateChanged -= ShowIfOpen;

    void ShowIfOpen() => SceneObject.SetActive(ServiceLocator.UserGradeChampionshipDataHandler.StateData is not DisabledData);
}

/// <summary>Keeps other popups away from the first visit to the leaderboards.</summary>
public sealed class NewLeaderboardsInfoAuthority : Authority, IEntryPointHandler<EnterPanel>
{
    static readonly string Key = Preferences.Everywhere("NewLeaderboardsPanelShow");

    public string playerPrefKey = Key;

    public override float Priority => 300;

    public AuthorityDirective Execute(EnterPanel entryPoint)
    {
        if (ServiceLocator.ftueManager is not { completed: true } || Preferences.HasKey(Key))
            return AuthorityDirective.Continue;
        Preferences.SetInt(Key, 1);
        return AuthorityDirective.Break;
    }
}
