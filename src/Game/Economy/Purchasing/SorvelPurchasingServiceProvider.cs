using Harbinet.Billing;

namespace Harbinet.Sorvel.Purchasing.Engine;

public sealed class SorvelPurchasingServiceProvider(ITimeProvider? nowProvider = null) : LazyScriptableService<ISorvelPurchasing>
{
    public override void TearDown()
    {
        (instance as PurchasingService)?.TearDown();
        base.TearDown();
    }

    protected override ISorvelPurchasing CreateInstance()
    {
        var client = Services.Get<ISorvelClient>();
        return new PurchasingService(client, new TestBilling(client), nowProvider);
    }
}
