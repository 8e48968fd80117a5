using Harbinet.Sorvel;
using Harbinet.Sorvel.Purchasing;

namespace Harbinet.Server.Store;

/// <summary>The file "store.json".</summary>
sealed class StoreCatalogue
{
    public const string File = Catalogue.StoreFile;

    /// <summary>The currency of all prices in real money, by ISO 4217.</summary>
    public string currency = "";

    public Dictionary<string, ProductEntry> products = [];

    /// <summary>
    /// The game's templates, each with the number of purchasables that it has buttons for; 0 for one that makes as many as it needs.
    /// </summary>
    public Dictionary<string, int> templates = [];

    /// <summary>All that an entry may be tagged with.</summary>
    public string[] tags = [];

    public ContainerEntry[] containers = [];

    /// <summary>Those outside any container.</summary>
    public PurchasableEntry[] purchasables = [];

    public OfferShowRulesConfig offerShowRules = new();
    public CouponConfig coupons = new();

    public void Check(ContainerEntry container, GameServer server)
    {
        CheckSale(container, server);
        var shown = container.purchasables.Count(purchasable => !purchasable.optional);
        var buttons = 0;
        // Another screen may sell it in its own way, and games take a template from "popupAssetId", too.
        if (container.template == ""
            ? container.tags.Contains("Store") && !container.properties.ContainsKey("popupAssetId")
            : !templates.TryGetValue(container.template, out buttons))
            throw Fault(container, $"there is no template \"{container.template}\"");
        if (buttons != 0 && (buttons < shown || buttons > container.purchasables.Length))
            throw Fault(container, $"its template has {buttons} buttons for {container.purchasables.Length} purchasables");
        if (container.purchasables.Skip(shown).Any(purchasable => !purchasable.optional))
            throw Fault(container, "only its last purchasables can be optional");
        if (container.tags.Contains("Store") && !container.properties.ContainsKey("storeSectionType"))
            throw Fault(container, "a container in the store needs a storeSectionType");
        if (container.tags.Contains("Home"))
            CheckHomeOffer(container);

        var bare =
            new ContainerInstance { purchasables = [.. container.purchasables.Select(step => new PurchasableInstance { id = step.id })] };
        foreach (var (step, instance) in container.purchasables.Zip(bare.Purchasables))
            if (step.after?.IsDisplayable(bare, instance) == false)
                throw Fault(step, "it can only come after other purchasables of its container");
    }

    public void Check(PurchasableEntry purchasable, GameServer server)
    {
        CheckSale(purchasable, server);
        var (costs, rewards) = (purchasable.costs, purchasable.rewards);
        if (costs.Length > 1 && costs.Any(cost => cost.IsIap() || cost.IsVideo()))
            throw Fault(purchasable, "real money and videos can't be combined with other costs");
        if (costs.Any(cost => cost.IsIap()) && !products.ContainsKey(costs.ProductId() ?? ""))
            throw Fault(purchasable, $"\"{costs[0].id}\" names no product");
        if (costs.All(cost => cost.IsFree()) && purchasable.limit == 0)
            throw Fault(purchasable, "what is free needs a limit");
        if (costs.Concat<BaseAmount>(rewards).FirstOrDefault(amount => amount.amount is < 1 or > int.MaxValue) is { } odd)
            throw Fault(purchasable, $"the amount of \"{odd.id}\" must be positive");
        if (purchasable.after is not null && purchasable.Container is null)
            throw Fault(purchasable, "only the purchasables of a container can come after others");
    }

    public static Exception Fault(SaleEntry entry, string problem) => Catalogue.Fault(File, entry.id, problem);

    void CheckSale(SaleEntry entry, GameServer server)
    {
        if (entry.tags.Except(tags).FirstOrDefault() is { } tag)
            throw Fault(entry, $"there is no tag \"{tag}\"");
        if (entry.schedule?.ProblemIn(server.Feature<Calendar>()) is { } problem)
            throw Fault(entry, problem);
        if (entry.limit < 0)
            throw Fault(entry, "a limit can't be negative");
        if (entry.limitExpire is not ("" or SaleEntry.Midnight) && Duration.Parse(entry.limitExpire) <= TimeSpan.Zero)
            throw Fault(entry, "limitExpire is neither a duration nor \"midnight\"");
    }

    static void CheckHomeOffer(ContainerEntry offer)
    {
        if (offer.properties.GetValueOrDefault("buttonAssetId") is not string icon || !icon.StartsWith("icon_", StringComparison.Ordinal))
            throw Fault(offer, "an offer on the home screen needs a buttonAssetId that begins with \"icon_\"");
        if (offer.schedule is null && offer.properties.GetValueOrDefault("disableTimer") is not true)
            throw Fault(offer, "an offer on the home screen needs a schedule or disableTimer");
        if (!offer.properties.ContainsKey("popupBackgroundUrl") && !offer.tags.Contains("NoBackgroundAsset"))
            throw Fault(offer, "an offer on the home screen needs a popupBackgroundUrl or the tag \"NoBackgroundAsset\"");
    }
}

/// <param name="title">The key of its name among the game's texts.</param>
sealed record ProductEntry(decimal price, string title);
