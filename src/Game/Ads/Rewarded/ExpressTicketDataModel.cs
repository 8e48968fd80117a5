using Harbinet.Economy;
using Harbinet.Sorvel.Offers;
using Harbinet.Store;
using R3;

namespace Harbinet.Ads;

/// <summary>The tickets that skip a rewarded video, as screens see them.</summary>
public sealed class ExpressTicketDataModel
{
    public const string videoIcon = "icons/video", expressTicketIcon = "icons/express-ticket";

    const double PatienceSeconds = 1;

    OffersDataModel expressTicketOffersDataModel =>
        field ??= new(ServiceLocator.PurchasingOffers, new TagBasedOfferFilter { allowedTags = ["ExpressTicket"] });

    /// <summary>The player has a ticket, whatever the switches say.</summary>
    public bool HasExpressTicket => Inventory.GetCurrency(SkipTicketCall.Currency) > 0;

    /// <summary>0 while the feature is off.</summary>
    public Observable<long> ObservableExpressTicketAmount => Observable.FromAsync(async _ => await IsFeatureEnabled())
        .Select(static isOn =>
            isOn ? Inventory.ObserveCurrencyUpdate(SkipTicketCall.Currency, emitCurrentValue: true) : Observable.Return(0L))
        .Switch();

    public Observable<bool> ObservableNextVideoSkippable =>
        ObservableExpressTicketAmount.Select(static amount => amount > 0).DistinctUntilChanged();

    /// <summary>The name of the picture.</summary>
    public Observable<string> ObservableIcon =>
        ObservableNextVideoSkippable.Select(static isSkippable => isSkippable ? expressTicketIcon : videoIcon);

    static ISorvelInventory Inventory => Services.Get<ISorvelInventory>();

    /// <summary>A server that doesn't answer at once counts as a no.</summary>
    public async Task<bool> IsFeatureEnabled()
    {
        if (!ServiceLocator.FeatureBlockModel.IsFeatureEnabled("expressTicket"))
            return false;
        var (asking, end) = (RvSkipTicketUtility.IsFeatureEnabled(), Time.Now + PatienceSeconds);
        await Frames.Until(() => asking.IsCompleted || Time.Now >= end);
        return asking is { IsCompletedSuccessfully: true, Result: true };
    }

    /// <summary>Lays the offer of tickets over whatever screen is showing.</summary>
    /// <returns>False when there is none.</returns>
    public bool TryShowOffer(Action closed)
    {
        OffersData? offers = null;
        expressTicketOffersDataModel.Data.Take(1).Subscribe(data => offers = data).Dispose();
        if (offers?.offerInstances.FirstOrDefault() is not { } offer)
            return false;
        OfferContainerController.ShowOver(offer, closed, closed);
        return true;
    }
}
