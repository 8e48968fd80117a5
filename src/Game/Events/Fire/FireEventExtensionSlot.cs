using System.Globalization;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.Backend;

namespace Harbinet.Events;

/// <summary>One length of time that can be bought for the fire.</summary>
public sealed class FireEventExtensionSlot : Component
{
    public TextLabel extensionTimeText = null!;
    public PurchaseButtonV2 storeButton = null!;

    Action? onBought;
    long _extension;

    /// <summary>In hours.</summary>
    public long Extension => _extension;

    public void Init(PurchasableInstance purchasable, long extension, Action onBought)
    {
        (this.onBought, _extension) = (onBought, extension);
        extensionTimeText.Text =
            $"{extension.ToString(CultureInfo.InvariantCulture)} {(extension == 1 ? "hour" : "hours").GetLocalization()}";
        storeButton.Purchasable = purchasable;
        storeButton.SceneObject.SetActive(true);
    }

    /// <summary>The new time is fetched first, so that the next screen has it.</summary>
    public void OnPurchaseCompleted(TransactionResult result) => ServiceLocator.ShortEventDataGetter.Reload(onBought);
}
