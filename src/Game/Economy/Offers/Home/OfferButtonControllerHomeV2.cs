using Harbinet.Economy;
using Harbinet.Sorvel.Offers;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.StoreV3;
using R3;

namespace Harbinet.Store.OfferTool.Display;

/// <summary>One of the home screen's places for an offer. It shows the most important of those that are tagged for it.</summary>
public sealed class OfferButtonControllerHomeV2 : OfferButtonsController, IOffersFilter
{
    /// <summary>0 takes the tag "Button1".</summary>
    public int offerIndex;

    public OfferButtonControllerHomeV2() => filter = this;

    public IEnumerable<ContainerInstance> ApplyFilter(IEnumerable<ContainerInstance> containers) => containers
        .Where(container => container.Tags.Contains($"Button{offerIndex + 1}"))
        .Where(container => container.IsOnSale())
        .Select(container => (Container: container, Offer: container.GetProperties<StorePanelControllerV3.PriorityOfferData>() ?? new()))
        .Where(entry => !entry.Offer.IsBlocked
            && !(entry.Offer.IsOneTime && entry.Container.Purchasables.Any(purchasable => purchasable.remaining <= 0)))
        .OrderByDescending(entry => entry.Offer.Priority)
        .Select(entry => entry.Container)
        .Take(1);
}

/// <summary>Another grade has other offers.</summary>
public sealed class OfferDataModelInvalidator : Component
{
    static readonly TimeSpan Delay = TimeSpan.FromSeconds(2);

    public OffersDataModel dataModel = null!;
    public List<OfferButtonControllerHomeV2> buttonScripts = [];

    IDisposable? _subscription;

    protected override void OnStart() => _subscription = Services.Get<ISorvelUserdata>()
        .ObserveUserdataValueUpdated<string>("league", emitCurrentValue: true)
        .DistinctUntilChanged()
        .Skip(1)
        .Delay(Delay)
        .Subscribe(_ =>
        {
            buttonScripts.ForEach(slot => slot.Enabled = false);
            dataModel.Invalidate();
            buttonScripts.ForEach(slot => slot.Enabled = true);
        });

    protected override void OnDestroy() => _subscription?.Dispose();
}
