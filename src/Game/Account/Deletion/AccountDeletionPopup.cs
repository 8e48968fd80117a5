using Harbinet.Sorvel.Clubs;
using Phrase = Harbinet.Localization.Phrase;

namespace Harbinet.AccountDeletion;

public enum AccountDeletionPopupResult
{
    Closed = 0,
    StartDeletion = 1,
    GoToClub = 2,
    GoToMigrationFaq = 3,
    GoToPrivacyPolicy = 4,
}

/// <summary>Where a player turns back.</summary>
public enum RequestStep
{
    FirstConfirmation = 0,
    Questionnaire = 1,
    SecondConfirmation = 2,
    ClubOwnership = 3,
    MigrationFaq = 4,
    PrivacyPolicy = 5,
}

/// <summary>The popup's panels, one of which shows at a time.</summary>
public interface IAccountDeletionPopupBehaviour
{
    IApiDictionary Apis { get; }

    /// <summary>The descriptions take the player's name, those below them the days until the deletion.</summary>
    Phrase FirstConfirmationDescriptionPhrase { get; }

    Phrase FirstConfirmationSubDescriptionPhrase { get; }

    Phrase SecondConfirmationDescriptionPhrase { get; }

    Phrase SecondConfirmationSubDescriptionPhrase { get; }

    bool ContainerActive { get; set; }

    bool FirstConfirmationActive { get; set; }

    bool QuestionnaireActive { get; set; }

    bool SecondConfirmationActive { get; set; }

    bool ClubOwnerActive { get; set; }

    bool GuestExplanationActive { get; set; }

    bool StartDeletionButtonEnabled { get; set; }

    bool AnswerQuestionnaireButtonEnabled { get; set; }

    string FirstConfirmationText { get; set; }

    string FirstConfirmationSubText { get; set; }

    string SecondConfirmationText { get; set; }

    string SecondConfirmationSubText { get; set; }

    bool GuestExplanationButtonActive { get; set; }
}

/// <summary>
/// Leads the player from the first question to the request, one step after the other. Each button ends the wait of its step.
/// </summary>
public sealed class AccountDeletionPopup
{
    /// <summary>By <see cref="DeletionReason"/>; the first that is on counts.</summary>
    readonly bool[] isOn = new bool[Enum.GetValues<DeletionReason>().Length];

    readonly ISorvelClientV2 client;
    readonly ISorvelUserdata userdata;
    readonly ISorvelClubs clubs;
    readonly ISorvelConfig configService;
    readonly IAccountDeletionPopupBehaviour behaviour;

    TaskCompletionSource<bool>? clubOwnerTaskSource, firstConfirmationTaskSource;
    TaskCompletionSource? guestExplanationTaskSource, secondConfirmationTaskSource;
    TaskCompletionSource<(QuestionnaireResult Result, DeletionReason Reason, string Text)>? questionnaireTaskSource;
    RequestStep step;

    public AccountDeletionPopup(
        ISorvelClientV2 client, ISorvelUserdata userdata, ISorvelClubs clubs, ISorvelConfig configService,
        IAccountDeletionPopupBehaviour behaviour)
    {
        (this.client, this.userdata, this.clubs, this.configService, this.behaviour) = (client, userdata, clubs, configService, behaviour);
        Close();
    }

    public enum QuestionnaireResult
    {
        Continue = 0,
        GoToFaq = 1,
    }

    public event Action? RequestStarted;

    public event Action<RequestStep>? RequestCanceled;

    /// <summary>With the request's id and the date of the deletion.</summary>
    public event Action<string, DateTime, DeletionReason>? RequestConfirmed;

    public string OtherText { get; private set; } = "";

    public async Task<AccountDeletionPopupResult> StartDeletion(AccountType accountType, string displayName)
    {
        step = RequestStep.FirstConfirmation;
        var config = await configService.GetConfig<AccountDeletionConfig>(behaviour.Apis.ConfigId);
        if (!config.FeatureEnabled)
            return AccountDeletionPopupResult.Closed;
        RequestStarted?.Invoke();
        try
        {
            return await Ask(accountType, displayName, config.DeletionDelay.TotalDays);
        }
        catch (OperationCanceledException)
        {
            RequestCanceled?.Invoke(step);
            return AccountDeletionPopupResult.Closed;
        }
    }

    public void Close()
    {
        behaviour.ContainerActive = behaviour.FirstConfirmationActive = behaviour.SecondConfirmationActive = behaviour.QuestionnaireActive
            = behaviour.ClubOwnerActive = behaviour.GuestExplanationActive = false;
        clubOwnerTaskSource?.TrySetCanceled();
        firstConfirmationTaskSource?.TrySetCanceled();
        guestExplanationTaskSource?.TrySetCanceled();
        questionnaireTaskSource?.TrySetCanceled();
        secondConfirmationTaskSource?.TrySetCanceled();
    }

    public void AcceptFirstConfirmation() => firstConfirmationTaskSource?.TrySetResult(true);

    public void GuestExplanationPopup() => firstConfirmationTaskSource?.TrySetResult(false);

    public void CloseGuestExplanationMessage() => guestExplanationTaskSource?.TrySetResult();

    public void GoToClub() => clubOwnerTaskSource?.TrySetResult(true);

    public void CloseClubOwnerMessage() => clubOwnerTaskSource?.TrySetResult(false);

    public void ToggleChange(DeletionReason reason, bool isChosen)
    {
        isOn[(int)reason] = isChosen;
        behaviour.AnswerQuestionnaireButtonEnabled = isOn.Contains(true);
    }

