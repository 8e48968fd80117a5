using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.Backend;

namespace Harbinet.Restaurant;

/// <summary>The outline of a crate that isn't there yet, with its price.</summary>
public sealed class BuyableMarketSlot : GenericMarketElement
{
    TextLabel priceText = null!;
    PurchaseButtonV2 purchaseButton = null!;
    BuyableMarketSlotData? offer;

    public static Element Build() => Area().Size(280, 240).With<BuyableMarketSlot>(static slot => slot.Transform.Build(
        Picture("market/crate-new").Fill(),
        WhiteText("market_new_box".GetLocalization(), 26).Top(36, 4, 4),
        TealButton("").Size(184, 76).At(new Vector2(0.5f, 0), 0, 40).Named("price").Do(built =>
        {
            slot.priceText = built.GetComponentInChildren<TextLabel>()!;
            slot.purchaseButton = built.AddComponent<PurchaseButtonV2>(it =>
            {
                (it.costVisualizers, it.defaultSuccessToastKey, it.customSuccessToastKey) = ([StoreKit.PriceOn(built)], false, "");
                it.OnPurchaseSuccess += slot.OnPurchaseSuccess;
            });
            built.GetComponent<Button>()!.OnClick.AddListener(slot.OnClick);
        })));

    public override void Initialize(GenericMarketElementData data, BoxPosition boxPosition, Action? onClick)
    {
        base.Initialize(data, boxPosition, onClick);
        offer = data as BuyableMarketSlotData;
        SceneObject.SetActive(offer is not null);
        SceneObject.Name = "new box";
        if (offer is { IsIap: true })
            purchaseButton.PurchasableId = offer.VgShortCode;
        else if (offer is not null)
            priceText.Text = $"{Consts.tokenSpriteRichText} {offer.TokenCost}";
    }

    public void OnPurchaseSuccess(TransactionResult result)
    {
        ToastManager.ShowLocalized("market_food_new_slot_bougth", ToastType.Info);
        offer?.OnComplete?.Invoke();
    }

    protected override void InternalOnClick()
    {
        if (offer is { IsIap: true })
            purchaseButton.Purchase();
        else
            InvokeOnClick();
    }
}
