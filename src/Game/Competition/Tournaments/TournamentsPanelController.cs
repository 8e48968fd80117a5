using System.Collections;
using Harbinet.Competition;
using Harbinet.Home;

namespace Harbinet.Tournament;

/// <summary>Lays out the tournaments of the game mode that the player has picked, and collects what was won in either.</summary>
public sealed class TournamentsPanelController : Component
{
    const double RefreshPause = 5;

    public SceneObject noTournaments = null!;
    public TimeTournamentView timeTournament = null!;
    public List<TournamentView> tournamentViews = [];
    public TournamentTrophiesController _tournamentTrophiesController = null!;

    double lastRefresh = -RefreshPause;

    static MultiTournamentManager Tournaments => ServiceLocator.MultiTournamentManager;

    static bool IsResultOpen => Tournaments.GetTournaments().Exists(static it => it.HasToReload);

    bool IsInFront => ServiceLocator.NavigationSystem.IsUserNavigationOpen && SceneManager.ActiveScene == SceneObject.Scene;

    /// <summary>A time has passed, or the player has come back.</summary>
    public void Refresh()
    {
        if (Time.Now - lastRefresh <= RefreshPause)
            return;
        lastRefresh = Time.Now;
        Tournaments.LoadData(SetUp);
    }

    public void RefreshTrophies() => _tournamentTrophiesController.PrepareData();

    protected override void OnEnable() => ServiceLocator.NavigationSystem.OnActiveSceneChanged += OnActiveSceneChanged;

    protected override void OnDisable() => ServiceLocator.NavigationSystem.OnActiveSceneChanged -= OnActiveSceneChanged;

    protected override void OnStart()
    {
        SetUp();
        // Whoever comes from a match that outlasted its weekend hasn't seen the home, which would have loaded the next cups.
        if (Tournaments.IsOutOfDate)
            Refresh();
        CollectWon();
        StartRoutine(CollectLate());
    }

    /// <summary>A final whose result is still on its way: the bracket gave up waiting for it, and led here.</summary>
    IEnumerator CollectLate()
    {
        if (!IsResultOpen)
            yield break;
        // The popup of another prize that is still open would hide this one's.
        yield return new WaitUntil(() => IsInFront && !IsResultOpen);
        CollectWon();
    }

    /// <summary>One after the other, each with its own popup.</summary>
    void OnActiveSceneChanged(string before, string now)
    {
        if (before != TournamentWonSceneController.SceneName || now != SceneObject.Scene.Name)
            return;
        SetUp();
        CollectWon();
    }

    /// <summary>
    /// Some time after the weekend a card waits for the player to ask for its prize. The other game mode has no cards here.
    /// </summary>
    void CollectWon()
    {
        if (Tournaments.GetTournaments().OrderBy(static it => it.GameTable!.GameMode)
            .FirstOrDefault(static it => it.IsWon && (it.Config.IsActiveWithBuffer() || it.GameTable!.GameMode != SettingsController.Mode))
            is not { } won)
            return;
        PrizeClaim.Run(this, won.Redeem, (RedeemTournamentEventDataOutput prize) => ServiceLocator.NavigationSystem.EnqueueNavigation(
            TournamentWonSceneController.SceneName,
            new TournamentWonContext(won.TournamentID, won.Config.IsGold(), prize.Rewards) { onClosePopup = RefreshTrophies }));
    }

    void SetUp()
    {
        if (this.IsPresent())
            Init(Tournaments.GetTournaments(SettingsController.Mode));
    }

    void Init(List<TournamentManager> tournaments)
    {
        var hasMachine = tournaments.Exists(static it => it.Config.IsTimeMachine());
        noTournaments.SetActive(tournaments is []);
        timeTournament.SceneObject.SetActive(hasMachine);
        if (hasMachine)
            timeTournament.Init(tournaments[0], Refresh);
        // The lower level stands first.
        var shown = tournaments.OrderBy(static it => it.Config.Stars).ToList();
        foreach (var (place, view) in tournamentViews.Index())
        {
            view.SceneObject.SetActive(tournaments is not [] && !hasMachine);
            if (!view.SceneObject.ActiveSelf)
                continue;
            if (place < shown.Count)
                view.Init(shown[place], Refresh);
            else
                view.Off();
        }
    }
}
