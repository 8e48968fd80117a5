using Harbinet.Engine;
using Harbinet.Ui.Kit;
using Zivazo;
using static Harbinet.Ui.Kit.Kit;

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

    public static Element MustUpdate(Action update) => NoticePanel("update", "update_required_title".GetLocalization(), null,
        NoticeText("update_required_text".GetLocalization()),
        SunButton("update_button".GetLocalization(), update).Named("update-app"));

    static Element AdvisedUpdate(DownloadAppController screen) => NoticePanel("update", "update_advised_title".GetLocalization(), null,
        NoticeText("update_advised_text".GetLocalization()),
        CreamButton("update_later".GetLocalization(), screen.Continue).Named("continue"),
        SunButton("update_button".GetLocalization(), screen.UpdateApp).Named("update-app"));

    protected override Element Content() => Area().With<DownloadAppController>(static screen =>
    {
        screen.mustUpdate = Area().Hidden().With<PopupWhileActive>(it => it.Content = () => MustUpdate(screen.UpdateApp))(screen.Transform);
        screen.advicedUpdate = Area().Hidden().With<PopupWhileActive>(it => it.Content = () => AdvisedUpdate(screen))(screen.Transform);
    });
}
