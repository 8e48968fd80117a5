using Harbinet.Protocol;

namespace Harbinet.Account;

/// <summary>
/// Signs in anew, without a question, when the server has disowned the login of the running game: an account code ends all logins, and a
/// restored backup knows none of the latest. Whom it still knows goes on with a match, and then starts again, since what the game knows may
/// no longer be true. Anybody else is told so, and led to the start.
/// </summary>
sealed class LoginKeeper : Component
{
    const double SecondsBetweenTries = 3;
    const double SecondsUntilRestart = 3;

    readonly WarningPopupDataContext farewell = new()
    {
        titleKey = "login_disowned_title",
        descriptionKey = "login_disowned_text",
        confirmButtonKey = "login_disowned_restart",
        picture = "login",
        confirmAction = AppRestart.Now,
    };

    ISorvelClientV2 client = null!;
    bool mustRestart;

    protected override void OnEnable() => (client = Services.Get<ISorvelClientV2>()).LoginRefused += OnLoginRefused;

    protected override void OnDisable() => client.LoginRefused -= OnLoginRefused;

    protected override void OnUpdate()
    {
        // A start would take the player back from the device that has taken over.
        if (!mustRestart || ServiceLocator.DeviceGuard.IsTaken || SceneManager.Find(MatchSceneController.SceneName) is not null)
            return;
        mustRestart = false;
        AppRestart.Now(isUnasked: true);
    }

    void OnLoginRefused() => SignInAgain().Forget();

    async Task SignInAgain()
    {
        var former = (await client.CurrentSession).UserId;
        if (await Renewed() is not { } login || login.UserId != former)
        {
            ServiceLocator.LastWarning.Show(farewell);
            return;
        }

        Log.Info("[Login] The server had forgotten this login, and has given another.");
        client.SetSession(login);
        // The new connection tells first whether the player has gone on to another device meanwhile.
        await Frames.Delay(SecondsUntilRestart, this);
        mustRestart = true;
    }

    async Task<Session?> Renewed()
    {
        while (true)
        {
            try
            {
                return await Services.Get<IAccountService>().GetProvider(DefaultAuthenticationProvider.Name)!.Renew();
            }
            catch (Exception error) when (error is ServerUnreachableException
                or RpcException { StatusCode: CallFailure.TooMany or >= CallFailure.Internal })
            {
                Log.Info($"[Login] It can't be renewed yet: {error.Message}");
            }
            catch (Exception refusal)
            {
                Log.Info($"[Login] It can't be renewed: {refusal.Message}");
                return null;
            }

            await Frames.Delay(SecondsBetweenTries, this);
        }
    }
}
