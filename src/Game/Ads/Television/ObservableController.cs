using R3;

namespace Harbinet.Ads;

/// <summary>Follows its streams while it is active and the window isn't minimised.</summary>
public abstract class ObservableController : Component
{
    IDisposable? _disposables;

    protected static TelevisionDataModel Model => global::Zivazo.ServiceLocator.TelevisionDataModel;

    /// <returns>The subscriptions.</returns>
    protected abstract IDisposable[] Register();

    protected override void OnEnable() => _disposables ??= Disposable.Combine(Register());

    protected override void OnDisable()
    {
        _disposables?.Dispose();
        _disposables = null;
    }

    protected override void OnPause(bool paused)
    {
        if (paused)
            OnDisable();
        else
            OnEnable();
    }
}

static class TelevisionPanelTweenHelper
{
    public const double Time = 0.15;

    /// <summary>Scales a part up to be seen, or down to nothing.</summary>
    public static void Show(this Transform part, bool isShown, Ease ease = Ease.OutQuad)
    {
        Tweens.Kill(part);
        part.TweenScale(isShown ? 1 : 0, Time).SetEase(isShown ? ease : Ease.OutQuad);
    }
}
