namespace Harbinet.App;

/// <summary>The start-up step that loads the player's stored records.</summary>
public sealed class BackendRuntimeDataDownloader : AppLoadingOperation
{
    public override void Run() =>
        ExceptionHandler.Guard(() => Services.Get<ISorvelRuntimeDataService>().Initialize(() => Completed = true));
}
