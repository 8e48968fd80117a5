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

    public override Task<bool> IsDisplayable(
        ContainerInstance container, PurchasableInstance instance, CancellationToken cancel = default) =>
        purchasableDisplayers.Select(displayer => displayer.IsDisplayable(container, instance, cancel)).AllAgree();

    public override Task Fill(ContainerInstance container, PurchasableInstance instance, CancellationToken cancel = default) =>
        Task.WhenAll(purchasableDisplayers.Select(displayer => displayer.Fill(container, instance, cancel)));
}

/// <summary>Drains the pictures below it of their colour while the purchasable is sold out.</summary>
public sealed class OfferGraphicGrayscaleSetter : OfferPurchasableDisplayer
{
    public Material? defaultMaterial;
    public Material overrideMaterial = Material.Grey;

    public override Task<bool> IsDisplayable(
        ContainerInstance container, PurchasableInstance instance, CancellationToken cancel = default) =>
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

public enum OffersDynamicBackgroundImageType { popupBackgroundUrl, buttonBackgroundUrl }

/// <summary>Shows the picture at the address that the offer names.</summary>
public abstract class BaseDynamicBackgroundDisplayer : OfferContainerDisplayer
{
    public RawImage? dynamicBackground;
    public OffersDynamicBackgroundImageType backgroundImageType;

    public override async Task<bool> IsDisplayable(ContainerInstance container, CancellationToken cancel = default) =>
        dynamicBackground is null
        || UrlOf(container) is var url && !string.IsNullOrWhiteSpace(url) && await CheckBackgroundImageExists(url, cancel);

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

    string UrlOf(ContainerInstance container) =>
        container.GetProperties<DefaultOfferData>()?.BackgroundUrl(backgroundImageType.ToString()) ?? "";
}
