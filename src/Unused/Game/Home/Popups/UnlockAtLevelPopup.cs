namespace Harbinet.Home;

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

    protected override Element Content(UnlockAtLevelPopupController popup) =>
        PopupPanel("unlock_level_title".GetLocalization(), popup.Close, false,
            WideRow(Theme.ButtonGap,
                Level("unlock_level_yours", "icons/xp", label => popup.currentLevelText = label),
                Level("unlock_level_needed", "icons/lock", label => popup.levelText = label)).Top(210, 116, 56),
            NoticeText("").Fill(72, 204, 72, 350).Out<TextLabel>(label => popup.phrase = label),
            SunButton("notice_understood".GetLocalization(), popup.Close).Named("confirm").Bottom(126, 52, 56));

    static Element Level(string key, string icon, Action<TextLabel> take) => Well(
        Text(key.GetLocalization(), Theme.BodyText, Theme.Muted).Top(44, 22, 12),
        IconAndText(icon, 92, null, Text("", Theme.ResultText, weight: FontWeight.ExtraBold).Out(take)).Bottom(120, 20));
}
