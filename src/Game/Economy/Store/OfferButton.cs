using Harbinet.Economy;
using Harbinet.NewHome.RedeemChestPanel;
using Harbinet.Sorvel.Purchasing;

namespace Harbinet.Store.Backend;

public enum FromPositionType { Home, Store }

public enum HandledItemType { Ingredients, Collectibles, Emoji }

/// <summary>A feature that shows by itself what a reward has brought to it.</summary>
public interface IRewardDisplayer
{
    HandledItemType RewardType { get; }

    /// <returns>Whether it has left the screen for that.</returns>
    bool DisplayGainedItems(RewardAmount[] rewards, bool canNavigate);
}

/// <summary>
/// The purchase button of one purchasable of an offer, with its limit, its discount, and the offer's way of ending a purchase.
/// </summary>
public class OfferButton : PurchaseButtonV2
{
    public const string DefaultLimitFormat = OfferContainer.DefaultLimitFormat;
    public const string DefaultDiscountAmountFormat = "-{0}%";

    /// <summary>Higher counts stand for "no limit".</summary>
    public const int MostShownLimit = 99;

    static readonly Dictionary<string, string> CurrencyPriceMap = new() { ["EUR"] = "€", ["USD"] = "$" };

    public TextLabel? limitText;
    public TextLabel? discountAmountText;
    public SceneObject? discountObj;
    public SceneObject? discountAmountObj;
    public SceneObject? limitObj;

    /// <summary>Shows the price before the discount.</summary>
    public PurchasableCostVisualizer? discountVisualizer;

    public string preLimitLocalizationKey = "";
    public string limitFormat = DefaultLimitFormat;
    public string discountAmountFormat = DefaultDiscountAmountFormat;

    /// <summary>Which purchasable of the container it gets; 0 is the first.</summary>
    public int order;

    public RectTransform[] layoutsToRebuild = [];
    public HashSet<HandledItemType> handledItemType = [.. Enum.GetValues<HandledItemType>()];

    // The look of the chest in which the rewards come, where the offer says so.
    public DivisionMaterial division;
    public ChestBundleData.ChestType chestType;
    public ContainerType containerType;
    public string materialName = "";

    public ContainerInstance? Container { get; private set; }

    public int Order => order;

    public static string ToZivazoPrice(string? code) =>
        CurrencyPriceMap.Aggregate(code ?? "", (text, sign) => text.Replace(sign.Key, sign.Value));

    /// <summary>The buttons of a template, each with the purchasable at its place, as far as both go.</summary>
    public static IEnumerable<(OfferButton Button, PurchasableInstance Purchasable)> Paired(
        SceneObject template, ContainerInstance container) =>
        template.GetComponentsInChildren<OfferButton>(includeInactive: true).OrderBy(button => button.order).Zip(container.Purchasables);

    public virtual void SetContainerData(ContainerInstance container, PurchasableInstance purchasable, FromPositionType positionType)
    {
        Container = container;
        Sell(purchasable, container);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Service?.PurchasingUpdated += OnOperationPurchasableUpdated;
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        Service?.PurchasingUpdated -= OnOperationPurchasableUpdated;
    }

    protected override void OnOperationPurchasableUpdated(PurchasableInstance? purchasable)
    {
        if (purchasable is null || purchasable.id != purchasableId || IsDestroyed)
            return;
        base.OnOperationPurchasableUpdated(purchasable);
        var showsLimit = purchasable.remaining is >= 1 and <= MostShownLimit;
        limitObj.SetActiveIfNot(showsLimit);
        if (showsLimit)
            limitText?.Text = OfferContainer.LimitText(purchasable, limitFormat, preLimitLocalizationKey);
        ShowDiscount(purchasable);
        foreach (var layout in layoutsToRebuild.Where(layout => layout.IsPresent()))
            LayoutRebuilder.ForceRebuildImmediate(layout);
    }

    protected override void OnOperationSuccess(TransactionResult result)
    {
        var offer = result.rewards is [] ? null : OfferData;
        GetComponentInParent<IOfferScreen>(includeInactive: true)?.Sold(Container, opensChest: offer is { RewardsWithChest: true });
        if (offer is { RewardsWithChest: true })
        {
            OpenChest(result.rewards);
            return;
        }

        if (animateCurrency)
            ReleaseCounters();
        if (offer is { ExitAfterPurchase: true })
            GetComponentInParent<OfferContainer>(includeInactive: true)!.Leave();
        else
            base.OnOperationSuccess(result);
    }

    void OpenChest(RewardAmount[] rewards)
    {
        var chest = new ChestDataConfig
        {
            league = (int)division - 1,
            animatorType = ChestBundleData.AnimatorType.Redeem,
            type = chestType,
            containerType = containerType,
            materialName = materialName,
        };
        ServiceLocator.NavigationSystem.EnqueueNavigation(ChestV2Context.SceneName, new ChestV2Context(chest, new PrizeContainer(rewards)));
    }

    void ShowDiscount(PurchasableInstance purchasable)
    {
        var discount = purchasable.GetProperties<PurchasableProperties>()?.discount ?? 0;
        var applies = discount is >= 1 and <= 99 && purchasable.Costs.Any(cost => !cost.IsFree());
        discountAmountObj.SetActiveIfNot(applies);
        discountObj.SetActiveIfNot(applies);
        if (!applies)
            return;
        discountAmountText?.Text =
            string.Format(discountAmountFormat.Contains("{0}") ? discountAmountFormat : DefaultDiscountAmountFormat, discount);
        if (PriceBefore(purchasable, discount) is { } price)
            discountVisualizer?.SetText("discount", price);
        else
            discountVisualizer.SetActiveIfNot(false);
    }

    static string? PriceBefore(PurchasableInstance purchasable, int discount)
    {
        if (!purchasable.IsIap())
            return $"{Math.Round(purchasable.Costs[0].amount * 100m / (100 - discount))} {purchasable.Costs[0].GetIcon()}";
        return Service?.GetProductInfo(purchasable)?.Metadata is { } product
            ? $"{StoreUtility.ToStorePrice(product.LocalizedPrice, discount)} {ToZivazoPrice(product.IsoCurrencyCode)}"
            : null;
    }
}
