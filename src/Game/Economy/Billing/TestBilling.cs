using Harbinet.IAP;

namespace Harbinet.Billing;

/// <summary>
/// A billing that charges nothing. Our server tells the prices, the player confirms on a sheet, and the receipt lies in
/// the profile until the purchase is granted, so that a game that is killed in between loses nothing.
/// </summary>
public sealed class TestBilling(ISorvelClient client) : IBilling
{
    const string Name = "TestStore";

    IBillingListener listener = null!;

    public string StoreName => Name;

    public IReadOnlyList<Product> Products { get; private set; } = [];

    public static string NewReceipt(string productId, string transactionId) =>
        new PlatformStoreReceiptJson
        {
            orderId = $"TEST.{Guid.NewGuid():N}",
            productId = productId,
            transactionId = transactionId
        }.ToReceipt(Name);

    public void Initialize(IBillingListener listener, IReadOnlyList<ProductIdentity> configuration)
    {
        this.listener = listener;
        Start(configuration).Forget();
    }

    public void InitiatePurchase(Product product, string payload)
    {
        if (Preferences.HasKey(ReceiptKey(product)))
        {
            listener.OnPurchaseFailed(
                product, PurchaseFailureReason.ExistingPurchasePending, "The last purchase has not been granted yet.");
            return;
        }

        (product.Receipt, product.TransactionId) = (null, null);
        PurchaseSheet.Open(
            product.Metadata!,
            confirmed: () => Pay(product, payload),
            cancelled: () => listener.OnPurchaseFailed(product, PurchaseFailureReason.UserCancelled, "The sheet was closed."));
    }

    public void ConfirmPendingPurchase(Product product)
    {
        Preferences.Delete(ReceiptKey(product));
        Preferences.Save();
    }

    async Task Start(IReadOnlyList<ProductIdentity> configuration)
    {
        ProductPrice[] prices;
        try
        {
            prices = (await client.RpcAsync<GetPricesRequest, GetPricesResponse>("Billing_GetPrices", new())).prices;
        }
        catch (Exception error)
        {
            listener.OnInitializeFailed(InitializationFailureReason.PurchasingUnavailable, error.Message);
            return;
        }

        Products = [.. configuration.Select(wanted =>
            new Product(wanted, Describe(Array.Find(prices, price => price.sku == wanted.StoreSpecificId))))];
        if (!Products.Any(product => product.AvailableToPurchase))
        {
            listener.OnInitializeFailed(InitializationFailureReason.NoProductsAvailable, "This server sells nothing for money.");
            return;
        }

        // The receipts that are left over must be there when others hear that the billing is ready, and look for them.
        foreach (var product in Products)
            if (Preferences.GetString(ReceiptKey(product)) is { Length: > 0 } receipt)
                Deliver(product, receipt);
        listener.OnInitialized(this);
    }

    void Pay(Product product, string transactionId)
    {
        var receipt = NewReceipt(product.Definition.Id, transactionId);
        Preferences.SetString(ReceiptKey(product), receipt);
        Preferences.Save();
        Deliver(product, receipt);
    }

    void Deliver(Product product, string receipt)
    {
        product.Receipt = receipt;
        product.TransactionId = product.GetOrderId();
        listener.ProcessPurchase(product);
    }

    /// <summary>Each account has its own: for another, the server would refuse the receipt, and it would be given up.</summary>
    string ReceiptKey(Product product) => $"TestBilling.receipt.{client.CurrentSession?.UserId}.{product.Definition.Id}";

    static ProductMetadata? Describe(ProductPrice? price) => price is null ? null : new(price.price, price.currCode, price.title);
}
