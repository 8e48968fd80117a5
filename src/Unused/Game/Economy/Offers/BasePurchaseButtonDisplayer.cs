using Harbinet.Economy;
using Harbinet.Sorvel.Purchasing;
using R3;

namespace Harbinet.Sorvel.Offers;

/// <summary>Buys for the offers library, straight from the service.</summary>
public class OfferPurchaser
{
    public virtual bool HasEnoughCurrencies(ContainerInstance container, PurchasableInstance purchasable) =>
        Services.Get<ISorvelInventory>().HasCurrencies(purchasable.Costs.Where(cost => !cost.IsIap() && !cost.IsFree()));

    /// <summary>Buys one when it is subscribed.</summary>
    public virtual Observable<CompletePurchaseResponse> Purchase(ContainerInstance container, PurchasableInstance purchasable) =>
        Observable.FromAsync(_ =>
            new ValueTask<CompletePurchaseResponse>(Services.Get<ISorvelPurchasing>().Purchase(purchasable, container.id)));
}

/// <summary>A button that buys its purchasable. It can't be pressed while it buys, when nothing is left, or without a price.</summary>
public abstract class BasePurchaseButtonDisplayer : OfferPurchasableDisplayer
{
    public Button purchaseButton = null!;
    public OfferPurchaser offerPurchaser = new();

    (ContainerInstance Container, PurchasableInstance Purchasable)? bound;
    bool isBuying;

    protected static ISorvelPurchasing PurchasingService => Services.Get<ISorvelPurchasing>();

    public override Task<bool> IsDisplayable(
        ContainerInstance container, PurchasableInstance instance, CancellationToken cancel = default) =>
        Task.FromResult(true);

    public override Task Fill(ContainerInstance container, PurchasableInstance instance, CancellationToken cancel = default)
    {
        bound = (container, instance);
        purchaseButton.Enabled = !instance.IsIap() || PurchasingService.FormatProductPrice(instance) != "";
        SetBuying(isBuying);
        return Task.CompletedTask;
    }

    public async Task ProcessPurchase(ContainerInstance container, PurchasableInstance purchasable)
    {
        if (!await OnPurchaseButtonClicked(container, purchasable))
            return;
        if (offerPurchaser.HasEnoughCurrencies(container, purchasable))
            await OnPurchaseCompleted(container, purchasable, await offerPurchaser.Purchase(container, purchasable).LastAsync());
        else
            await OnPurchaseNotEnoughCurrencies(container, purchasable);
    }

    /// <summary>False calls the purchase off.</summary>
    protected virtual Task<bool> OnPurchaseButtonClicked(ContainerInstance container, PurchasableInstance purchasable) =>
        Task.FromResult(true);

    protected abstract Task OnPurchaseNotEnoughCurrencies(ContainerInstance container, PurchasableInstance purchasable);

    protected abstract Task OnPurchaseCompleted(
        ContainerInstance container, PurchasableInstance purchasable, CompletePurchaseResponse result);

    protected override void OnEnable() => ListenWhileEnabled(purchaseButton.OnClick, Press);

    void Press() => Buy().Forget();

    async Task Buy()
    {
        if (bound is not var (container, purchasable))
            return;
        SetBuying(true);
        try
        {
            await ProcessPurchase(container, purchasable);
        }
        finally
        {
            SetBuying(false);
        }
    }

    void SetBuying(bool value)
    {
        isBuying = value;
        purchaseButton.OrNull()?.Interactable = !value && bound?.Purchasable.remaining > 0;
    }
}
