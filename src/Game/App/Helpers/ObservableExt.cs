using R3;
using Zivazo;

namespace Harbinet.App;

public static class ObservableExt
{
    /// <summary>Blocks the screen for as long as each subscription lasts.</summary>
    public static Observable<T> WithLoadingOverlay<T>(this Observable<T> source, bool show = true) => !show ? source : Observable.Defer(() =>
    {
        BlackOverlayLoadingComponent.Show();
        return source.Do(onDispose: BlackOverlayLoadingComponent.Hide);
    });
}
