using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Sorvel.Purchasing;
using R3;
using Filled = (Harbinet.Sorvel.Offers.OfferContainerDisplayer Displayer, Harbinet.Sorvel.Purchasing.ContainerInstance Container);

namespace Harbinet.Sorvel.Offers;

/// <summary>Keeps one button for each offer that its filter takes. While it is disabled the buttons stay as they are.</summary>
public class OfferButtonsController : Component
{
    public OffersDataModel model = null!;
    public Transform buttonsContainer = null!;
    public IOffersFilter filter = null!;

    readonly Dictionary<string, InstanceHandle> _handles = [];
    readonly ReactiveProperty<string[]> _shownOffers = new([]);
    OffersData? latest;
    IDisposable? following;
    IDisposable? filling;

    /// <summary>The ids of the offers whose buttons show, in the order in which they came.</summary>
    public Observable<string[]> ShownOffers => _shownOffers;

    /// <summary>Tells whenever all buttons have been filled. One whose template fails is left out.</summary>
    public Observable<Filled[]> FillButtons(IEnumerable<(ContainerInstance Container, InstanceHandle Handle)> buttons) => Observable
        .Zip(buttons.Select(button => Utils.FillContainerDisplayer(button.Container, button.Handle, model)
            .Select(Filled? (filled) => filled)
            .OnErrorResumeAsFailure()
            .Catch((Exception error) =>
            {
                Log.Warning($"The offer {button.Container.id} gets no button: {error.Message}");
                return Observable.Return<Filled?>(null);
            })))
        .Select(Filled[] (all) => [.. all.OfType<Filled>()]);

    /// <summary>For a filter that has changed its mind.</summary>
    protected void ShowAgain()
    {
        if (latest is { } offers)
            Show([.. filter.ApplyFilter(offers.offerInstances)]);
    }

    protected override void OnEnable() => following = model.Data.Subscribe(
        data =>
        {
            latest = data;
            ShowAgain();
        },
        error => Log.Warning($"The offers stay as they are: {error.Message}"),
        static _ => { });

    protected override void OnDisable()
    {
        following?.Dispose();
        filling?.Dispose();
    }

    protected override void OnDestroy()
    {
        foreach (var handle in _handles.Values)
            Services.GetIfExists<IAssetLoader>()?.ReleaseInstance(handle);
        _handles.Clear();
    }

    void Show(ContainerInstance[] offers)
    {
        filling?.Dispose();
        var loader = Services.Get<IAssetLoader>();
        foreach (var gone in _handles.Keys.Except(offers.Select(offer => offer.id)).ToArray())
        {
            _handles.Remove(gone, out var handle);
            loader.ReleaseInstance(handle!);
            _shownOffers.Value = [.. _shownOffers.Value.Where(id => id != gone)];
        }

        foreach (var offer in offers.Where(offer => !_handles.ContainsKey(offer.id)))
            _handles[offer.id] = loader.InstantiateAsync(offer.GetProperties<DefaultOfferData>()!.ButtonAssetId, buttonsContainer);
        if (offers.Length > 0)
            filling = FillButtons(offers.Select(offer => (offer, _handles[offer.id]))).Subscribe(buttons => Array.ForEach(buttons, Reveal));
    }

    void Reveal(Filled button)
    {
        button.Displayer.SceneObject.SetActive(true);
        if (!_shownOffers.Value.Contains(button.Container.id))
            _shownOffers.Value = [.. _shownOffers.Value, button.Container.id];
        OfferAnalytics.Send(button.Container, (offer, purchasables) => new OffersDisplayicon(offer, purchasables));
    }
}

static class OfferAnalytics
{
    /// <param name="shown">Makes the event from the ids of the offer and of its purchasables.</param>
    public static void Send<T>(ContainerInstance container, Func<string, string[], T> shown) where T : AnalyticsEvent
    {
        var id = Utils.CleanAnalyticsOfferId(container.id);
        string[] purchasables = [.. container.Purchasables.Select(purchasable => Utils.CleanAnalyticsOfferId(purchasable.id))];
        ServiceLocator.Analytics.SendEvent(shown(id, purchasables), new FeatureCtx("Offers"), new OfferCtx(id));
    }
}
