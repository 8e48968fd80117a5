namespace Harbinet.Home;

/// <summary>A picture, a few lines and one button that closes it.</summary>
abstract class PlainNoticeScene(string picture, string textKey) : PopupScene<PopupSceneController>
{
    protected override PopupShape? Shape => NoticeShape;

    protected override Element Content(PopupSceneController popup) => Notice(picture, textKey, popup.Close);

    public static Element Notice(string picture, string textKey, Action close) =>
        NoticePanel(picture, $"{textKey}_title".GetLocalization(), close, NoticeText($"{textKey}_description".GetLocalization()),
            SunButton("notice_understood".GetLocalization(), close).Named("confirm"));
}

[Scene(SceneName)]
sealed class MigrationBlockPopupScene() : PlainNoticeScene("maintenance", "migration_block")
{
    public const string SceneName = "MigrationBlockPopup";
}

/// <summary>Its name doesn't end in "Popup", so it takes the place of the screen that has closed.</summary>
[Scene(SceneName)]
sealed class MigrationBlockPopupToHomeScene : PanelScene<PanelSceneController>
{
    public const string SceneName = "MigrationBlockPopupToHome";

    protected override void SetUp(PanelSceneController screen) => screen.backBehaviour = BackBehaviour.Redirect;

    protected override Element Content(PanelSceneController screen) => Area(
        Backdrop("table/terrace"),
        PopupFrame.Around(PlainNoticeScene.Notice("maintenance", "migration_block", screen.Close), static () => NoticeShape));
}
