using Harbinet.Billing;
using Harbinet.IAP;
using Harbinet.Sorvel.Purchasing;

namespace Harbinet.Server.Store;

/// <summary>Raised inside the transaction, when it is paid, granted and counted.</summary>
/// <param name="Rewards">As they were drawn.</param>
/// <param name="Started">When the buyer chose it: a receipt may come much later.</param>
public sealed record Purchased(
    Caller Player, PurchasableEntry Purchasable, int Amount, PaymentAmount[] Costs, RewardAmount[] Rewards, DateTime Started);

/// <summary>
/// Every sale. Starting a purchase takes nothing and fixes the price; completing it checks again, takes, grants and
/// counts, and keeps the answer, so that completing it again changes nothing.
/// </summary>
public sealed class Checkout : Feature
{
    /// <summary>How long a purchase that is being paid with money keeps its unit from a second buyer.</summary>
    static readonly TimeSpan TimeToPay = TimeSpan.FromMinutes(5);

    /// <summary>Each unit's prizes are drawn by themselves, while everybody else waits.</summary>
    const int MostAtOnce = 100;

    Shop Shop => Server.Feature<Shop>();

    Purchases Purchases => new(Server.Database);

    /// <summary>Start and completion in one, for the calls that know no transactions. Not for real money.</summary>
    /// <exception cref="Refusal">"purchaseRefused".</exception>
    public CompletePurchaseResponse Sell(Caller player, string purchasableId) =>
        Start(player, purchasableId, 1) is { Product: null } purchase
        && Complete(player, purchase, null) is { transactionResult.success: true } answer
            ? answer
            : throw Refused(purchasableId);

    /// <summary>For a receipt that may have been paid without a transaction.</summary>
    internal CompletePurchaseResponse Sell(Caller player, string purchasableId, string receipt)
    {
        var order = OrderOf(receipt) ?? throw Refused(purchasableId);
        var purchase = string.IsNullOrEmpty(order.transactionId)
            ? Purchases.PaidBy(player, order.orderId!) ?? Start(player, purchasableId, 1)
            : Purchases.Find(player, order.transactionId);
        order.transactionId = purchase?.Id;
        return purchase is { Product: not null } && purchase.PurchasableId == purchasableId
            && Complete(player, purchase, order) is { transactionResult.success: true } answer
            ? answer
            : throw Refused(purchasableId);
    }

    protected internal override void SetUp(Setup setup)
    {
        setup.Tables("purchases", Purchases.Schema, Purchases.IndexForClearing);
        setup.UserData(PurchasingConstants.USERDATA_PURCHASING_BAN, "");
        setup.UserData(PurchasingConstants.USERDATA_PURCHASING_LAST_PURCHASE, "");
        setup.Hourly(ClearOld);
    }

    [Call("Purchasing_GetProducts")]
    GetProductsResponse ListProducts(Caller _) =>
        new()
        {
            products = [.. ProductsOnSale().Select(product => new ProductDefinition { productId = product.Key, sku = SkuOf(product.Key) })]
        };

    [Call("Billing_GetPrices")]
    GetPricesResponse ListPrices(Caller _) => new()
    {
        prices = [.. ProductsOnSale().Select(product =>
            new ProductPrice
            {
                sku = SkuOf(product.Key),
                price = product.Value.price,
                currCode = Shop.File.currency,
                title = product.Value.title
            })],
    };

    [Call("Purchasing_StartPurchase")]
    StartPurchaseResponse StartPurchase(Caller player, StartPurchaseRequest request) => new()
    {
        transactionId = IsSpokenFor(player, request.purchasableId)
            || Shop.Find(request.purchasableId) is { } entry && !Shop.ShelfOf(player).CostsOf(entry).AreAsShown(request.shownCosts)
            ? ""
            : Start(player, request.purchasableId, request.amount)?.Id ?? "",
    };

    [Call("Purchasing_CompletePurchase")]
    CompletePurchaseResponse CompletePurchase(Caller player, CompletePurchaseRequest request) =>
        Purchases.Find(player, request.transactionId) is { } purchase
            ? Complete(player, purchase, OrderOf(request.receipt))
            : new() { transactionId = request.transactionId };

    [Call("Purchasing_RecoverPendingPurchase")]
    CompletePurchaseResponse RecoverPurchase(Caller player, RecoverPendingPurchaseRequest request) =>
        OrderOf(request.receipt) is { } order && Purchases.Find(player, order.transactionId) is { Product: not null } purchase
            ? Complete(player, purchase, order)
            : CompletePurchaseResponse.Failed();

    // These two only mark: games also send them after a recovery that didn't get through, and the receipt comes again.
    [Call("Purchasing_DeletePendingPurchase")]
    DeletePendingPurchaseResponse Abandon(Caller player, DeletePendingPurchaseRequest request) =>
        new() { result = Purchases.Abandon(player, request.productId ?? "") };

    [Call("Purchasing_DeletePendingPurchases")]
    DeletePendingPurchaseResponse AbandonAll(Caller player) => new() { result = Purchases.Abandon(player, null) };

    void ClearOld()
    {
        if (Purchases.ClearSome(before: Server.Now.AddDays(-1)))
            Server.Deadlines.After(TimeSpan.FromMilliseconds(20), ClearOld);
    }

