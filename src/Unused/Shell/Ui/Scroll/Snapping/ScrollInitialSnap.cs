using System.Collections;
using com.Harbinet.Layout;

namespace Zivazo;

/// <summary>
/// Chooses the item with which a <see cref="SnappedScroll"/> begins, and finds back to the last one when its screen is shown again.
/// </summary>
public sealed class ScrollInitialSnap : Component
{
    public SceneObject? initial;

    SnappedScroll? _sc;
    int lastCenteredIndex;

    SnappedScroll Scroll => _sc.OrNull() ?? (_sc = GetComponent<SnappedScroll>()
        ?? throw new InvalidOperationException($"'{Name}' needs a SnappedScroll beside its ScrollInitialSnap."));

    public void SaveLastCenteredIndex(int page, RectTransform item) => lastCenteredIndex = page;

    public IEnumerator WaitAndSnap()
    {
        yield return null;
        yield return null;
        yield return null;
        Scroll.Snap(lastCenteredIndex, instant: true);
    }

    protected override void OnEnable() => StartRoutine(WaitAndSnap());

    protected override void OnStart()
    {
        // Listens first, so that the late snap of the first enable finds the initial item too.
        Scroll.OnSnap.AddListener(SaveLastCenteredIndex);
        Scroll.SnapInstant(initial);
    }

    protected override void OnDestroy() => _sc.OrNull()?.OnSnap.RemoveListener(SaveLastCenteredIndex);
}
