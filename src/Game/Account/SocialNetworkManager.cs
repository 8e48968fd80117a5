using Harbinet.Account;
using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.DataModel.Implementation;
using Harbinet.Foundation.Async;
using static Zivazo.BackendMigrationAppLoadingOperation;

namespace Zivazo;

public delegate void SocialChanged(ExternalIds externalIds);

/// <summary>
/// The one way to sign in, to link a login to the player, and to sign out to the device's guest. Whatever changes the player ends in a
/// restart of the game. How it signs in stands in SocialNetworkManager.SignIn.cs.
/// </summary>
public partial class SocialNetworkManager
{
    /// <summary>The kinds of logins that a start can repeat. "Device" is none of them: it stands for no login.</summary>
    static readonly Dictionary<string, SocialNetwork> CodeToNetworkMap = new()
    {
        ["Facebook"] = SocialNetwork.Facebook,
        ["HarbinetId"] = SocialNetwork.HarbinetID,
        ["Apple"] = SocialNetwork.SignInWithApple,
    };

    readonly Lazy<Dictionary<SocialNetwork, ISocialNetworkController>> networks = new(static () => new()
    {
        [SocialNetwork.Facebook] = NewFacebook(),
        [SocialNetwork.FacebookLimited] = NewFacebook(),
        [SocialNetwork.GooglePlus] = new HarbinetIDSocialNetworkController(),
        [SocialNetwork.HarbinetID] = new HarbinetIDSocialNetworkController(),
    });

    public event SocialChanged? OnSocialChanged;

    /// <summary>With <see cref="LoginHandle"/>, the login that waits for the player's answer.</summary>
    public ISocialNetworkController? LoginSnController { get; set; }

    public IAuthenticationHandle? LoginHandle { get; set; }

    /// <summary>The controller of the login that the next start would repeat; nothing for a guest.</summary>
    public ISocialNetworkController? CurrentSnController
    {
        get
        {
            if (DefaultAuthenticationProvider.LastAuthenticationData is not { } last
                || !CodeToNetworkMap.TryGetValue(last.accountType, out var network)
                || !SocialNetworkMap.TryGetValue(network, out var controller))
                return null;
            controller.SetArgs(last.accountArgs);
            return controller;
        }
    }

    /// <summary>Only which of the ids is set has a meaning.</summary>
    public ExternalIds CurrentSocial => CurrentSnController is { AccessToken: var id } current ? current.SocialNetwork switch
    {
        SocialNetwork.Facebook => new() { FB = id },
        SocialNetwork.FacebookLimited => new() { FBL = id },
        SocialNetwork.SignInWithApple => new() { AP = id },
        _ => new() { GP = id },
    } : new();

    Dictionary<SocialNetwork, ISocialNetworkController> SocialNetworkMap => networks.Value;

    public static SorvelAccountTypes SocialNetworkToSorvelAccountTypes(SocialNetwork network) => network switch
    {
        SocialNetwork.Facebook or SocialNetwork.FacebookLimited => SorvelAccountTypes.Facebook,
        SocialNetwork.SignInWithApple => SorvelAccountTypes.Apple,
        _ => SorvelAccountTypes.Unknown,
    };

    public static SorvelAccountTypes ParseAccountType(string? code) => code switch
    {
        "Facebook" => SorvelAccountTypes.Facebook,
        "Apple" => SorvelAccountTypes.Apple,
        _ => SorvelAccountTypes.Unknown,
    };

    public static void ReloadApp() => AppRestart.Now();

    public Promise Init() => SocialNetworkMap[SocialNetwork.Facebook].Init()
        .Then(() => CurrentSnController is { SocialNetwork: not SocialNetwork.Facebook } other ? other.Init() : Promise.Fulfilled())
        .Then(() => OnSocialChanged?.Invoke(CurrentSocial));

    public Promise<List<string>> GetFriends() => CurrentSnController?.GetFriends()
        ?? Promise<List<string>>.Rejected(new SocialOperationException("Get Friends", "No Current snController"));

