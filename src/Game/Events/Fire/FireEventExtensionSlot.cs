using System.Globalization;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.Backend;
using Harbinet.Zivazo.InsufficientFunds;

namespace Harbinet.Events;

/// <summary>One length of time that can be bought for the fire.</summary>
public sealed class FireEventExtensionSlot : Component
{
    public TextLabel extensionTimeText = null!;
    public PurchaseButtonV2 storeButton = null!;
    public Button button = null!;

    Action? onBought;
    long _extension;

    /// <summary>In hours.</summary>
    public long Extension => _extension;

    public void Init(PurchasableInstance purchasable, long extension, Action onBought)
    {
        (this.onBought, _extension) = (onBought, extension);
        extensionTimeText.Text = $"{extension.ToString(CultureInfo.InvariantCulture)} {(extension == 1 ? "hour" : "hours").GetLocalization()}";
        storeButton.Purchasable = purchasable;
        storeButton.SceneObject.SetActive(true);
    }

    /// <summary>Whoever can't pay it is helped.</summary>
    public void Purchase()
    {
        if (FundsController.ShouldShowNotEnoughCurrenciesPopup("Extend Fire", storeButton.Purchasable?.Costs ?? [], sceneName: SceneObject.Scene.Name))
            return;
        button.Interactable = false;
        // The button waits for the answer already. A press that the store ignored would leave it off.
        storeButton.Purchase(ignoreWaitTime: true, amount: 1);
    }

    public void OnPurchaseFailed(Exception error) => button.Interactable = true;

    /// <summary>The new time is fetched first, so that the next screen has it.</summary>
    public void OnPurchaseCompleted(TransactionResult result)
    {
        button.Interactable = true;
        ServiceLocator.ShortEventDataGetter.Reload(onBought);
    }
}
