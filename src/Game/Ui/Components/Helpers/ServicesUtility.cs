using R3;

namespace Zivazo;

/// <summary>Waits for services that come up with the game's start.</summary>
public static class ServicesUtility
{
    /// <summary>Looks once in each frame. Cancelled, it ends as a cancelled task.</summary>
    public static async Task<T> AwaitCanGet<T>(CancellationToken token = default) where T : class
    {
        if (!Services.CanGet<T>())
            await Observable.EveryUpdate(token).Where(static _ => Services.CanGet<T>()).FirstOrDefaultAsync(cancellationToken: token);
        token.ThrowIfCancellationRequested();
        return Services.Get<T>();
    }

    /// <summary>Gives the service once and completes.</summary>
    public static Observable<T> ObserveGet<T>() where T : class => Observable.FromAsync(static token => new ValueTask<T>(AwaitCanGet<T>(token)));

    /// <summary>Both together, once both are there.</summary>
    public static Observable<(T1, T2)> ObserveGet<T1, T2>() where T1 : class where T2 : class =>
        ObserveGet<T1>().Zip(ObserveGet<T2>(), static (first, second) => (first, second));
}
