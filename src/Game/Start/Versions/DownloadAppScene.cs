namespace Harbinet.App;

/// <summary>What the version check asks of the player, and what it does with the answer.</summary>
public sealed record DownloadAppData(bool mustUpdate, Action updateEvent, Action? continueEvent = null) : ISceneContext;

/// <summary>Shows one of its two notices over the loading screen.</summary>
public sealed class DownloadAppController : Component
{
    public SceneObject mustUpdate = null!;
    public SceneObject advicedUpdate = null!;

    static DownloadAppData? Data => ScenesOmnibus.GetSceneContext(DownloadAppScene.Name) as DownloadAppData;

    public void Continue() => Data?.continueEvent?.Invoke();

    public void UpdateApp() => Data?.updateEvent();

    protected override void OnStart() => (Data?.mustUpdate == true ? mustUpdate : advicedUpdate).SetActive(true);
}

[Scene(Name)]
sealed class DownloadAppScene : ScreenScene
{
    public const string Name = "DownloadApp";

    protected override int Order => 10;

    /// <summary>Without one, the notice says whom to ask in place of a button that would lead nowhere.</summary>
    static bool HasDownloadPage => StoreURL.Value != "";

    public static Element MustUpdate(Action update) => HasDownloadPage
        ? Notice("update_required_title", "update_required_text".GetLocalization() + StartLook.AloneHint,
            [.. StartLook.AloneButton(), UpdateButton(update)])
        : Notice("update_required_title", "update_required_ask".GetLocalization() + StartLook.AloneHint,
            [CreamButton("quit_leave".GetLocalization(), Application.Quit).Named("quit"), .. StartLook.AloneButton()]);

    static Element AdvisedUpdate(DownloadAppController screen) => HasDownloadPage
        ? Notice("update_advised_title", "update_advised_text".GetLocalization(),
            CreamButton("update_later".GetLocalization(), screen.Continue).Named("continue"), UpdateButton(screen.UpdateApp))
        : Notice("update_advised_title", "update_advised_ask".GetLocalization(),
            SunButton("update_play_on".GetLocalization(), screen.Continue).Named("continue"));

    static Element Notice(string titleKey, string text, params Element[] buttons) =>
        NoticePanel("update", titleKey.GetLocalization(), null, NoticeText(text), buttons);

    static Element UpdateButton(Action update) => SunButton("update_button".GetLocalization(), update).Named("update-app");

    protected override Element Content() => Area().With<DownloadAppController>(static screen =>
    {
        screen.mustUpdate = Area().Hidden().With<PopupWhileActive>(it => it.Content = () => MustUpdate(screen.UpdateApp))(screen.Transform);
        screen.advicedUpdate = Area().Hidden().With<PopupWhileActive>(it => it.Content = () => AdvisedUpdate(screen))(screen.Transform);
    });
}
