using Harbinet.Sorvel.Purchasing;
using Zivazo.StoreV2;

namespace Harbinet.Server.Store;

/// <summary>The calls of the older store, over the same catalogue: a section is a container, an element a purchasable.</summary>
sealed class SectionStore : Feature
{
    /// <summary>A section always has both dates.</summary>
    static readonly Window Always = new(DateTime.UnixEpoch, DateTime.UnixEpoch.AddYears(200));

    Checkout Checkout => Server.Feature<Checkout>();

    [Call("Store_List")]
    Store_ListEventDataOutput List(Caller player)
    {
        var shop = Server.Feature<Shop>();
        var shelf = shop.ShelfOf(player);
        var list = new Store_ListEventDataOutput();
        foreach (var container in shop.Entries.OfType<ContainerEntry>().Where(container => container.tags.Contains("Store")))
        {
            var onSale = Array.FindAll(container.purchasables, purchasable => shelf.CanBuy(purchasable, 1));
            if (onSale is [])
                continue;
            var instance = shelf.Show(container);
            instance.purchasables = [.. onSale.Select(shelf.Show)];
            list.sections.Add(SectionOf(container, instance));
            list.elements.AddRange(onSale.Select(purchasable => ElementOf(purchasable, container)));
        }

        list.sections.Sort((one, other) => other.priority - one.priority);
        return list;
    }

    [Call("Store_PurchaseWithCurrency")]
    Store_PurchaseWithCurrencyEventDataOutput BuyWithCurrency(Caller player, Store_PurchaseWithCurrencyEventDataInput request)
    {
        Checkout.Sell(player, request.storeElementId);
        return new();
    }

    [Call("Store_PurchaseIAP")]
    Store_PurchaseIAPEventDataOutput BuyWithMoney(Caller player, Store_PurchaseIAPEventDataInput request)
    {
        Checkout.Sell(player, request.storeElementId, request.receipt);
        return new();
    }

    [Call("Store_ConsumeChest")]
    Store_ConsumeChestEventDataOutput OpenChest(Caller player, Store_ConsumeChestEventDataInput request)
    {
        // The section that games show without a list spells the free chest with a capital.
        Checkout.Sell(player, request.chestShortCode == "FreeChest" ? FreeChest.Id : request.chestShortCode);
        return new();
    }

    static GSData_StoreSection SectionOf(ContainerEntry container, ContainerInstance instance)
    {
        var hasEnd = instance.window is not null;
        instance.window ??= Always.ToRecord();
        var section = (GSData_StoreSection)instance;
        section.type = container.properties.GetValueOrDefault("storeSectionType") as string;
        section.locTitleKey = container.properties.GetValueOrDefault("titleLocalizationId") as string;
        section.reloadAfterPurchase = container.purchasables.Any(purchasable => purchasable.limit > 0);
        (section.priority, section.showTimer) = (container.priority, hasEnd);
        return section;
    }

    static GSData_StoreElement ElementOf(PurchasableEntry purchasable, ContainerEntry container) => new()
    {
        _id = purchasable.id,
        prefabStore = container.template,
        vgCost = purchasable.costs.ProductId() ?? purchasable.costs.FirstOrDefault()?.id ?? Goods.Free,
        vgPrize = purchasable.rewards.FirstOrDefault()?.id,
        discount = Convert.ToInt32(purchasable.properties.GetValueOrDefault("discount")),
        maxQuantity = purchasable.limit,
    };
}
