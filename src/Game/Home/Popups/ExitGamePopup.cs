namespace Harbinet.Home;

/// <summary>A button's way out of any popup.</summary>
public sealed class ExitPopupGeneric : Component
{
    public void ExitPopup() => GetComponentInParent<BaseSceneController>()!.Close();
}

public sealed class ExitGamePopupController : PopupSceneController
{
    public void QuitApplication() => Application.Quit();
}

[Scene(SceneName)]
sealed class ExitGamePopupScene : PopupScene<ExitGamePopupController>
{
    public const string SceneName = "ExitGamePopup";

    protected override PopupShape? Shape => PopupShape.OfHeight(560, 400);

    protected override void SetUp(ExitGamePopupController popup) => popup.maintainPrevious = true;

    protected override Element Content(ExitGamePopupController popup) => Area(
        Picture("hosts/host-sorry").At(new Vector2(0.5f, 1), 0, -60, new Vector2(0.5f, 0)).Scaled(0.74f),
        PopupPanel("quit_title".GetLocalization(), popup.Close, false,
            NoticeText("quit_description".GetLocalization()).Fill(72, 204, 72, 104),
            WideRow(Theme.ButtonGap,
                CreamButton("quit_leave".GetLocalization(), popup.QuitApplication).Named("quit").Layout(0, flexibleWidth: 1),
                SunButton("quit_stay".GetLocalization()).Named("stay").Layout(0, flexibleWidth: 1.3f)
                    .With<ExitPopupGeneric>(static exit => exit.GetComponent<Button>()!.OnClick.AddListener(exit.ExitPopup))
            ).Bottom(126, 52, 56)));
}
