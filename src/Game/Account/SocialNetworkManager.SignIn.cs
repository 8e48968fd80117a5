using Harbinet.Account;
using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Protocol;
using static Zivazo.BackendMigrationAppLoadingOperation;

namespace Zivazo;

public partial class SocialNetworkManager
{
    const string InterruptedKey = "social_login_interrupted";

    bool isSigningIn, isConnecting, isGivenUp;

    /// <summary>
    /// A login that has a player switches to that one; otherwise the player is asked whether to take it. A player who gives up, and a line
    /// that is down, change nothing.
    /// </summary>
    /// <param name="args">For an account code: the code.</param>
    public virtual void Login(SocialNetwork network, params string[] args)
    {
        Log.Info("[SocialNetwork] NewLogin called for " + network);
        if (!isSigningIn)
            LoginAsync(network, args).Forget();
    }

    /// <returns>A login with its player, who is the current one from now on, or one without a player.</returns>
    /// <param name="shouldGenerateUser">For the start, at which there must be a player in the end.</param>
    public Task<IAuthenticationHandle> LoginAndMigrate(SorvelAccountTypes account, bool shouldGenerateUser) =>
        LoginAndMigrate($"{account}", [], shouldGenerateUser);

    /// <summary>The player's answer to the question whether to take the login that waits.</summary>
    public void MigrationConfirmResponse(bool confirmed)
    {
        if (LoginSnController is null || LoginHandle is null)
            return;
        // What is under way is answered first.
        if (isConnecting)
            isGivenUp |= !confirmed;
        else
            (confirmed ? DoConnectRequest() : AbortLogin()).Forget();
    }

    /// <summary>Ends with the sign-in, or when the migration popup has closed that it opened.</summary>
    internal static async Task<T> WithMigrationPopup<T>(Func<Task<T>> signIn)
    {
        var popup = Services.Get<IMigrationUX>();
        TaskCompletionSource? closed = null;
        void Opened() => closed = new();
        void Closed() => closed?.TrySetResult();
        popup.OnMigrationPopupOpened.AddListener(Opened);
        popup.OnMigrationPopupClosed.AddListener(Closed);
        try
        {
            var result = await signIn();
            if (closed is not null)
                await closed.Task;
            return result;
        }
        finally
        {
            popup.OnMigrationPopupOpened.RemoveListener(Opened);
            popup.OnMigrationPopupClosed.RemoveListener(Closed);
        }
    }

    /// <summary>
    /// Whether the server has said no to the login itself. A line that is down, or a server in trouble, costs nobody the login.
    /// </summary>
    static bool IsRefusal(Exception? error) => StatusOf(error) is CallFailure.Unauthorized or LoginRefusal.NameTaken;

    static int StatusOf(Exception? error) => error switch
    {
        null => 0,
        RpcException refusal => refusal.StatusCode,
        _ => StatusOf(error.InnerException),
    };

    async Task LoginAsync(SocialNetwork network, string[] args)
    {
        isSigningIn = true;
        try
        {
            LoginHandle = await LoginAndMigrateOperation(network, args);
            if (LoginHandle.IsRegistered)
            {
                OnConnectRequestDone(LoginHandle, network, isFirst: false);
                ReloadApp();
            }
            else
                await LoginOperation(network, args);
        }
        catch (OperationCanceledException cancelled)
        {
            Log.Info("[SocialNetwork] " + cancelled.Message);
        }
        catch (Exception error)
        {
            var toast = (network, StatusOf(error)) switch
            {
                (SocialNetwork.HarbinetID, CallFailure.Unauthorized) => "login_code_wrong",
                (SocialNetwork.HarbinetID, CallFailure.TooMany) => "login_code_later",
                _ => InterruptedKey,
            };
            if (toast == InterruptedKey)
                ExceptionHandler.HandleException(error);
            ToastManager.ShowLocalized(toast, ToastType.Info);
        }
        finally
        {
            isSigningIn = false;
        }
    }

    Task<IAuthenticationHandle> LoginAndMigrateOperation(SocialNetwork network, string[] args)
    {
        var account = network is SocialNetwork.HarbinetID or SocialNetwork.GooglePlus
            ? HarbinetIDSocialNetworkController.Provider : $"{SocialNetworkToSorvelAccountTypes(network)}";
        return WithMigrationPopup(() => LoginAndMigrate(account, args, shouldGenerateUser: false));
    }

