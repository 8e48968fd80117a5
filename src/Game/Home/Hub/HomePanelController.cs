using System.Collections;
using Harbinet.Ads;
using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.NewHome;

namespace Harbinet.Home;

/// <summary>
/// Runs the home's checks when it is entered and when one of its popups closes. As the last check of an entry it ends the run.
/// </summary>
public sealed class HomePanelController : Authority, IEntryPointHandler<EnterPanel>
{
    public const string SceneName = "HomePanel";

    const double Breath = 0.5, LeastBreath = 0.1;

    /// <summary>How many times the player comes home in peace before something unasked may come again.</summary>
    const int QuietReturns = 2;

    readonly PersistentInt returnsInPeace = new("HomePanelController.returnsInPeace", QuietReturns);

    public AuthorityRunner onEnteringHomePanelAuthority = null!;
    public AuthorityRunner onClosingHomePopupAuthority = null!;

    INavigationSystem navigation = null!;

    public override float Priority => 0;

    public AuthorityDirective Execute(EnterPanel entryPoint) => AuthorityDirective.Break;

    public void RunAuthority()
    {
        returnsInPeace.Value++;
        Ask(onEnteringHomePanelAuthority, new EnterPanel());
    }

    protected override void OnStart()
    {
        ServiceLocator.Analytics.SendEvent(GlobalOpenapp.GetWith(ServiceLocator.NotificationController.Link), Feature.None);
        // Asking for the service starts it, and the match's banner needs that too.
        var banners = Services.CanGet<IBannerService>() ? Services.Get<IBannerService>() : null;
        if (banners is not null && ServiceLocator.MainConfig.videoRewards.canShowLobbyBanner)
            ShowBanner(banners);
    }

    protected override void OnEnable()
    {
        navigation = ServiceLocator.NavigationSystem;
        navigation.OnActiveSceneChanged += OnActiveSceneChanged;
        StartRoutine(Enter());
    }

    protected override void OnDisable() => navigation.OnActiveSceneChanged -= OnActiveSceneChanged;

    IEnumerator Enter()
    {
        yield return new WaitUntil(static () => SceneManager.Find(LoadingScene.Name) is null);
        ServiceLocator.HomeEnterCounter.GetIncreasedEnterTimes();
        yield return WhenQuiet(RunAuthority);
    }

    void OnActiveSceneChanged(string oldSceneName, string newSceneName)
    {
        if (newSceneName == SceneName && oldSceneName.IsPopupName())
            StartRoutine(WhenQuiet(() => Ask(onClosingHomePopupAuthority, new CloseHomePopup())));
    }

    /// <summary>A player who is on the way to another screen, or has opened one meanwhile, isn't interrupted.</summary>
    IEnumerator WhenQuiet(Action check)
    {
        // As soon as the screens stand: a popup that comes later lands under the player's next click.
        var latest = Time.Now + Breath;
        do
            yield return new WaitForSeconds(LeastBreath);
        while (!IsQuiet() && Time.Now < latest);
        if (IsQuiet())
            check();

        bool IsQuiet() =>
            navigation.IsNavigationQueueEmpty && navigation.IsUserNavigationOpen && SceneManager.ActiveScene == SceneObject.Scene;
    }

    void Ask<T>(AuthorityRunner checks, T entryPoint)
    {
        if (checks.Run(entryPoint, isCalm: returnsInPeace.Value <= QuietReturns) is { } shown && shown != this)
            returnsInPeace.Value = 0;
    }

    static void ShowBanner(IBannerService banners)
    {
        ServiceLocator.Analytics.SendEvent(new LogBenchmark("Screen DPI", Screen.Dpi), Feature.None);
        Log.Info($"[HOMEPANELCONTROLLER] Show banner for screen with dpi: {Screen.Dpi}");
        banners.ShowBanner(BannerExtension.BannerType.LOBBY);
    }
}

/// <summary>The hub: bar and menu show, and back asks whether to quit.</summary>
public sealed class HomePanelSceneController : PanelSceneController
{
    public HomePanelSceneController()
    {
        visibilityP = visibilityL = UserInfoBarComponent.InfoBarVisibility.CompleteShow;
        showMenuBar = enableNavigationFromBar = disableBackground = true;
        (backBehaviour, redirectedScene) = (BackBehaviour.Redirect, ExitGamePopupScene.SceneName);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        PerformanceReporter.Instance?.SendLoadingTimeReport();
        MusicController.Instance.InitMainMusic();
    }
}
