using Harbinet.Analytics.Events;

namespace Harbinet.AccountDeletion;

/// <summary>The start-up step that holds an account which waits for its deletion, until the player decides otherwise.</summary>
public sealed class AccountDeletionAppLoadingOperation : AppLoadingOperation
{
    /// <summary>The game has restarted by then, unless the sign-in has failed.</summary>
    const double SecondsUntilRestart = 10;

    /// <summary>By a clock that stays wrong the time is up at each start, and the player must still get to press a button.</summary>
    const double SecondsToDecide = 30;

    /// <summary>Until the account is gone: the computer's clock may run a few seconds ahead of the server's.</summary>
    const double SecondsBetweenQuestions = 5;

    public AccountDeletionBlockerTemplate? accountDeletionBlocker;

    public override void Run()
    {
        accountDeletionBlocker = SceneObject.AddComponent<AccountDeletionBlockerTemplate>();
        accountDeletionBlocker.Blocked += StopTimeOut;
        accountDeletionBlocker.requestCanceled.AddListener(SendRequestCanceledAnalytic);
        accountDeletionBlocker.deletionTimeout.AddListener(() => Reboot().Forget());
        RunAsync().Forget();
    }

    async Task RunAsync()
    {
        try
        {
            var player = ServiceLocator.RuzuraDeze!;
            var (type, name) = (player.GetAccountDeletionAccountType(), RuzuraDeze.ReplaceGuestUserName(player.Username) ?? "");
            while (!await Act(await accountDeletionBlocker!.StartBlocker(type, name)))
                Log.Info("[AccountDeletion] Nobody else has signed in: the account is still to be deleted.");
        }
        catch (Exception error) when (!IsDestroyed)
        {
            // A failing check holds nobody up. But whoever is held stays so when the sign-out fails, or the line goes down.
            if (accountDeletionBlocker!.container is not null)
            {
                FailLoading(error);
                return;
            }

            ExceptionHandler.HandleException(error);
        }

        if (!IsDestroyed)
            Completed = true;
    }

    /// <returns>False when the blocker must come back. A sign-in restarts the game, and this step with it.</returns>
    async Task<bool> Act(AccountDeletionBlockerResult result)
    {
        if (result is AccountDeletionBlockerResult.NoOp or AccountDeletionBlockerResult.CancelDeletion)
            return true;
        var social = ServiceLocator.SocialManager;
        if (result == AccountDeletionBlockerResult.DeviceLogin)
            await social.Logout();
        else
            social.Login(result == AccountDeletionBlockerResult.AppleLogin ? SocialNetwork.SignInWithApple : SocialNetwork.Facebook);
        await Frames.Delay(SecondsUntilRestart, this);
        return false;
    }

    async Task Reboot()
    {
        accountDeletionBlocker!.deletionTimeout.RemoveAllListeners();
        var end = Time.Now + SecondsToDecide;
        while (!await ServiceLocator.SocialManager.ForgetErasedAccount() && Time.Now < end)
            await Frames.Delay(SecondsBetweenQuestions, this);
        // Perhaps nobody is here, and the player on another device.
        AppRestart.Now(isUnasked: true);
    }

    static void SendRequestCanceledAnalytic(string requestId, TimeSpan requestDuration) =>
        ServiceLocator.Analytics.SendEvent(ProfileCanceldeletion.GetWith((long)requestDuration.TotalSeconds, requestId));
}
