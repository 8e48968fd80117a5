using Harbinet.Billing;
using Harbinet.FoundationEngine.Platforms;
using Harbinet.Sorvel.Purchasing.Engine;
using Harbinet.Sorvel.Purchasing.Engine.Purchaser;

namespace Harbinet.Sorvel.Purchasing;

/// <summary>The client of the server's store. This part starts the billing and answers questions about real money.</summary>
public sealed partial class PurchasingService : ISorvelPurchasing
{
    readonly ISorvelClient _client;
    readonly ITimeProvider nowProvider;
    readonly TaskCompletionSource<bool> initializationTask = new();
    readonly SorvelPurchasingTimer timer;
    readonly List<string> productIds = [];
    readonly string platform = HBApplication.Platform switch
    {
        Platform.iOS => "ios",
        Platform.Android => "android",
        _ => "Unknown",
    };

    SorvelIAPPurchaser? purchaser;
    bool isTornDown;

    public PurchasingService(ISorvelClient client, IBilling billing, ITimeProvider? clock = null)
    {
        Log.Info("Purchasing Service Initialization");
        _client = client;
        nowProvider = clock ?? new UtcNowTimeProvider();
        timer = SorvelPurchasingTimer.Create(OnPurchasableTimer);
        _client.SessionChanged += OnSessionChanged;
        ListenToServer().Forget();
        StartBilling(billing).Forget();
    }

    public event Action<bool>? PurchasingInitialized;

    public bool Ready { get; private set; }

    public Task<bool> Initialized => initializationTask.Task;

    public void TearDown()
    {
        isTornDown = true;
        _client.SessionChanged -= OnSessionChanged;
        ListenTo(null);
        timer.Dispose();
        StopRelaying();
    }

    public bool GetBanStatus(out DateTime date) => GetBanStatus(nowProvider.GetUtcNow(), out date);

    public bool GetBanStatus(DateTime nowUtc, out DateTime date)
    {
        date = default;
        try
        {
            var ban = Services.Get<ISorvelUserdata>().GetDataValue<string>(PurchasingConstants.USERDATA_PURCHASING_BAN);
            date = PurchasingConstants.EndOfBan(ban) ?? default;
        }
        catch (KeyNotFoundException error)
        {
            Log.Warning(error.Message);
        }

        return nowUtc < date;
    }

    public Product? GetProductInfo(PurchasableInstance? purchasable) =>
        purchasable is null ? null : purchasable.Product ??= purchaser?.GetProduct(purchasable.Costs.ProductId());

    public Product? GetProductInfo(string productId) => purchaser?.GetProduct(productId);

    public decimal GetProductPrice(Product? product) => product?.Metadata?.LocalizedPrice ?? 0;

    public decimal GetProductPrice(PurchasableInstance? purchasable) => GetProductPrice(GetProductInfo(purchasable));

    public string FormatProductPrice(Product? product, float discount = 0) =>
        product is null ? "" : SorvelIAPUtils.FormatProductPrice(product, 0, discount);

    public string FormatProductPrice(PurchasableInstance? purchasable, float discount = 0) =>
        FormatProductPrice(GetProductInfo(purchasable), discount);

    async Task StartBilling(IBilling billing)
    {
        try
        {
            var answer = await Call<GetProductsResponse>("GetProducts", new GetProductsRequest { platform = platform });
            if (isTornDown)
                return;
            var configuration = (answer?.products ?? [])
                .Where(product => !string.IsNullOrEmpty(product.productId) && !string.IsNullOrEmpty(product.sku))
                .DistinctBy(product => product.productId)
                .Select(product => new ProductIdentity(product.productId!, product.sku!))
                .ToList();
            productIds.AddRange(configuration.Select(product => product.Id));
            Log.Info($"Purchasing Added {configuration.Count} Products");
            purchaser = new SorvelIAPPurchaser(billing);
            StartRelaying(purchaser);
            purchaser.Initialize(configuration, result =>
            {
                Ready = true;
                EndInitialization(result);
                Log.Info($"Purchasing Initialized with result: {result}");
            });
        }
        catch (Exception error) when (!isTornDown)
        {
            EndInitialization(false);
            Log.Warning($"[Purchase] Nothing is sold for money in this run: {error.Message}");
        }
    }

    void EndInitialization(bool result)
    {
        initializationTask.TrySetResult(result);
        PurchasingInitialized?.Invoke(result);
    }

    Task<T> Call<T>(string name, object request) => _client.RpcAsync<object, T>("Purchasing_" + name, request);
}
