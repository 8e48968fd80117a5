namespace Harbinet.App;

/// <summary>The overlay that lies over everything while the connection is lost, as <see cref="NetworkOnlineChecker"/> decides.</summary>
public sealed class ConnectionLostComponent : GenericHideableCanvasSingleton<ConnectionLostComponent>
{
    public const string SceneName = "ConnectionLostComponent";

    const float FadeSeconds = 0.35f;

    public CanvasGroup canvas = null!;

    bool hiding;

    /// <summary>True at every <see cref="Show"/>, false at every <see cref="Hide"/>.</summary>
    public static SceneEvent<bool> ConnectionLost => ServiceLocator.Kept<SceneEvent<bool>>();

    public static bool IsShown => Instance is { hiding: false, hideableCanvas.IsActive: true };

    public static void Show()
    {
        // The overlay outlives its scene, which would only stand in the navigation's way.
        if (Instance is null)
            SceneManager.Unload(SceneManager.Load(SceneName, additive: true));
        Instance?.ShowOverlay();
        ConnectionLost.Invoke(true);
    }

    public static void Hide()
    {
        Instance?.FadeOut();
        ConnectionLost.Invoke(false);
    }

    /// <summary>For a button.</summary>
    public void HideNonStatic() => Hide();

    void ShowOverlay()
    {
        Tweens.Kill(canvas);
        (hiding, canvas.Alpha) = (false, 1);
        canvas.SceneObject.SetActive(true);
        hideableCanvas.Show();
    }

    void FadeOut()
    {
        if (!IsShown)
            return;
        hiding = true;
        canvas.TweenFade(0, FadeSeconds).OnComplete(() =>
        {
            hiding = false;
            canvas.SceneObject.SetActive(false);
            hideableCanvas.Hide();
        });
    }
}

[Scene(ConnectionLostComponent.SceneName)]
sealed class ConnectionLostScene : ISceneBuilder
{
    /// <summary>Above the overlay of a call that waits, below the toasts.</summary>
    const int Order = 9050;

    public void BuildScene(Scene scene)
    {
        SharedParts.Ensure();
        var screen = ScreenScene.BuildCanvas("Connection lost", Order);
        var canvas = screen.GetComponent<Canvas>()!;
        canvas.SortingLayerName = SharedParts.TopLayer;
        var group = Overlay()(screen.Transform).AddComponent<CanvasGroup>();
        var hideable = screen.AddComponent<HideableCanvas>(it => it._canvas = canvas);
        screen.AddComponent<ConnectionLostComponent>(it => (it.canvas, it.hideableCanvas) = (group, hideable));
        screen.AddComponent<DontDestroy>();
    }

    static Element Overlay() => Area(
        Fill(Theme.Scrim.WithAlpha(0.84f)).Blocking(),
        DarkPlate(
            Icon("notices/cut-cable", 300).At(new Vector2(0.5f, 1), 0, -200),
            WhiteText("", Theme.TitleText).Phrase("connection_lost_title").Top(70, 376, 48),
            Row(18, BusySign(44, Theme.Mist), Text("", 32, Theme.Mist).Phrase("connection_lost_text")).Bottom(60, 62, 48)
        ).Size(820, 590).At(new Vector2(0.5f))).Named("connection-lost");
}
