using Harbinet.Store.Backend;
using R3;

namespace Harbinet.Economy;

/// <summary>Keeps the own button disabled while the player lacks the tokens for a purchase.</summary>
public class TicketTokenPurchaseDisabler : Component
{
    /// <summary>Its first cost is the price.</summary>
    public PurchaseButtonV2 purchaseButton = null!;

    IDisposable? watch;

    protected virtual bool IsAllowed =>
        purchaseButton.Purchasable?.Costs is not [var price, ..] || price.amount <= Balances.Of(Consts.CurrencyTokens);

    protected override void OnEnable()
    {
        watch = Balances.Inventory?.ObserveInventoryUpdated().Subscribe(_ => Check());
        ListenWhileEnabled(purchaseButton.onPurchasableUpdated, OnPriceChanged);
        Check();
    }

    protected override void OnDisable() => watch?.Dispose();

    void OnPriceChanged(Sorvel.Purchasing.PurchasableInstance purchasable) => Check();

    void Check() => GetComponent<Button>()!.Interactable = IsAllowed;
}

/// <summary>The same for changing a scratch ticket, which also takes a ticket of that kind.</summary>
public sealed class TicketTokenButtonDisabler : TicketTokenPurchaseDisabler
{
    public CurrencyType ticket = CurrencyType.ScratchTicketLow;

    protected override bool IsAllowed => Balances.Of(ticket) > 0 && base.IsAllowed;
}
