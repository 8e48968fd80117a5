using Harbinet.Foundation;
using Zivazo;

namespace Harbinet.Sorvel.Purchasing;

public static class PurchasingConstants
{
    public const string USERDATA_PURCHASING_LAST_PURCHASE = "purchasing.lastPurchase";
    public const string USERDATA_PURCHASING_MONEY_SPENT = "purchasing.moneySpent";

    /// <summary>Empty, or "reason@date": no real-money purchases before that date.</summary>
    public const string USERDATA_PURCHASING_BAN = "purchasing.ban";

    public static class NotificationCodes
    {
        public const int UPDATE = 500;
    }

    /// <summary>When the ban in this user-data value ends; null when it holds none.</summary>
    public static DateTime? EndOfBan(string? value) =>
        value?.Split('@') is [_, var date] ? DateRange.ParseStringToDate(date).ToUniversalTime() : null;
}

/// <summary>What has changed in the store for this player.</summary>
public sealed class PurchasingNotification
{
    public PurchasableInstance[]? purchasables;
    public ContainerInstance[]? containers;

    public IEnumerable<PurchasableInstance> Purchasables => purchasables ?? [];

    public IEnumerable<ContainerInstance> Containers => containers ?? [];
}

public sealed class GetProductsRequest
{
    public string? platform;
}

public sealed class GetProductsResponse
{
    public ProductDefinition[]? products;
}

public sealed class ProductDefinition
{
    public string? productId;
    public string? sku;
}

public abstract class GetActiveListRequest
{
    public string? platform;

    /// <summary>One shared tag is enough; none means all.</summary>
    public string[]? tags;

    /// <summary>Also what is used up for its period.</summary>
    public bool includeExpired;

    /// <summary>Also what opens within this time, such as "24h".</summary>
    public string? nextScheduling;
}

public sealed class GetActiveContainersRequest : GetActiveListRequest;

public sealed class GetActiveContainersResponse
{
    public ContainerInstance[]? containers;
}

public sealed class GetActivePurchasablesRequest : GetActiveListRequest;

public sealed class GetActivePurchasablesResponse
{
    public PurchasableInstance[]? purchasables;
}

public sealed class GetActiveContainerRequest
{
    public string? platform;
    public string? container;
    public string? nextScheduling;
}

public sealed class GetActiveContainerResponse
{
    public ContainerInstance? container;
}

public sealed class GetActivePurchasableRequest
{
    public string? platform;

    /// <summary>An id or a key.</summary>
    public string? purchasable;

    public string? nextScheduling;
}

public sealed class GetActivePurchasableResponse
{
    public PurchasableInstance? purchasable;
}

public sealed class StartPurchaseRequest
{
    public string? purchasableId;
    public string? platform;
    public int amount;
    public string? containerId;

    /// <summary>The costs of a single one, as the game has shown them.</summary>
    public PaymentAmount[]? shownCosts;
}

public sealed class StartPurchaseResponse
{
    /// <summary>Empty when the purchase is refused.</summary>
    public string? transactionId;
}

public sealed class CompletePurchaseRequest
{
    public string? transactionId;
    public string? platform;
    public string? productId;
    [Bound(4096)] public string? receipt;
    public int price;
    public string? currCode;

    /// <summary>Takes over what a payment has brought. Other names, and values of the wrong type, are passed over.</summary>
    public CompletePurchaseRequest AddCustomParameters(IReadOnlyDictionary<string, object?>? parameters)
    {
        productId = parameters?.GetValueOrDefault(nameof(productId)) as string ?? productId;
        receipt = parameters?.GetValueOrDefault(nameof(receipt)) as string ?? receipt;
        price = parameters?.GetValueOrDefault(nameof(price)) as int? ?? price;
        currCode = parameters?.GetValueOrDefault(nameof(currCode)) as string ?? currCode;
        return this;
    }
}

public sealed class CompletePurchaseResponse : UserDeltaResult
{
    public string? transactionId;
    public TransactionResult transactionResult = new();

    /// <summary>As it stands after the purchase.</summary>
    public PurchasableInstance? purchasable;

    /// <summary>For a purchase that didn't get as far as the server's last word.</summary>
    public static CompletePurchaseResponse Failed() => new();
}

public sealed class TransactionResult
{
    public bool success;
    public PaymentAmount[] costs = [];
    public RewardAmount[] rewards = [];
}

public sealed class RecoverPendingPurchaseRequest
{
    public string? platform;
    public string? productId;
    [Bound(4096)] public string? receipt;
    public int price;
    public string? currCode;
}

public sealed class DeletePendingPurchaseRequest
{
    public string? productId;
}

public sealed class DeletePendingPurchasesRequest;

public sealed class DeletePendingPurchaseResponse
{
    public bool result;
}