    /// <summary>A receipt is never turned down for a limit, so whoever comes second for the last one must hear it before paying.</summary>
    bool IsSpokenFor(Caller player, string? purchasableId)
    {
        if (Shop.Find(purchasableId) is not { } entry || entry.costs.ProductId() is null)
            return false;
        var shelf = Shop.ShelfOf(player);
        var held = Purchases.BeingPaid(player, since: player.Now - TimeToPay).Select(Shop.Find).ToList();
        return !shelf.Of(entry).HasLeft(1 + held.Count(other => other == entry))
            || (entry.Container is { } box && !shelf.Of(box).HasLeft(1 + held.Count(other => other?.Container == box)));
    }

    /// <summary>Null when it is refused.</summary>
    Purchase? Start(Caller player, string? purchasableId, int amount)
    {
        var shelf = Shop.ShelfOf(player);
        if (Shop.Find(purchasableId) is not { } entry || amount is < 1 or > MostAtOnce || !shelf.CanBuy(entry, amount))
            return null;
        if (amount > 1 && entry.costs.Any(cost => cost.IsIap() || cost.IsVideo()))
            return null;

        var product = entry.costs.ProductId();
        PaymentAmount[] costs = [.. shelf.CostsOf(entry).Select(cost => Amounts.Cost(cost.id, cost.amount * amount))];
        if (product is null ? !player.Wallet.CanPay(costs) : IsBanned(player))
            return null;
        RewardAmount[] rewards =
            [.. shelf.RewardsOf(entry).Select(reward => Amounts.Reward(reward.id, reward.amount * amount, reward.properties))];
        return Purchases.Add(player, new(Server.NewId(), entry.id, product, new(amount, costs, rewards), player.Now));
    }

    CompletePurchaseResponse Complete(Caller player, Purchase purchase, PlatformStoreReceiptJson? order)
    {
        var (shelf, entry, (amount, costs, rewards)) = (Shop.ShelfOf(player), Shop.Find(purchase.PurchasableId), purchase.Terms);
        if (purchase.Product is not null && !Pays(order, purchase))
            return Failure();
        if (purchase.Answer is not null)
            return RecordJson.Read<CompletePurchaseResponse>(purchase.Answer);

        // Money is paid by now: it is honoured though the offer has ended or sold out since.
        if (purchase.Product is null && (entry is null || !shelf.CanBuy(entry, amount) || !player.Wallet.CanPay(costs)))
            return Failure();

        var because = "purchase:" + purchase.Id;
        if (purchase.Product is { } product)
            NoteMoney(player, product);
        else
            player.Wallet.Pay(costs, because);
        var result = new TransactionResult { success = true, costs = costs, rewards = player.Wallet.Grant(rewards, because) };
        if (entry is not null)
        {
            // What was paid over the end of its window uses up nothing of the next.
            if (purchase.Product is null || !shelf.HasRepeatedSince(entry, purchase.Started))
                shelf.Count(entry, amount);
            Server.Raise(new Purchased(player, entry, amount, costs, result.rewards, purchase.Started));
        }

        var answer = Answer(result);
        Purchases.Finish(player, purchase, purchase.Product is null ? null : order!.orderId, RecordJson.WriteSet(answer));
        return answer;

        CompletePurchaseResponse Failure() => Answer(new());

        CompletePurchaseResponse Answer(TransactionResult outcome) => new()
        {
            transactionId = purchase.Id,
            transactionResult = outcome,
            purchasable = entry is null ? null : Shop.ShelfOf(player).Show(entry),
            userDelta = DeltaOf(player.Wallet),
        };
    }

    /// <summary>The order names this purchase and its product, and has paid no other.</summary>
    bool Pays(PlatformStoreReceiptJson? order, Purchase purchase) =>
        order is not null && order.transactionId == purchase.Id && order.productId == purchase.Product
        && (purchase.Answer is null ? !Purchases.IsUsed(order.orderId!) : purchase.OrderId == order.orderId);

    /// <summary>Null for anything that this server doesn't take as a receipt.</summary>
    PlatformStoreReceiptJson? OrderOf(string? receipt)
    {
        try
        {
            return Server.Settings.allowTestPurchases && !string.IsNullOrEmpty(receipt) ? PlatformStoreReceiptJson.Read(receipt) : null;
        }
        catch (FormatException)
        {
            return null;
        }
    }

    /// <summary>By the catalogue's price: the one that games send is a claim, and cut to a whole number.</summary>
    void NoteMoney(Caller player, string product)
    {
        const string Spent = PurchasingConstants.USERDATA_PURCHASING_MONEY_SPENT;
        player.Data.Set(Spent, player.Data.Money(Spent) + (Shop.File.products.GetValueOrDefault(product)?.price ?? 0));
        player.Data.Set(PurchasingConstants.USERDATA_PURCHASING_LAST_PURCHASE, player.Now);
    }

    IEnumerable<KeyValuePair<string, ProductEntry>> ProductsOnSale() => Server.Settings.allowTestPurchases ? Shop.File.products : [];

    static string SkuOf(string product) => "com.harbinet.zivazo." + product.ToLowerInvariant();

    static bool IsBanned(Caller player) =>
        player.Now < PurchasingConstants.EndOfBan(player.Data.Text(PurchasingConstants.USERDATA_PURCHASING_BAN));

    static Refusal Refused(string purchasableId) =>
        new("purchaseRefused", $"\"{purchasableId}\" can't be bought now.") { Toast = "PurchaseFailed" };

    static UserDelta DeltaOf(Wallet wallet) => new()
    {
        currencies = [.. wallet.Changed().Select(change => new UserDeltaCurrency
        {
            id = Goods.CurrencyPrefix + change.Currency,
            update = new() { previous = change.Before, current = change.After, delta = change.After - change.Before },
        })],
    };
}
