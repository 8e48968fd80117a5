using R3;

namespace Harbinet.App;

public static class ObservableExt
{
    /// <summary>How late <see cref="At"/> may be.</summary>
    static readonly TimeSpan BetweenLooks = TimeSpan.FromSeconds(0.5);

    /// <summary>Signals once when that date has come. A timer would count game time, which stands still while the machine sleeps.</summary>
    public static Observable<Unit> At(DateTime date) => date == DateTime.MaxValue
        ? Observable.Never<Unit>()
        : Observable.Timer(TimeSpan.Zero, BetweenLooks).Where(_ => ServiceLocator.NowProvider.UtcNow >= date).Take(1);

    /// <summary>Blocks the screen for as long as each subscription lasts.</summary>
    public static Observable<T> WithLoadingOverlay<T>(this Observable<T> source, bool show = true) =>
        !show ? source : Observable.Defer(() =>
        {
            BlackOverlayLoadingComponent.Show();
            return source.Do(onDispose: BlackOverlayLoadingComponent.Hide);
        });
}
