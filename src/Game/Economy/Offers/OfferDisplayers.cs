using Harbinet.Sorvel.Purchasing;

namespace Harbinet.Sorvel.Offers;

/// <summary>A button that stands for an offer.</summary>
public abstract class BaseOfferButtonDisplayer : OfferContainerDisplayer
{
    public Button button = null!;
    public OfferContainerDisplayer[] offerContainerDisplayers = [];

    ContainerInstance? _containerInstance;

    public bool OpensByItself => _containerInstance?.OpensByItself() == true;

    public override Task<bool> IsDisplayable(ContainerInstance container, CancellationToken cancel = default) =>
        offerContainerDisplayers.Select(displayer => displayer.IsDisplayable(container, cancel)).AllAgree();

    public override Task Fill(ContainerInstance container, CancellationToken cancel = default)
    {
        _containerInstance = container;
        return Task.WhenAll(offerContainerDisplayers.Select(displayer => displayer.Fill(container, cancel)));
    }

    protected abstract void OnButtonClicked(ContainerInstance containerInstance);

    protected override void OnEnable() => ListenWhileEnabled(button.OnClick, Click);

    /// <summary>Does nothing before it is filled.</summary>
    protected void Click()
    {
        if (_containerInstance is not null)
            OnButtonClicked(_containerInstance);
    }
}

/// <summary>Builds the effects that an offer names below itself.</summary>
public sealed class OffersEffectDisplayer : OfferContainerDisplayer
{
    readonly List<InstanceHandle> _fxInstances = [];

    public override Task<bool> IsDisplayable(ContainerInstance container, CancellationToken cancel = default) => Task.FromResult(true);

    public override Task Fill(ContainerInstance container, CancellationToken cancel = default)
    {
        ReleaseFx();
        foreach (var effect in container.GetProperties<DefaultOfferData>()?.OfferEffects ?? [])
            _fxInstances.Add(Services.Get<IAssetLoader>().InstantiateAsync(effect.Trim(), Transform));
        return Task.WhenAll(_fxInstances.Select(static async effect => (await effect.Task).OrNull()?.SetActive(true)));
    }

    public void ReleaseFx()
    {
        foreach (var effect in _fxInstances)
            Services.GetIfExists<IAssetLoader>()?.ReleaseInstance(effect);
        _fxInstances.Clear();
    }

    protected override void OnDisable() => ReleaseFx();
}

static class Answers
{
    /// <summary>All are asked at once.</summary>
    public static async Task<bool> AllAgree(this IEnumerable<Task<bool>> answers) => !(await Task.WhenAll(answers)).Contains(false);
}
