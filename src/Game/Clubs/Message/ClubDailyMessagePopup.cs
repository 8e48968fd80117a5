using Harbinet.Players;
using static Harbinet.Engine.TextAlignment;

namespace Harbinet.Club;

[Scene(ClubDailyMessagePopupController.SceneName)]
sealed class ClubDailyMessagePopup : PopupScene<ClubDailyMessagePopupController>
{
    protected override PopupShape? Shape => PopupShape.OfHeight(ClubDailyMessagePopupController.CanEdit ? 780 : 620);

    protected override void SetUp(ClubDailyMessagePopupController popup) =>
        popup.backgroundBackButton = !ClubDailyMessagePopupController.CanEdit;

    protected override Element Content(ClubDailyMessagePopupController popup) => PopupPanel(
        "club_daily_message".GetLocalization(), popup.Close, false,
        Area(
            Picture("clubs/note").Fill(),
            Text("", 32, weight: FontWeight.SemiBold, align: UpperLeft, wrap: true).Verbatim()
                .Fill(64, 56, 56, 48).Out<TextLabel>(label => popup.message = label),
            Area(TextField("club_daily_message_placeholder".GetLocalization(), limit: 300)
                .Fill().Named("message text").Out<InputField>(field =>
                {
                    popup.inputField = field;
                    field.MultiLine = true;
                    foreach (var label in (TextLabel?[])[field.TextLabel, field.Placeholder as TextLabel])
                        if (label is not null)
                        {
                            (label.Wrapping, label.Alignment, label.RichText) = (true, UpperLeft, false);
                            label.RectTransform.Stretch(28, 20, 28, 20);
                        }
                })).Fill(60, 52, 52, 44).Do(built => popup.input = built)
        ).Top(400, 134, 38),
        WideRow(Theme.ButtonGap,
            CreamButton("club_daily_message_delete".GetLocalization(), popup.CancelEverything, "glyphs/trash", 36).Named("delete message")
                .Layout(width: 0, flexibleWidth: 1).Out<Button>(button => popup.cancelButton = button),
            SunButton("confirm".GetLocalization(), popup.UpdateClubMessage).Named("save message").Layout(width: 0, flexibleWidth: 1)
                .Out<Button>(button => popup.editSaveButton = button).Out<TextLabel>(label => popup.editSaveText = label)
        ).Bottom(126, 52, 56).Do(built => popup.buttons = built),
        Confirmation(popup));

    static Element Confirmation(ClubDailyMessagePopupController popup) => Area(
        Picture("ui/panel", Theme.Scrim.WithAlpha(0.6f)).Fill().Blocking(),
        PaperPanel(
            Text("club_daily_message_delete_question".GetLocalization(), 38, wrap: true).Fill(40, 170, 40, 30),
            WideRow(Theme.ButtonGap,
                CreamButton("cancel".GetLocalization(), popup.OnCancelPressed, size: 36)
                    .Named("keep message").Layout(width: 0, flexibleWidth: 1),
                CoralButton("club_daily_message_delete".GetLocalization(), popup.OnConfirmPressed, size: 36)
                    .Named("really delete").Layout(width: 0, flexibleWidth: 1)
            ).Bottom(110, 40, 40)
        ).Size(760, 380).At(new Vector2(0.5f)).Do(built => popup.confirmationPanel = built.RectTransform!)
    ).With<CanvasGroup>(group => popup.confirmationPopup = group).Hidden();
}
