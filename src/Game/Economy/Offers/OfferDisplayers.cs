using Harbinet.Sorvel.Purchasing;

namespace Harbinet.Sorvel.Offers;

/// <summary>Shows a container through others: one for each purchasable, and any number for the whole.</summary>
public sealed class DefaultOfferContainerDisplayer : OfferContainerDisplayer
{
    public OfferPurchasableDisplayer[] purchasableDisplayers = [];
    public OfferContainerDisplayer[] offerContainerDisplayers = [];

    public override async Task<bool> IsDisplayable(ContainerInstance container, CancellationToken cancel = default) =>
        container.Purchasables.Length == purchasableDisplayers.Length && await purchasableDisplayers
            .Zip(container.Purchasables, (displayer, purchasable) => displayer.IsDisplayable(container, purchasable, cancel))
            .Concat(offerContainerDisplayers.Select(displayer => displayer.IsDisplayable(container, cancel)))
            .AllAgree();

    public override Task Fill(ContainerInstance container, CancellationToken cancel = default) => Task.WhenAll(purchasableDisplayers
        .Zip(container.Purchasables, (displayer, purchasable) => displayer.Fill(container, purchasable, cancel))
        .Concat(offerContainerDisplayers.Select(displayer => displayer.Fill(container, cancel))));
}

/// <summary>Shows one purchasable through several others.</summary>
public sealed class DefaultPurchasableDisplayer : OfferPurchasableDisplayer
{
    public OfferPurchasableDisplayer[] purchasableDisplayers = [];

    public override Task<bool> IsDisplayable(ContainerInstance container, PurchasableInstance instance, CancellationToken cancel = default) =>
        purchasableDisplayers.Select(displayer => displayer.IsDisplayable(container, instance, cancel)).AllAgree();

    public override Task Fill(ContainerInstance container, PurchasableInstance instance, CancellationToken cancel = default) =>
        Task.WhenAll(purchasableDisplayers.Select(displayer => displayer.Fill(container, instance, cancel)));
}

/// <summary>A button that stands for an offer.</summary>
public abstract class BaseOfferButtonDisplayer : OfferContainerDisplayer
{
    public Button button = null!;
    public OfferContainerDisplayer[] offerContainerDisplayers = [];

    ContainerInstance? _containerInstance;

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

/// <summary>Drains the pictures below it of their colour while the purchasable is sold out.</summary>
public sealed class OfferGraphicGrayscaleSetter : OfferPurchasableDisplayer
{
    public Material? defaultMaterial;
    public Material overrideMaterial = Material.Grey;

    public override Task<bool> IsDisplayable(ContainerInstance container, PurchasableInstance instance, CancellationToken cancel = default) =>
        Task.FromResult(true);

    public override Task Fill(ContainerInstance container, PurchasableInstance instance, CancellationToken cancel = default)
    {
        OnPurchasableInstanceFill(instance);
        return Task.CompletedTask;
    }

    public void OnPurchasableInstanceFill(PurchasableInstance instance) => UpdateMaterial(instance.remaining < 1);

    public void UpdateMaterial(bool isOverrideMaterial)
    {
        foreach (var image in GetComponentsInChildren<Image>(includeInactive: true))
            image.Material = isOverrideMaterial ? overrideMaterial : defaultMaterial;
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
        return Task.WhenAll(_fxInstances.Select(effect => effect.Task));
    }

    public void ReleaseFx()
    {
        foreach (var effect in _fxInstances)
            Services.GetIfExists<IAssetLoader>()?.ReleaseInstance(effect);
        _fxInstances.Clear();
    }

    protected override void OnDisable() => ReleaseFx();
}

public enum OffersDynamicBackgroundImageType { popupBackgroundUrl, buttonBackgroundUrl }

/// <summary>Shows the picture at the address that the offer names.</summary>
public abstract class BaseDynamicBackgroundDisplayer : OfferContainerDisplayer
{
    public RawImage? dynamicBackground;
    public OffersDynamicBackgroundImageType backgroundImageType;

    public override async Task<bool> IsDisplayable(ContainerInstance container, CancellationToken cancel = default) =>
        dynamicBackground is null || UrlOf(container) is var url && !string.IsNullOrWhiteSpace(url) && await CheckBackgroundImageExists(url, cancel);

    public override Task Fill(ContainerInstance container, CancellationToken cancel = default) =>
        dynamicBackground is null ? Task.CompletedTask : FillBackgroundImage(UrlOf(container), cancel);

    public async Task FillBackgroundImage(string url, CancellationToken token)
    {
        var texture = await DownloadBackgroundImage(url, token);
        if (token.IsCancellationRequested || !dynamicBackground.IsPresent())
            return;
        dynamicBackground.Texture = texture;
        dynamicBackground.SetNativeSize();
    }

    protected abstract Task<bool> CheckBackgroundImageExists(string url, CancellationToken token);

    protected abstract Task<Texture?> DownloadBackgroundImage(string url, CancellationToken token);

    string UrlOf(ContainerInstance container) => container.GetProperties<DefaultOfferData>()?.BackgroundUrl(backgroundImageType.ToString()) ?? "";
}

static class Answers
{
    /// <summary>All are asked at once.</summary>
    public static async Task<bool> AllAgree(this IEnumerable<Task<bool>> answers) => !(await Task.WhenAll(answers)).Contains(false);
}
