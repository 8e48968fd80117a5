using Harbinet.Economy;
using Harbinet.Sorvel.Offers;
using R3;

namespace Harbinet.Store.OfferTool.Display;

/// <summary>What a player who is short of coins is offered depends on the tables that are open to them.</summary>
public sealed class BankruptOfferDataModel : PurchasingOffersDataModel
{
    public const string TableUnlockPoints = "tableUnlockPoints";

    protected override Observable<Unit> GetCustomInvalidationObservable(PurchasingOffersData data) => Services.Get<ISorvelUserdata>()
        .ObserveUserdataValueUpdated<long>(TableUnlockPoints, emitCurrentValue: true)
        .Pairwise()
        .Where(points => points.Current > points.Previous)
        .AsUnitObservable();
}
