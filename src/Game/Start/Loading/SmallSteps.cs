using Harbinet.Foundation.Async;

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

/// <summary>A feature's manager that has nothing to wait for at the start.</summary>
public abstract class BaseManager
{
    public abstract void Initialize();

    public abstract Promise UpdateData();
}

public sealed class BaseManagersInitializer : AppLoadingOperation
{
    public BaseManager[] managers = [];

    public override void Run()
    {
        foreach (var manager in managers)
            manager.Initialize();
        Completed = true;
    }
}
