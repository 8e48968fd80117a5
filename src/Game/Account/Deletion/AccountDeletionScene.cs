using Harbinet.Localization;

namespace Harbinet.AccountDeletion;

/// <summary>One paper that shows a step of the request at a time.</summary>
[Scene(AccountDeletionController.SceneName)]
sealed class AccountDeletionScene : PopupScene<AccountDeletionController>
{
    const float ReasonHeight = 92;

    protected override PopupShape? Shape => PopupShape.OfHeight(1120);

    protected override void SetUp(AccountDeletionController popup) => popup.backgroundBackButton = false;

    protected override Element Content(AccountDeletionController popup) => parent =>
    {
        // Its logic hides the panels when it wakes, so they come first.
        var built = Area()(parent);
        built.SetActive(false);
        var it = popup.template = built.AddComponent<AccountDeletionPopupTemplate>();
        it.container = PopupPanel("AccountDeletion_Title".GetLocalization(), popup.Leave, defeat: true,
            FirstConfirmation(it).Do(panel => it.firstConfirmation = panel),
            Notice("guest", "AccountDeletion_GuestExplanation", null,
                SunButton("AccountDeletion_Back".GetLocalization(), it.CloseGuestExplanationMessage).Named("understood"))
                .Do(panel => it.guestExplanation = panel),
            Notice("club-owner", "AccountDeletion_ClubOwner", null,
                CreamButton("AccountDeletion_Back".GetLocalization(), it.CloseClubOwnerMessage).Named("stay"),
                SunButton("AccountDeletion_ToClub".GetLocalization(), it.GoToClub, "glyphs/club").Named("to the club"))
                .Do(panel => it.clubOwnerWarning = panel),
            Questionnaire(it).Do(panel => it.questionnaire = panel),
            Notice("deletion-pending", null, (first, second) => (it.secondConfirmationText, it.secondConfirmationSubText) = (first, second),
                CreamButton("AccountDeletion_Keep".GetLocalization(), popup.Leave).Named("keep"),
                CoralButton("AccountDeletion_Delete".GetLocalization(), it.AcceptSecondConfirmation, "glyphs/trash")
                    .OnlyByClick().Named("delete")
                    .Out<Button>(button => it.startDeletionButton = button)).Do(panel => it.secondConfirmation = panel))(built.Transform);
        built.SetActive(true);
        return built;
    };

    static Element FirstConfirmation(AccountDeletionPopupTemplate it) => Area(
        Notice("delete-account", null, (first, second) => (it.firstConfirmationText, it.firstConfirmationSubText) = (first, second),
            CoralButton("AccountDeletion_Continue".GetLocalization(), it.AcceptFirstConfirmation).OnlyByClick().Named("continue")),
        CreamButton("AccountDeletion_WhatIsAGuest".GetLocalization(), it.GuestExplanationPopup, "glyphs/info", 34)
            .Named("explain").Bottom(100, 204, 56).Out<Button>(button => it.guestExplanationButton = button));

    /// <param name="key">The text's; without one the logic writes two texts.</param>
    static Element Notice(string picture, string? key, Action<TextLabel, TextLabel>? take, params Element[] buttons)
    {
        TextLabel first = null!, second = null!;
        return Area(
            Icon($"notices/{picture}", 340).At(new Vector2(0.5f, 1), 0, -250),
            key is not null
                ? NoticeText("").With<LocalizedText>(text => (text.textField, text.phrase) = (text.GetComponent<TextLabel>(), new(key)))
                    .Fill(72, 220, 72, 440)
                : Area(
                    Text("", 38, wrap: true).Top(130, 436, 72).Out<TextLabel>(label => first = label),
                    Text("", 34, Theme.Muted, wrap: true).Top(210, 576, 72).Out<TextLabel>(label => second = label))
                    .Do(_ => take!(first, second)),
            WideRow(Theme.ButtonGap, [.. buttons.Select(static button => button.Layout(width: 0, flexibleWidth: 1))]).Bottom(126, 52, 56));
    }

    static Element Questionnaire(AccountDeletionPopupTemplate it) => Area(
        Text("AccountDeletion_Why".GetLocalization(), 40, weight: FontWeight.ExtraBold).Top(60, 84, 72),
        Column(12,
            Reason("NoReason", it.NoReasonToggleChange),
            Reason("Migration", it.MigrationToggleChange, it.GoToFaqMigration),
            Reason("StopPlaying", it.StopPlayingToggleChange),
            Reason("NotSatisfied", it.NotSatisfiedToggleChange),
            Reason("NoPersonalData", it.NoPersonalDataToggleChange, it.GoToPrivacyPolicy),
            Reason("Other", it.OtherToggleChange)).With<ToggleGroup>(static group => group.AllowSwitchOff = true)
            .Top(6 * (ReasonHeight + 12), 160, 56),
        TextField("AccountDeletion_OtherHint".GetLocalization(), limit: 500).Named("other").Top(84, 800, 56)
            .Out<InputField>(field => field.OnValueChanged.AddListener(it.OtherTextChange)),
        CoralButton("AccountDeletion_Continue".GetLocalization(), it.AnswerQuestionnaire).OnlyByClick().Named("answer").Bottom(126, 52, 56)
            .Out<Button>(button => it.answerQuestionnaireButton = button));

    /// <param name="help">For a wish that may need no deletion.</param>
    static Element Reason(string name, Action<bool> changed, Action? help = null) => Well(
            Picture("ui/check-off").At(new Vector2(0, 0.5f), 56),
            Text($"AccountDeletion_Reason{name}".GetLocalization(), 32, align: TextAlignment.CapitalLeft)
                .Fill(108, 0, help is null ? 30 : 110, 0))
        .Layout(height: ReasonHeight).Named(name).Do(well =>
        {
            var check = Picture("ui/check-on").At(new Vector2(0, 0.5f), 56)(well.Transform);
            well.AddComponent<Toggle>(toggle =>
            {
                (toggle.IsTabStop, toggle.Graphic) = (true, check.GetComponent<Image>());
                toggle.Group = well.GetComponentInParent<ToggleGroup>(includeInactive: true);
                toggle.OnValueChanged.AddListener(changed);
            });
            if (help is not null)
                RoundButton("cream", "glyphs/info", help, 76).At(new Vector2(1, 0.5f), -56).Named($"about {name}")(well.Transform);
        });
}
