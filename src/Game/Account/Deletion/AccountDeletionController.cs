using Harbinet.Account;
using Harbinet.Analytics.Events;
using Harbinet.Club;
using Harbinet.Support;

namespace Harbinet.AccountDeletion;

/// <summary>Runs the request in its popup, and goes where it leads.</summary>
public sealed class AccountDeletionController : PopupSceneController
{
    public const string SceneName = "AccountDeletionPopup";

    const string requestErrorKey = "RequestError";
    const float ToastSeconds = 3.5f;
    const int MillisecondsUntilChat = 250;

    public AccountDeletionPopupTemplate template = null!;

    /// <summary>The player turns back. What waits for an answer ends by itself.</summary>
    public void Leave() => ServiceLocator.NavigationSystem.EnqueueNavigationBack();

    public async Task StartAsync()
    {
        await Frames.Next(this);
        try
        {
            var player = ServiceLocator.RuzuraDeze!;
            ServiceLocator.Analytics.SendEvent(ProfileRequestdeletion.Instance);
            var result = await template.StartDeletion(
                player.GetAccountDeletionAccountType(), RuzuraDeze.ReplaceGuestUserName(player.Username) ?? "");
            // It also ends when the player has left; but an account that waits for its deletion is held wherever the player is.
            if (result == AccountDeletionPopupResult.StartDeletion || (!IsDestroyed && IsActiveAndEnabled))
                await Follow(result);
        }
        catch (Exception error) when (!IsDestroyed)
        {
            template.Close();
            Leave();
            ToastManager.ShowLocalized(
                error is RpcException { StatusCode: AccountDeletionCall.MatchRuns } ? "AccountDeletion_MatchRuns" : requestErrorKey,
                ToastType.Error, ToastSeconds);
            ExceptionHandler.HandleException(error);
        }
    }

    protected override void OnWakeUp()
    {
        base.OnWakeUp();
        template.requestStarted.AddListener(SendRequestAnalytic);
        template.requestConfirmed.AddListener(SendConfirmAnalytic);
        template.requestCanceled.AddListener(SendCanceledAnalytic);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        StartAsync().Forget();
    }

    protected override void OnStart() => template.container.Find("other")!.GetComponent<InputField>()!.KeepTyped();

    protected override void OnDisable()
    {
        base.OnDisable();
        template.Close();
    }

    async Task Follow(AccountDeletionPopupResult result)
    {
        var navigation = ServiceLocator.NavigationSystem;
        switch (result)
        {
            case AccountDeletionPopupResult.StartDeletion:
                AppRestart.Now();
                break;
            case AccountDeletionPopupResult.GoToClub:
                navigation.EnqueueNavigation(ClubScene.SceneName);
                break;
            case AccountDeletionPopupResult.GoToMigrationFaq:
                navigation.EnqueueNavigation(HelpDeskSceneController.SceneName,
                    new HelpDeskSceneContext { targetGroupName = HelpDeskSceneContext.ContactUsTargetName });
                if (SceneManager.FindComponent<HelpDeskFaqController>() is { } questions)
                    await questions.OpenChat(MillisecondsUntilChat);
                break;
            case AccountDeletionPopupResult.GoToPrivacyPolicy:
                Leave();
                LegalReader.OpenPrivacyPolicy();
                break;
            default:
                Leave();
                break;
        }
    }

    static void SendRequestAnalytic() => ServiceLocator.Analytics.SendEvent(ProfileRequestdeletion.Instance);

    static void SendConfirmAnalytic(string requestId, DateTime deletionTime, DeletionReason reason) =>
        ServiceLocator.Analytics.SendEvent(ProfileConfirmdeletion.GetWith(reason.ToString(), requestId));

    static void SendCanceledAnalytic(RequestStep step) =>
        ServiceLocator.Analytics.SendEvent(ProfileAbortdeletion.GetWith(step.ToAnalyticsStep()));
}

public static class AccountDeletionExtensionMethods
{
    public static AccountType GetAccountDeletionAccountType(this RuzuraDeze player) => player.SocialNetwork switch
    {
        SocialNetwork.Facebook or SocialNetwork.FacebookLimited => AccountType.Facebook,
        SocialNetwork.SignInWithApple => AccountType.Apple,
        _ when player.IsHB => AccountType.HarbinetId,
        _ => AccountType.Device,
    };

    public static ProfileAbortdeletion_Step ToAnalyticsStep(this RequestStep step) => step switch
    {
        RequestStep.FirstConfirmation => ProfileAbortdeletion_Step.request,
        RequestStep.Questionnaire => ProfileAbortdeletion_Step.questionnaire,
        RequestStep.SecondConfirmation => ProfileAbortdeletion_Step.confirmation,
        RequestStep.ClubOwnership => ProfileAbortdeletion_Step.club_ownership,
        RequestStep.MigrationFaq => ProfileAbortdeletion_Step.migration_faq,
        _ => ProfileAbortdeletion_Step.privacy_policy,
    };
}
