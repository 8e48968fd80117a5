using Harbinet.Server.Home;
using Harbinet.Sorvel;
using Harbinet.Sorvel.Purchasing;

namespace Harbinet.Server.Store;

/// <summary>What is for sale: the store's own catalogue and what other features add, and the calls that list it.</summary>
public sealed class Shop : Feature
{
    const string BackgroundAddress = "/offers/";

    /// <summary>Nobody is told of what opens later than this.</summary>
    static readonly TimeSpan FarthestLookAhead = TimeSpan.FromDays(7);

    readonly OrderedDictionary<string, PurchasableEntry> purchasables = [];
    readonly OrderedDictionary<string, ContainerEntry> containers = [];
    readonly List<SaleEntry> entries = [];
    Dictionary<string, string> backgrounds = [];

    internal StoreCatalogue File => Server.Catalogue.Read<StoreCatalogue>(StoreCatalogue.File);

    internal IReadOnlyList<SaleEntry> Entries => entries;

    /// <summary>While the features are set up.</summary>
    public void Add(PurchasableEntry purchasable)
    {
        if (!Server.Settings.allowTestPurchases)
            purchasable.SellWithoutMoney();
        Enter(purchasables, purchasable);
    }

    /// <inheritdoc cref="Add(PurchasableEntry)"/>
    public void Add(ContainerEntry container)
    {
        Enter(containers, container);
        foreach (var purchasable in container.purchasables)
        {
            purchasable.Container = container;
            Add(purchasable);
        }
    }

    /// <summary>A price in real money, or in tokens on a server that takes none.</summary>
    public PaymentAmount[] Money(string product, long tokensInstead) =>
        Server.Settings.allowTestPurchases ? [Amounts.Cost("iap." + product, 1)] : [Amounts.Cost(Goods.Tokens, tokensInstead)];

    /// <summary>By its id, or by its key. Entries of other features are there from their <see cref="Setup.Check"/> on.</summary>
    public PurchasableEntry? Find(string? id) => id is null
        ? null
        : purchasables.GetValueOrDefault(id) ?? purchasables.Values.FirstOrDefault(variant => PurchasableInstance.KeyOf(variant.id) == id);

    /// <summary>How often the player can still buy it in this period.</summary>
    public int Remaining(Caller player, PurchasableEntry purchasable) => ShelfOf(player).Of(purchasable).Remaining;

    /// <summary>For a condition that has changed without any of the player's user data.</summary>
    public void Refresh(Caller player) => Server.Feature<StoreNews>().Tell(player);

    internal Shelf ShelfOf(Caller player) => new(this, player);

    internal bool IsSwitchedOn(Caller player, string feature) => Server.Feature<FeatureSwitches>().IsOn(player, feature);

    protected internal override void SetUp(Setup setup)
    {
        Array.ForEach(File.containers, Add);
        Array.ForEach(File.purchasables, Add);
        setup.Config("offerShowRules", "default", File.offerShowRules);
        setup.Config("couponResetSchedule", "default", File.coupons);
        backgrounds = Server.Catalogue.PicturesIn("offers");
        setup.Web("GET", BackgroundAddress + "{name}", visit => backgrounds.TryGetValue(visit.Values["name"], out var picture)
            ? WebReply.OfFile(picture)
            : throw new CallFailed("There is no such picture.", CallFailure.NotFound));
        // Twice, to come after the features that add their entries in a check of their own.
        setup.Check(() => setup.Check(() => Open(setup)));
    }

    [Call("Purchasing_GetActiveContainers")]
    GetActiveContainersResponse ListContainers(Caller player, GetActiveContainersRequest request)
    {
        var shelf = ShelfOf(player);
        return new() { containers = [.. containers.Values.Where(container => IsListed(shelf, container, request)).Select(shelf.Show)] };
    }

