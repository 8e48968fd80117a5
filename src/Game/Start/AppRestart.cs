using System.Collections;
using Harbinet.Account;
using Harbinet.Foundation.Async;
using Harbinet.Home;

namespace Harbinet.App;

/// <summary>The one road back to the start.</summary>
public static class AppRestart
{
    public const string SceneName = "ResetData";

    static AppRestart() => World.Emptied += static () => IsUnasked = false;

    /// <summary>The game has started again by itself, perhaps with nobody there.</summary>
    public static bool IsUnasked { get; private set; }

    public static void Now() => Now(isUnasked: false);

    /// <summary>Starts again on this computer's own server, for whoever can't play on the friends' one now.</summary>
    public static void Alone()
    {
        // The invitation by which the game was opened is none of the home server's, and waits for the friends' one.
        if (ReferralLinkChecker.FindIn(Application.TakeLaunchLink()) is { } invitation)
            ReferralLinkChecker.Kept = invitation.OriginalString;
        ChosenServer.Leave();
        Now();
    }

    /// <summary>Starts again in the next frame, so that whoever asks can finish what it is doing.</summary>
    public static void Now(bool isUnasked)
    {
        IsUnasked = isUnasked;
        if (!isUnasked)
            DeviceGuard.NoteComing();
        ServiceLocator.Dispatcher.RunOnMainThread(static () =>
        {
            if (SceneManager.Find(SceneName) is null)
                SceneManager.Load(SceneName);
        });
    }
}

/// <summary>The loading screen is in sight while everything else goes.</summary>
[Scene(AppRestart.SceneName)]
sealed class ResetDataScene : ISceneBuilder
{
    public void BuildScene(Scene scene) =>
        ScreenScene.BuildCanvas(scene.Name, 0, StartLook.AtNought()).AddComponent<ResetDataSceneController>();
}

/// <summary>Ends everything that the game has built since it started, and starts it again.</summary>
public sealed class ResetDataSceneController : Component
{
    /// <summary>At once, so that no navigation takes this scene away again.</summary>
    protected override void OnWakeUp() => DontDestroyOnLoadManager.DestroyAll();

    protected override void OnStart() => StartRoutine(Restart());

    static IEnumerator Restart()
    {
        World.Abandon();
        yield return null;
        // The last answers to the former game may have asked for something anew.
        DontDestroyOnLoadManager.DestroyAll();
        ServiceLocator.Forget();
        World.Abandon();
        PromiseCallbackRunner.DefaultRunner = new SyncPromiseCallbackRunner();
        (Time.Scale, EventSystem.Enabled) = (1, true);
        // Singletons can't be made in the frame in which their forerunners went.
        yield return null;
        SceneManager.Load(BootstrapScene.Name);
    }
}

/// <summary>
/// Restarts the game when what it knows is stale: its window has been minimised or hidden for long, or the server was started with other
/// prices or dates. Only from the home: anywhere else a match, a game that was paid or a half-written text would be lost.
/// </summary>
public sealed class AppRestarer : Component
{
    public int maxSecondsPaused = 300;

    /// <summary>The game may start in a window that is out of sight already.</summary>
    DateTime? lastPause = World.IsPaused ? Time.UtcNow : null;

    static bool IsAtHome => SceneManager.ActiveScene.Name == HomePanelController.SceneName;

    protected override void OnUpdate()
    {
        // What the player has pressed there is answered first. Whoever has skipped the lesson would be back at it
        // before the starter pack has come.
        if (IsAtHome && Services.Get<ISorvelConfig>().IsOutdated && NavigationSystem.IsBackKeyFree
            && ServiceLocator.NavigationSystem.IsUserNavigationOpen
            && AppLoadingScene.IsTutorialDone && !ServiceLocator.DeviceGuard.IsTaken)
            AppRestart.Now(isUnasked: true);
    }

    protected override void OnFocus(bool focused) => OnPause(!focused);

    protected override void OnPause(bool paused)
    {
        if (!paused && IsAtHome && Time.UtcNow - lastPause >= TimeSpan.FromSeconds(maxSecondsPaused))
            AppRestart.Now();
        lastPause = paused ? Time.UtcNow : null;
    }
}
