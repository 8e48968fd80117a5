using Harbinet.Sorvel.Purchasing;
using R3;

namespace Harbinet.Sorvel.Offers;

/// <summary>The offers of one place: those that its filter takes, and whose templates exist and can show them.</summary>
/// <param name="offersFilter">Without one, all that are on sale.</param>
public sealed class OffersDataModel(PurchasingOffersDataModel purchasingOffersDataModel, ScriptableOffersFilter? offersFilter = null)
{
    /// <summary>Each container is tested once in a run.</summary>
    readonly Dictionary<string, bool> _displayableContainers = [];

    /// <summary>One stream for all; whoever joins gets the last list.</summary>
    public Observable<OffersData> Data => field ??= GetData().Replay(1).RefCount();

    static ISorvelPurchasing PurchasingService => Services.Get<ISorvelPurchasing>();

    static IAssetLoader AssetLoader => Services.Get<IAssetLoader>();

    public Observable<OffersData> GetData() => Observable.FromAsync(static _ => new ValueTask<bool>(PurchasingService.Initialized))
        .SelectMany(_ => purchasingOffersDataModel.Data)
        .SelectAwait(async (data, cancel) =>
        {
            var priced = data.containerInstances.Where(PurchasingService.CanPrice);
            ContainerInstance[] candidates = [.. offersFilter?.ApplyFilter(priced) ?? priced.Where(container => container.IsOnSale())];
            var displayable = await Task.WhenAll(candidates.Select(container => IsDisplayable(container, cancel)));
            return new OffersData(candidates.Where((_, place) => displayable[place]));
        });

    public void Invalidate() => purchasingOffersDataModel.Invalidate();

    public async Task<bool> IsDisplayable(ContainerInstance container, CancellationToken cancel = default)
    {
        if (_displayableContainers.TryGetValue(container.id, out var known))
            return known;
        try
        {
            var offer = container.GetProperties<DefaultOfferData>() ?? new();
            var both = await Task.WhenAll(
                container.Skips("Button") ? Task.FromResult(true) : IsDisplayable(offer.ButtonAssetId, container, cancel),
                container.Skips("Popup") ? Task.FromResult(true) : IsDisplayable(offer.PopupAssetId, container, cancel));
            return _displayableContainers[container.id] = both[0] && both[1];
        }
        catch (Exception error) when (!cancel.IsCancellationRequested)
        {
            Log.Exception(error, $"The offer {container.id}");
            return _displayableContainers[container.id] = false;
        }
    }

    public static async Task<bool> IsDisplayable(string? assetId, ContainerInstance container, CancellationToken cancel = default)
    {
        if (string.IsNullOrWhiteSpace(assetId))
            return false;
        var loader = AssetLoader;
        var handle = loader.LoadAssetAsync<SceneTemplate>(assetId);
        // A template is asked through a sample of it that never wakes.
        var hidden = SceneObject.Rect("Sample of " + assetId, active: false);
        DontDestroyOnLoadManager.DontDestroyOnLoad(hidden);
        try
        {
            return (await handle.Settled())?.Build(hidden.Transform).GetComponent<OfferContainerDisplayer>() is { } displayer
                && await displayer.IsDisplayable(container, cancel);
        }
        finally
        {
            EngineObject.Destroy(hidden);
            loader.Release(handle);
        }
    }
}

public static class OfferAssets
{
    /// <summary>Whether the offer says, by a tag or a property, that it needs no "Button", "Popup" or "Background".</summary>
    public static bool Skips(this ContainerInstance container, string asset) =>
        container.Tags.Contains("NoAssets") || container.Tags.Contains($"No{asset}Asset")
        || container.GetProperties<DefaultOfferData>()?.Properties.GetBoolOrDefault($"skip{asset}ValidityCheck") == true;
}
