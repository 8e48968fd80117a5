namespace Harbinet.Support;

/// <summary>
/// Whose game shows the developers' screens. That only draws: the server decides for itself, with every call, what a
/// player may do.
/// </summary>
public static class Developers
{
    const float ToastSeconds = 3.5f;

    public static bool IsOne => ServiceLocator.HasInstance && ServiceLocator.UserManager?.CurrentUser is { IsDeveloper: true };

    /// <summary>The game plays on a server that isn't the live one.</summary>
    public static bool IsPreviewBuild => Services.GetIfExists<ISorvelClient>() is { IsLive: false };

    /// <summary>Developers' texts are plain English.</summary>
    public static void Tell(string text) => ToastManager.Show(text, ToastType.Info, ToastSeconds);

    /// <summary>A call beside the server events. What goes wrong is told.</summary>
    public static async Task<bool> Call(string name, object? request = null)
    {
        try
        {
            using var overlay = BlackOverlayLoadingComponent.Show();
            var answer = await Services.Get<ISorvelClientV2>().RpcAsync<Outcome>(name, request);
            if (answer.error is not { } error)
                return true;
            Tell(error.Message);
        }
        catch (Exception error)
        {
            ExceptionHandler.HandleException(error);
            Tell(error.Message);
        }

        return false;
    }

    sealed class Outcome
    {
        public ServerError? error = null;
    }
}
