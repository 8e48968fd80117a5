using Harbinet.Sorvel.Purchasing;

namespace Harbinet.Store.Backend;

/// <summary>Stands between one pack and its presses: where the store wants a confirmation, it asks for that first.</summary>
public sealed class StoreCustomConfirmHandler : Component
{
    public Sprite? sprite;
    public OfferButton purchaseButton = null!;

    Action<Sprite?, PurchaseButtonV2>? _onClick;

    /// <summary>A pack without a handler gets one, which takes over its presses.</summary>
    public static StoreCustomConfirmHandler Of(OfferButton button)
    {
        if (button.GetComponent<StoreCustomConfirmHandler>() is { } own)
            return own;
        var handler = button.SceneObject.AddComponent<StoreCustomConfirmHandler>(it =>
            (it.purchaseButton, it.sprite) = (button, button.RewardVisualizers.FirstOrDefault()?.image?.Sprite));
        foreach (var press in button.GetComponentsInChildren<Button>())
        {
            press.OnClick.RemoveListener(button.Purchase);
            press.OnClick.AddListener(handler.OnClick);
        }

        return handler;
    }

    public void Initialize(Action<Sprite?, PurchaseButtonV2> onClick) => _onClick = onClick;

    /// <summary>Only currencies are confirmed: the funds check would take any other cost for missing coins.</summary>
    public void OnClick()
    {
        if (_onClick is not null && purchaseButton.Purchasable?.Costs is [_, ..] costs && costs.All(cost => cost.IsCurrency()))
            _onClick(sprite, purchaseButton);
        else
            purchaseButton.Purchase();
    }
}
