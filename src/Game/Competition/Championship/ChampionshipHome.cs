using Harbinet.Home;
using Harbinet.Notifications;

namespace Harbinet.Competition;

sealed class ChampionshipHome : IHomeFeature
{
    public void AddTo(HomeParts home)
    {
        home.AddMenuButton<ChampionshipButtonController>(40, "glyphs/crown", "championship_menu", static button =>
        {
            // Across the menu is low: the pill sits on its edge, clear of the crown.
            var pill = TimerPill(210).In(new(0.5f, 1, 0, -10, 0.75f), new(0.5f, 1, 0, 2, 0.75f)).Hidden()(button.Transform);
            (button.timerContainer, button.timer) = (pill, pill.GetComponent<TimerController>()!);
            button.SceneObject.AddComponent<ChampionshipTutorialEnhancer>(static it =>
                (it.step, it.tutorialKey, it.balloonRise) = (0, "championship_tutorial_button", 26));
        });
        home.AddCheck<ChampionshipConcludedAuthority>(CheckPlace.Home);
        home.AddCheck<ChampionshipTutorialAuthority>(CheckPlace.Home);
    }
}

/// <summary>
/// The way to the championship, with the time that is left of the week. It comes when the championship opens to the player.
/// </summary>
public sealed class ChampionshipButtonController : MenuButton
{
    public SceneObject timerContainer = null!;
    public TimerController timer = null!;

    static UserGradeChampionshipDataHandler Championship => ServiceLocator.UserGradeChampionshipDataHandler;

    public override string SceneName => ChampionshipPanelScene.SceneName;
    public override NotificationType NotificationType => NotificationType.Count;
    public override long NotificationCount => 0;

    public override void OnShow()
    {
        SetUp();
        RaiseNotificationChanged();
    }

    public override void Open() => NavigateToChampionship();

    public void NavigateToChampionship()
    {
        if (SceneManager.ActiveScene.Name != SceneName)
            ServiceLocator.NavigationSystem.NavigateImmediate(SceneName, null);
    }

    protected override void OnStart()
    {
        Championship.StateChanged += SetUp;
        SceneManager.ActiveSceneChanged += OnActiveSceneChanged;
        SetUp();
    }

    protected override void OnDestroy()
    {
        Championship.StateChanged -= SetUp;
        SceneManager.ActiveSceneChanged -= OnActiveSceneChanged;
    }

    void OnActiveSceneChanged(Scene? before, Scene now)
    {
        if (now.Name == HomePanelController.SceneName || now.Name == SceneName)
            SetUp();
    }

    void SetUp()
    {
        var state = Championship.StateData;
        SceneObject.SetActive(state is not DisabledData);
        var end = state switch { RunningData running => running.EndDate, WaitingData waiting => waiting.EndDate, _ => default(DateTime?) };
        // The panel has a count-down of its own, and the open button's sign stands higher.
        timerContainer.SetActive(end is not null && SceneManager.ActiveScene.Name != SceneName);
        if (end is not { } date || !SceneObject.ActiveSelf)
            return;
        timer.OnEndTimer.RemoveAllListeners();
        timer.CountDownTo(date);
        timer.OnEndTimer.AddListener(OnTimerEnded);
    }

    void OnTimerEnded() => FetchResult().Forget();

    async Task FetchResult()
    {
        // The trusted clock may run a moment ahead of the server's, which then still answers the former state.
        await Frames.Delay(1, this);
        Championship.Reload(() =>
        {
            var isAtHome = SceneManager.Scenes.Any(static scene =>
                scene.Name == HomePanelController.SceneName && scene.Roots.FirstOrDefault() is { ActiveSelf: true });
            if (isAtHome && !SceneManager.ActiveScene.IsPopup() && ChampionshipConcludedAuthority.IsDue)
                ServiceLocator.NavigationSystem.EnqueueNavigation(ChampionshipConcludedPopupSceneController.SceneName);
        });
    }
}

/// <summary>Explains the championship once, when it has opened.</summary>
public sealed class ChampionshipTutorialAuthority : Authority, IEntryPointHandler<EnterPanel>
{
    public override float Priority => AuthorityPriority.ChampionshipTutorial;

    public AuthorityDirective Execute(EnterPanel entryPoint)
    {
        var championship = ServiceLocator.UserGradeChampionshipDataHandler;
        if (ServiceLocator.RuzuraDeze is not { } user || championship.Config is not { } config
            || user.JoinDate >= config.MaxJoinDateForTutorial)
            return AuthorityDirective.Continue;
        var isDone = championship.StateData switch
        {
            UnplayedData state => state.TutorialDone,
            MatchmakingData state => state.TutorialDone,
            RunningData state => state.TutorialDone,
            ConcludedData state => state.TutorialDone,
            WaitingData state => state.TutorialDone,
            _ => true,
        };
        if (isDone)
            return AuthorityDirective.Continue;
        // An invitation or a link may have led away from the explanation.
        if (SceneManager.FindComponent<ChampionshipHomeTutorial>() is null)
            ChampionshipHomeTutorial.Start(SceneObject.Scene!);
        return AuthorityDirective.Break;
    }
}