    public void OtherTextChange(string text) => OtherText = text;

    public void AnswerQuestionnaire()
    {
        if (Array.IndexOf(isOn, true) is >= 0 and var first)
            questionnaireTaskSource?.TrySetResult((QuestionnaireResult.Continue, (DeletionReason)first, OtherText));
    }

    public void GoToFaqMigration() => questionnaireTaskSource?.TrySetResult((QuestionnaireResult.GoToFaq, DeletionReason.Migration, ""));

    public void GoToPrivacyPolicy() =>
        questionnaireTaskSource?.TrySetResult((QuestionnaireResult.GoToFaq, DeletionReason.NoPersonalData, ""));

    public void AcceptSecondConfirmation()
    {
        behaviour.StartDeletionButtonEnabled = false;
        secondConfirmationTaskSource?.TrySetResult();
    }

    async Task<AccountDeletionPopupResult> Ask(AccountType accountType, string displayName, double days)
    {
        await ConfirmFirst(accountType, displayName, days);
        step = RequestStep.ClubOwnership;
        var clubId = userdata.GetDataValue<string>(ClubsConstants.USERDATA_KEY_CLUB_ID) ?? "";
        if (!string.IsNullOrWhiteSpace(clubId) && await CheckClubOwnership(clubId) is { } elsewhere)
            return elsewhere;

        var (result, reason, text) = await AskForReason();
        if (result == QuestionnaireResult.GoToFaq)
        {
            step = reason == DeletionReason.Migration ? RequestStep.MigrationFaq : RequestStep.PrivacyPolicy;
            RequestCanceled?.Invoke(step);
            return reason == DeletionReason.Migration
                ? AccountDeletionPopupResult.GoToMigrationFaq
                : AccountDeletionPopupResult.GoToPrivacyPolicy;
        }

        await ConfirmAgain(displayName, days);
        // From here on "Keep" would keep nothing.
        using var overlay = BlackOverlayLoadingComponent.Show();
        // A request that fails must not have cost the player the club.
        var answer = await client.RpcAsync<AccountDeletionResponse>(
            behaviour.Apis.RequestDeletion, new AccountDeletionRequest(reason.ToString(), text));
        if (!string.IsNullOrWhiteSpace(clubId))
            await LeaveClub();
        RequestConfirmed?.Invoke(answer.Id, answer.DeletionDate, reason);
        return AccountDeletionPopupResult.StartDeletion;
    }

    async Task ConfirmFirst(AccountType accountType, string displayName, double days)
    {
        behaviour.ContainerActive = behaviour.FirstConfirmationActive = true;
        behaviour.FirstConfirmationText = behaviour.FirstConfirmationDescriptionPhrase.ToString(displayName);
        behaviour.FirstConfirmationSubText = behaviour.FirstConfirmationSubDescriptionPhrase.ToString(days);
        behaviour.GuestExplanationButtonActive = accountType == AccountType.Device;
        while (!await (firstConfirmationTaskSource = new()).Task)
        {
            (behaviour.FirstConfirmationActive, behaviour.GuestExplanationActive) = (false, true);
            await (guestExplanationTaskSource = new()).Task;
            (behaviour.GuestExplanationActive, behaviour.FirstConfirmationActive) = (false, true);
        }

        behaviour.FirstConfirmationActive = false;
    }

    /// <summary>Nothing for somebody whom the club can spare.</summary>
    async Task<AccountDeletionPopupResult?> CheckClubOwnership(string clubId)
    {
        var role = userdata.GetDataValue<string>(ClubsConstants.USERDATA_KEY_CLUB_ROLE);
        var members = (await clubs.GetClubById(clubId, useCache: false))?.members.Count ?? 0;
        var owner = (await clubs.GetClubConfig()).Roles.MinBy(static role => role.rank);
        if (role != owner?.name || members < 2)
            return null;
        behaviour.ClubOwnerActive = true;
        var goesToClub = await (clubOwnerTaskSource = new()).Task;
        RequestCanceled?.Invoke(RequestStep.ClubOwnership);
        return goesToClub ? AccountDeletionPopupResult.GoToClub : AccountDeletionPopupResult.Closed;
    }

    async Task<(QuestionnaireResult Result, DeletionReason Reason, string Text)> AskForReason()
    {
        behaviour.QuestionnaireActive = true;
        step = RequestStep.Questionnaire;
        Array.Clear(isOn);
        OtherText = "";
        behaviour.AnswerQuestionnaireButtonEnabled = false;
        return await (questionnaireTaskSource = new()).Task;
    }

    async Task ConfirmAgain(string displayName, double days)
    {
        (behaviour.QuestionnaireActive, behaviour.SecondConfirmationActive) = (false, true);
        step = RequestStep.SecondConfirmation;
        behaviour.SecondConfirmationText = behaviour.SecondConfirmationDescriptionPhrase.ToString(displayName);
        behaviour.SecondConfirmationSubText = behaviour.SecondConfirmationSubDescriptionPhrase.ToString(days);
        behaviour.StartDeletionButtonEnabled = true;
        await (secondConfirmationTaskSource = new()).Task;
    }

    /// <summary>Should it fail, the erasure takes the player out.</summary>
    async Task LeaveClub()
    {
        try
        {
            if (await clubs.Leave() is { OperationCompleted: false } refusal)
                Log.Warning($"Error occurred while leaving club: {refusal.ErrorMessage}");
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            ExceptionHandler.HandleException(error);
        }
    }
}
