using Harbinet.Foundation;
using Harbinet.Sorvel.Purchasing;

namespace Harbinet.Store.Backend;

/// <summary>Where the difference between the prices of two packages is written.</summary>
public sealed class ComparePrizeData
{
    /// <summary>Takes the difference.</summary>
    public string extraTextKey = "offer_double_price_1";

    /// <summary>Takes the lower price and the difference.</summary>
    public string sumTextKey = "offer_double_price_2";

    public TextLabel? extraText;
    public TextLabel? sumText;
    public int purchasable1Index;
    public int purchasable2Index;
}

/// <summary>One of several packages side by side. It shows what it gives on top of the next smaller one.</summary>
public sealed class UpsellOffer : OfferButton
{
    public ComparePrizeData[] compares = [];

    public override void SetContainerData(ContainerInstance container, PurchasableInstance purchasable, FromPositionType positionType)
    {
        base.SetContainerData(container, purchasable, positionType);
        var sign = ToZivazoPrice(Service?.GetProductInfo(purchasable)?.Metadata?.IsoCurrencyCode);
        foreach (var compare in compares)
        {
            if (PriceAt(compare.purchasable1Index) is not { } one || PriceAt(compare.purchasable2Index) is not { } other)
                continue;
            var difference = $"{CoreEngineFormatter.FormatPrice(Math.Abs(one - other))}\u00A0{sign}";
            compare.extraText?.Text = compare.extraTextKey.GetLocalization(difference);
            compare.sumText?.Text = compare.sumTextKey.GetLocalization(CoreEngineFormatter.FormatPrice(Math.Min(one, other)), difference);
        }

        decimal? PriceAt(int place) => Service?.GetProductInfo(container.Purchasables.ElementAtOrDefault(place))?.Metadata?.LocalizedPrice;
    }

    /// <summary>The rewards beyond those of the largest package that holds no more of anything, the largest extra first.</summary>
    public static RewardAmount[] Extras(PurchasableInstance package, ContainerInstance container)
    {
        var own = package.Rewards.AggregateAmounts();
        var smaller = container.Purchasables.Where(other => !other.Equals(package))
            .Select(other => other.Rewards.AggregateAmounts())
            .Where(other => Total(other) < Total(own) && own.All(reward => reward.amount >= AmountIn(other, reward.id)))
            .MaxBy(Total);
        if (smaller is null)
            ExceptionHandler.HandleException(
                new InvalidOperationException($"Upsell purchasable: {package.id} doesn't contains any other purchasable"));
        return [.. own
            .Select(reward =>
                BaseAmountExtension.GetBaseAmount<RewardAmount>(reward.id, reward.amount - AmountIn(smaller ?? [], reward.id)))
            .OrderByDescending(extra => extra.amount)];

        static long Total(BaseAmount[] rewards) => rewards.Sum(reward => reward.amount);

        static long AmountIn(BaseAmount[] rewards, string id) => Array.Find(rewards, reward => reward.id == id)?.amount ?? 0;
    }

    protected override void OnOperationPurchasableUpdated(PurchasableInstance? purchasable)
    {
        if (purchasable is not null && purchasable.id == purchasableId && Container is not null)
        {
            // Only what is shown changes; the operation goes on buying the real one.
            var shown = RecordJson.Convert<PurchasableInstance>(purchasable);
            shown.rewards = Extras(purchasable, Container);
            purchasable = shown;
        }

        base.OnOperationPurchasableUpdated(purchasable);
    }
}
