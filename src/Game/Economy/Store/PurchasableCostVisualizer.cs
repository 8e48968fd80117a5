using Harbinet.Billing;
using Harbinet.Sorvel.Purchasing;
using R3;

namespace Harbinet.Store.Backend;

/// <summary>Writes a price: in money, as a video, as free, or as an amount with its icon.</summary>
public sealed class PurchasableCostVisualizer : PurchasableVisualizer
{
    public string customFreeCostKey = "free";

    /// <summary>Any cost but real money was shown.</summary>
    public SceneEvent filledWithFreeCost = new();

    public SceneEvent filledWithIapCost = new();

    IDisposable? skippable;
    bool showsVideo;

    public override void Visualize(PurchasableInstance? purchasable, BaseAmount? amount)
    {
        showsVideo = amount.IsVideo();
        FollowTickets();
        (amount.IsIap() ? filledWithIapCost : filledWithFreeCost).Invoke();
        if (amount.IsIap())
            ShowMoney(amount!.id, Services.GetIfExists<ISorvelPurchasing>()?.GetProductInfo(purchasable)?.Metadata);
        else if (amount.IsFree())
            text?.Text = customFreeCostKey.GetLocalization();
        else if (!showsVideo)
            SetText(amount!.id, CoreEngineFormatter.FormatNumber(amount.amount));
    }

    protected override void OnEnable() => FollowTickets();

    protected override void OnDisable() => skippable?.Dispose();

    void ShowMoney(string id, ProductMetadata? product)
    {
        SceneObject.SetActive(product is not null);
        if (product is not null)
            SetText(id, $"{CoreEngineFormatter.FormatPrice(product.LocalizedPrice)} {OfferButton.ToZivazoPrice(product.IsoCurrencyCode)}");
    }

    /// <summary>A video's sign becomes a ticket while the player has one to skip it with.</summary>
    void FollowTickets()
    {
        skippable?.Dispose();
        skippable = showsVideo && IsActiveAndEnabled
            ? ServiceLocator.ExpressTicketDataModel.ObservableNextVideoSkippable.Subscribe(canSkip =>
                text?.Text = $"{(canSkip ? Consts.expressTicketIcon : Consts.videoIcon)} {"free".GetLocalization()}")
            : null;
    }
}
