using Harbinet.Sorvel.Clubs;
using Phrase = Harbinet.Localization.Phrase;

namespace Harbinet.AccountDeletion;

/// <summary>The popup's panels, labels and buttons, for the logic that it owns.</summary>
public sealed class AccountDeletionPopupTemplate : Component, IAccountDeletionPopupBehaviour
{
    public ApiDictionary apis = new();
    public SceneObject container = null!, clubOwnerWarning = null!, firstConfirmation = null!, guestExplanation = null!,
        questionnaire = null!, secondConfirmation = null!;
    public TextLabel firstConfirmationText = null!, firstConfirmationSubText = null!, secondConfirmationText = null!,
        secondConfirmationSubText = null!;
    public Button guestExplanationButton = null!, answerQuestionnaireButton = null!, startDeletionButton = null!;

    public Phrase firstConfirmationDescriptionPhrase = new("AccountDeletion_FirstConfirmationDescription"),
        firstConfirmationSubDescriptionPhrase = new("AccountDeletion_FirstConfirmationSubDescription"),
        secondConfirmationDescriptionPhrase = new("AccountDeletion_SecondConfirmationDescription"),
        secondConfirmationSubDescriptionPhrase = new("AccountDeletion_SecondConfirmationSubDescription");

    AccountDeletionPopup accountDeletionPopup = null!;

    public SceneEvent requestStarted { get; } = new();

    public SceneEvent<RequestStep> requestCanceled { get; } = new();

    public SceneEvent<string, DateTime, DeletionReason> requestConfirmed { get; } = new();

    public IApiDictionary Apis => apis;

    public Phrase FirstConfirmationDescriptionPhrase => firstConfirmationDescriptionPhrase;

    public Phrase FirstConfirmationSubDescriptionPhrase => firstConfirmationSubDescriptionPhrase;

    public Phrase SecondConfirmationDescriptionPhrase => secondConfirmationDescriptionPhrase;

    public Phrase SecondConfirmationSubDescriptionPhrase => secondConfirmationSubDescriptionPhrase;

    public bool ContainerActive { get => container.ActiveSelf; set => container.SetActive(value); }

    public bool FirstConfirmationActive { get => firstConfirmation.ActiveSelf; set => firstConfirmation.SetActive(value); }

    public bool QuestionnaireActive { get => questionnaire.ActiveSelf; set => questionnaire.SetActive(value); }

    public bool SecondConfirmationActive { get => secondConfirmation.ActiveSelf; set => secondConfirmation.SetActive(value); }

    public bool ClubOwnerActive { get => clubOwnerWarning.ActiveSelf; set => clubOwnerWarning.SetActive(value); }

    public bool GuestExplanationActive { get => guestExplanation.ActiveSelf; set => guestExplanation.SetActive(value); }

    public bool GuestExplanationButtonActive
    {
        get => guestExplanationButton.SceneObject.ActiveSelf;
        set => guestExplanationButton.SceneObject.SetActive(value);
    }

    public bool StartDeletionButtonEnabled { get => startDeletionButton.Interactable; set => startDeletionButton.Interactable = value; }

    public bool AnswerQuestionnaireButtonEnabled
    {
        get => answerQuestionnaireButton.Interactable;
        set => answerQuestionnaireButton.Interactable = value;
    }

    public string FirstConfirmationText { get => firstConfirmationText.Text; set => firstConfirmationText.Text = value; }

    public string FirstConfirmationSubText { get => firstConfirmationSubText.Text; set => firstConfirmationSubText.Text = value; }

    public string SecondConfirmationText { get => secondConfirmationText.Text; set => secondConfirmationText.Text = value; }

    public string SecondConfirmationSubText { get => secondConfirmationSubText.Text; set => secondConfirmationSubText.Text = value; }

    public Task<AccountDeletionPopupResult> StartDeletion(AccountType accountType, string displayName) =>
        accountDeletionPopup.StartDeletion(accountType, displayName);

    public void Close() => accountDeletionPopup.Close();

    public void AcceptFirstConfirmation() => accountDeletionPopup.AcceptFirstConfirmation();

    public void GuestExplanationPopup() => accountDeletionPopup.GuestExplanationPopup();

    public void CloseGuestExplanationMessage() => accountDeletionPopup.CloseGuestExplanationMessage();

    public void GoToClub() => accountDeletionPopup.GoToClub();

    public void CloseClubOwnerMessage() => accountDeletionPopup.CloseClubOwnerMessage();

    public void NoReasonToggleChange(bool isOn) => accountDeletionPopup.ToggleChange(DeletionReason.NoReason, isOn);

    public void MigrationToggleChange(bool isOn) => accountDeletionPopup.ToggleChange(DeletionReason.Migration, isOn);

    public void StopPlayingToggleChange(bool isOn) => accountDeletionPopup.ToggleChange(DeletionReason.StopPlaying, isOn);

    public void NotSatisfiedToggleChange(bool isOn) => accountDeletionPopup.ToggleChange(DeletionReason.NotSatisfied, isOn);

    public void NoPersonalDataToggleChange(bool isOn) => accountDeletionPopup.ToggleChange(DeletionReason.NoPersonalData, isOn);

    public void OtherToggleChange(bool isOn) => accountDeletionPopup.ToggleChange(DeletionReason.Other, isOn);

    public void OtherTextChange(string text) => accountDeletionPopup.OtherTextChange(text);

    public void AnswerQuestionnaire() => accountDeletionPopup.AnswerQuestionnaire();

    public void GoToFaqMigration() => accountDeletionPopup.GoToFaqMigration();

    public void GoToPrivacyPolicy() => accountDeletionPopup.GoToPrivacyPolicy();

    public void AcceptSecondConfirmation() => accountDeletionPopup.AcceptSecondConfirmation();

    protected override void OnWakeUp()
    {
        accountDeletionPopup = new(Services.Get<ISorvelClientV2>(), Services.Get<ISorvelUserdata>(),
            Services.Get<ISorvelClubs>(), Services.Get<ISorvelConfig>(), this);
        accountDeletionPopup.RequestStarted += requestStarted.Invoke;
        accountDeletionPopup.RequestCanceled += requestCanceled.Invoke;
        accountDeletionPopup.RequestConfirmed += requestConfirmed.Invoke;
    }
}
