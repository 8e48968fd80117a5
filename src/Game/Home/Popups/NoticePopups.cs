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

[Scene("NewTablesUIPopup")]
sealed class NewTablesPopupScene() : PlainNoticeScene("update", "new_tables");

[Scene("NewBadgesPopup")]
sealed class NewBadgesPopupScene() : PlainNoticeScene("rating", "new_badges");

[Scene("ShortMatchesPopup")]
sealed class ShortMatchesPopupScene() : PlainNoticeScene("rejoin", "short_matches");

/// <summary>Tells from which level on something can be had.</summary>
public sealed class UnlockAtLevelPopupController : PopupSceneController
{
    public TextLabel levelText = null!, currentLevelText = null!, phrase = null!;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        if (context is not UnlockAtLevelContext unlock)
            return;
        (levelText.Text, currentLevelText.Text) = ($"{unlock.requiredLevel}", $"{unlock.currentLevel}");
        phrase.Text = (PhraseLocalization.GetTranslationText(unlock.key) ?? "{0}").FillIn("", unlock.requiredLevel);
    }
}

[Scene("UnlockAtLevelPopup")]
sealed class UnlockAtLevelPopupScene : PopupScene<UnlockAtLevelPopupController>
{
    protected override PopupShape? Shape => PopupShape.OfHeight(760);

    protected override Element Content(UnlockAtLevelPopupController popup) => PopupPanel("unlock_level_title".GetLocalization(), popup.Close, false,
        WideRow(Theme.ButtonGap,
            Level("unlock_level_yours", "icons/xp", label => popup.currentLevelText = label),
            Level("unlock_level_needed", "icons/lock", label => popup.levelText = label)).Top(210, 116, 56),
        NoticeText("").Fill(72, 204, 72, 350).Out<TextLabel>(label => popup.phrase = label),
        SunButton("notice_understood".GetLocalization(), popup.Close).Named("confirm").Bottom(126, 52, 56));

    static Element Level(string key, string icon, Action<TextLabel> take) => Well(
        Text(key.GetLocalization(), Theme.BodyText, Theme.Muted).Top(44, 22, 12),
        IconAndText(icon, 92, null, Text("", Theme.ResultText, weight: FontWeight.ExtraBold).Out(take)).Bottom(120, 20));
}