    async Task<IAuthenticationHandle> LoginAndMigrate(string account, string[] args, bool shouldGenerateUser)
    {
        IAuthenticationHandle handle;
        try
        {
            handle = await Services.Get<SorvelMigrationService>().AuthenticateAndMigrate(account, args);
        }
        catch (OperationCanceledException cancelled) when (shouldGenerateUser
            && cancelled.Message == FacebookAuthenticationProvider.CancelledMessage)
        {
            Log.Info($"[SocialNetwork] {cancelled.Message}: whoever played here before signs in instead.");
            return await ReturnToFormer();
        }
        catch (Exception error) when (IsRefusal(error))
        {
            await DropLogin();
            // A code that was replaced by a login, or by another code, leads nowhere for good.
            if (!shouldGenerateUser
                || DefaultAuthenticationProvider.LastAuthenticationData?.accountType != HarbinetIdAuthenticationProvider.Name)
                throw;
            return await ReturnToFormer();
        }

        if (handle.IsRegistered)
        {
            if (!shouldGenerateUser && handle.User?.UserId != ServiceLocator.UserId
                && DefaultAuthenticationProvider.LastAuthenticationData is { accountType: HarbinetIdAuthenticationProvider.Name } code)
                DefaultAuthenticationProvider.FormerCode = code;
            handle.SwitchToUser(remember: true);
        }
        else if (shouldGenerateUser && handle.Provider.AccountType == DeviceAuthenticationProvider.Name)
            await handle.ConnectToNewUser(switchUser: true, remember: true);
        else if (shouldGenerateUser)
            return await ReturnToFormer();
        return handle;
    }

    /// <summary>For a start whose login leads to nobody.</summary>
    Task<IAuthenticationHandle> ReturnToFormer()
    {
        DefaultAuthenticationProvider.Leave();
        return LoginAndMigrate(SorvelAccountTypes.Default, shouldGenerateUser: true);
    }

    /// <summary>Asks whether to take a login that has no player yet.</summary>
    async Task LoginOperation(SocialNetwork network, string[] args)
    {
        LoginSnController = SocialNetworkMap[network];
        LoginSnController.SetArgs(args);
        LoginHandle ??= await LoginSnController.Authenticate();
        if (LoginHandle.IsRegistered)
            await DoConnectRequest();
        else
            ServiceLocator.NavigationSystem.EnqueueNavigation(
                UserLogoutPopupUI.SceneName, new ChangeUserPopupContext(LoginSnController.SocialNetwork, ServiceLocator.RuzuraDeze));
    }

    async Task DoConnectRequest()
    {
        var (handle, network) = (LoginHandle!, LoginSnController!.SocialNetwork);
        var isFirst = string.IsNullOrEmpty(handle.User?.UserId);
        (isConnecting, isGivenUp) = (true, false);
        // There is nothing to cancel until the answer is there.
        using var overlay = BlackOverlayLoadingComponent.Show();
        try
        {
            if (isFirst)
                await handle.ConnectToCurrentUser(remember: true);
            else
                handle.SwitchToUser(remember: true);
        }
        catch (Exception error)
        {
            ExceptionHandler.HandleException(error);
            ToastManager.ShowLocalized(InterruptedKey, ToastType.Info);
            // Refused is refused. After a lost answer the player can confirm once more.
            if (!IsRefusal(error))
            {
                if (isGivenUp)
                    await AbortLogin();
                return;
            }

            await DropLogin();
            if (!isGivenUp)
                ServiceLocator.NavigationSystem.EnqueueNavigationBack();
            return;
        }
        finally
        {
            isConnecting = false;
        }

        OnConnectRequestDone(handle, network, isFirst);
        (LoginSnController, LoginHandle) = (null, null);
        ReloadApp();
    }

    static void OnConnectRequestDone(IAuthenticationHandle handle, SocialNetwork network, bool isFirst) =>
        ServiceLocator.Analytics.SendEvent(
            ProfileLoginsocial.GetWith(isFirst, handle.SocialId, network.ToAnalyticsLogin()), Feature.Social);
}