    /// <summary>The address of a user's picture; empty where there is none.</summary>
    public virtual Promise<string> GetUserPicUrl(SocialNetwork network, string userId)
    {
        if (network == SocialNetwork.Facebook && !FacebookController.MayFollow)
            network = SocialNetwork.FacebookLimited;
        return SocialNetworkMap.TryGetValue(network, out var controller)
            ? controller.GetUserPicUrl(userId).Then(static url => url ?? "")
            : Promise<string>.Fulfilled("");
    }

    public void LogoutAnalytics()
    {
        if (CurrentSnController is { } current)
            SendLogout(current.SocialNetwork);
        else
            ExceptionHandler.HandleException(new SocialLoginException("Social network controller is null"));
    }

    /// <summary>Signs out to whoever played here before.</summary>
    public async Task Logout()
    {
        // Whoever was moved here together with a login still comes by the device.
        var network = CurrentSnController?.SocialNetwork;
        await SwitchToDevice();
        if (network is { } left)
            SendLogout(left);
        await DropLogin();
        DefaultAuthenticationProvider.Leave();
        ReloadApp();
    }

    /// <summary>For a login that came to nothing.</summary>
    public async Task AbortLogin()
    {
        try
        {
            await DropLogin();
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    }

    /// <summary>
    /// For a player whose account is due to be erased: nothing of it is left for the next start, which makes a new guest. It is still there
    /// if they have kept it on another device, or if this one's clock was set.
    /// </summary>
    /// <returns>Whether it is gone. Without the server's answer it counts as there.</returns>
    public async Task<bool> ForgetErasedAccount()
    {
        try
        {
            if (await Services.Get<IAccountService>().GetProvider(DefaultAuthenticationProvider.Name)!.Renew() is not null)
                return false;
        }
        catch (Exception error)
        {
            if (!IsRefusal(error))
                return false;
        }

        ServiceLocator.LoginService.Forget();
        DefaultAuthenticationProvider.Leave();
        return true;
    }

    /// <summary>Forgets the login, here and on the server. Otherwise the next one would take it up without a question.</summary>
    public async Task DropLogin()
    {
        (LoginSnController, LoginHandle) = (null, null);
        ServiceLocator.LoginService.LogOut();
        await Services.Get<IAccountService>().ResetAuthentication(FacebookAuthenticationProvider.Name);
    }

    /// <summary>The device's guest is the player from now on. A device that still is the former player's leaves that one first.</summary>
    public async Task SwitchToDevice()
    {
        var former = Services.Get<ISorvelClient>().CurrentSession?.UserId;
        var device = await LoginAndMigrate(SorvelAccountTypes.Device, shouldGenerateUser: true);
        if (former is null || device.User?.UserId != former)
            return;
        await device.DisconnectFromUser();
        await device.ConnectToNewUser(switchUser: true, remember: true);
        // The earlier backend may know the device as the former player's.
        await new SetMigratedAuthHandleWrapper(device, Services.Get<IBackendMigrationClient>()).SetMigrated();
    }

    /// <summary>Whoever lets nobody follow them signs in with less.</summary>
    internal static FacebookController NewFacebook() => FacebookController.MayFollow ? new() : new FacebookLimitedConnector();

    static void SendLogout(SocialNetwork network) => ServiceLocator.Analytics.SendEvent(
        ProfileLogoutsocial.GetWith(ServiceLocator.RuzuraDeze?.SocialNetworkId ?? "", network.ToAnalyticsLogout()), Feature.Social);
}

/// <summary>The start-up step that makes the logins ready. Without them the game starts all the same.</summary>
public sealed class SocialNetworkManagerInitializer : AppLoadingOperation
{
    public override void Run() => ServiceLocator.SocialManager.Init()
        .Catch(ExceptionHandler.HandleException)
        .Finally(() => Completed = true)
        .Done();
}
