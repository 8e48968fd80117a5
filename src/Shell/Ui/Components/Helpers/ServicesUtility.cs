using R3;

namespace Zivazo;

/// <summary>Waits for services that come up with the game's start.</summary>
public static class ServicesUtility
{
    /// <summary>Looks once in each frame. Cancelled, it ends as a cancelled task.</summary>
    public static async Task<T> AwaitCanGet<T>(CancellationToken token = default) where T : class
    {
        await Frames.Until(Services.CanGet<T>, cancellation: token);
        token.ThrowIfCancellationRequested();
        return Services.Get<T>();
    }

    /// <summary>Gives the service once and completes: at once if it is there.</summary>
    public static Observable<T> ObserveGet<T>() where T : class =>
        Observable.EveryUpdate().Prepend(Unit.Default).Where(static _ => Services.CanGet<T>()).Take(1)
            .Select(static _ => Services.Get<T>());

    /// <summary>Both together, once both are there.</summary>
    public static Observable<(T1, T2)> ObserveGet<T1, T2>() where T1 : class where T2 : class =>
        ObserveGet<T1>().Zip(ObserveGet<T2>(), static (first, second) => (first, second));
}