    [Call("Purchasing_GetActivePurchasables")]
    GetActivePurchasablesResponse ListPurchasables(Caller player, GetActivePurchasablesRequest request)
    {
        var shelf = ShelfOf(player);
        return new()
        {
            purchasables = [.. purchasables.Values.Where(purchasable => IsListed(shelf, purchasable, request)).Select(shelf.Show)]
        };
    }

    [Call("Purchasing_GetActiveContainer")]
    GetActiveContainerResponse GetContainer(Caller player, GetActiveContainerRequest request)
    {
        var (shelf, container) = (ShelfOf(player), containers.GetValueOrDefault(request.container ?? ""));
        return new()
        {
            container = container is not null && IsComing(shelf.Of(container), request.nextScheduling) ? shelf.Show(container) : null
        };
    }

    [Call("Purchasing_GetActivePurchasable")]
    GetActivePurchasableResponse GetPurchasable(Caller player, GetActivePurchasableRequest request)
    {
        var shelf = ShelfOf(player);
        var found = purchasables.Values.FirstOrDefault(purchasable =>
            (purchasable.id == request.purchasable || PurchasableInstance.KeyOf(purchasable.id) == request.purchasable)
            && IsComing(shelf.Of(purchasable), request.nextScheduling));
        return new() { purchasable = found is null ? null : shelf.Show(found) };
    }

    bool IsListed(Shelf shelf, SaleEntry entry, GetActiveListRequest request) =>
        (request.tags is null or [] || entry.tags.Any(request.tags.Contains))
        && shelf.Of(entry) is var standing
        && IsComing(standing, request.nextScheduling)
        && (request.includeExpired || standing.Remaining != 0);

    /// <summary>Open now, or within the time that the game looks ahead.</summary>
    bool IsComing(Standing standing, string? nextScheduling)
    {
        var ahead = TimeSpan.FromTicks(Math.Clamp(Duration.Parse(nextScheduling).Ticks, 0, FarthestLookAhead.Ticks));
        return standing.IsOffered && (standing.Window is not { } window || window.Start <= Server.Now + ahead && Server.Now < window.End);
    }

    void Enter<T>(OrderedDictionary<string, T> byId, T entry) where T : SaleEntry
    {
        if (entry.id == "" || !byId.TryAdd(entry.id, entry))
            throw StoreCatalogue.Fault(entry, "an id must be given, and only once");
        entry.Number = entries.Count;
        entries.Add(entry);
    }

    void Open(Setup setup)
    {
        foreach (var purchasable in purchasables.Values)
        {
            File.Check(purchasable, Server);
            purchasable.IsDeliverable = purchasable.rewards.All(reward => Server.Goods.IsReward(reward.id))
                && purchasable.costs.All(cost => cost.IsIap() ? Server.Settings.allowTestPurchases : Server.Goods.IsCost(cost.id));
            if (purchasable.IsDeliverable)
                setup.Config("purchasing", purchasable.id, ConfigOf(purchasable));
        }

        foreach (var container in containers.Values)
        {
            File.Check(container, Server);
            if (container.properties.GetValueOrDefault("popupBackgroundUrl") is string address
                && address.StartsWith(BackgroundAddress, StringComparison.Ordinal)
                && Uri.UnescapeDataString(address[BackgroundAddress.Length..]) is var picture && !backgrounds.ContainsKey(picture))
                Server.Log.Warning($"No player sees the offer \"{container.id}\": the catalogue has no offers/{picture}.");
            container.IsDeliverable = container.purchasables.All(purchasable => purchasable.IsDeliverable || purchasable.optional);
        }
    }

    static PurchasableConfig ConfigOf(PurchasableEntry entry) => new()
    {
        costs = entry.costs,
        rewards = entry.rewards,
        tags = entry.tags,
        enabled = entry.enabled,
        scheduling = entry.schedule is { afterJoining: "", calendar: "" } fixedDates
            ? new Window(fixedDates.start, fixedDates.end).ToRecord()
            : null,
        limit = entry.limit,
        limitExpire = entry.limitExpire == SaleEntry.Midnight ? "24h" : entry.limitExpire,
    };
}
