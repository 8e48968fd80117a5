namespace Harbinet.App;

public sealed class InitializeCameraModeEventOperation : AppLoadingOperation
{
    public override void Run()
    {
        ServiceLocator.CameraModeEvent.Initialize();
        Completed = true;
    }
}

/// <summary>Learns which versions of the content packs the server has. The game also starts without knowing.</summary>
public sealed class DownloadManifestController : AppLoadingOperation
{
    public override void Run() => ServiceLocator.AssetBundleManager.DownloadManifests()
        .Catch(static error => ExceptionHandler.HandleException(error))
        .Done(() => Completed = true);
}

/// <summary>From now on the game hears when the player's friends come and go.</summary>
public sealed class UserPresenceInitializer : AppLoadingOperation
{
    public override void Run() => Subscribe().Forget();

    async Task Subscribe()
    {
        try
        {
            await ((UserManager)ServiceLocator.UserManager!).SubscribeFriendsAndClubMembers();
            Completed = true;
        }
        catch (Exception error)
        {
            await RunAgain(error);
        }
    }
}
