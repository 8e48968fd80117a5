using Harbinet.Billing;

namespace Harbinet.Sorvel.Purchasing;

/// <summary>Pays the costs of one kind. Only real money is collected here; all else the server takes, and this side only checks.</summary>
public interface IPaymentHandler
{
    bool CanPay();

    Task<PaymentProcessResult> ProcessPayment(string transactionId) => Task.FromResult(new PaymentProcessResult(Success: true));

    void EndPayment(bool success, CompletePurchaseResponse? completePurchaseResponse) { }
}

/// <param name="Parameters">What the server gets with the completion, or what tells why the payment failed.</param>
public sealed record PaymentProcessResult(bool Success, Dictionary<string, object?>? Parameters = null);

public sealed class CurrencyPaymentHandler(PaymentAmount[] costs) : IPaymentHandler
{
    public bool CanPay()
    {
        var held = Services.Get<ISorvelInventory>().GetCurrencies([.. costs.Select(cost => cost.id)]);
        return costs.All(cost => held.TryGetValue(cost.id, out var balance) && balance >= cost.amount);
    }
}

public sealed class ItemPaymentHandler(PaymentAmount[] costs) : IPaymentHandler
{
    public bool CanPay() => costs.All(cost => Services.Get<ISorvelInventory>().GetItemCount(cost.id) >= cost.amount);
}

/// <summary>The video was watched before the purchase began.</summary>
public sealed class VideoPaymentHandler : IPaymentHandler
{
    public bool CanPay() => true;
}

public sealed class FreePaymentHandler : IPaymentHandler
{
    public bool CanPay() => true;
}

public sealed class IAPPaymentHandler(PaymentAmount[] costs, ISorvelPurchaser? purchaser) : IPaymentHandler
{
    public const string ProductIdParameter = "productId";
    public const string FailureParameter = nameof(OnPurchaseFailPurchaserArgs);

    Product? product = purchaser?.GetProduct(costs.ProductId());

    public bool CanPay() => product is { AvailableToPurchase: true };

    public async Task<PaymentProcessResult> ProcessPayment(string transactionId)
    {
        if (purchaser is null || product is not { AvailableToPurchase: true })
            return new(Success: false);
        try
        {
            if (await purchaser.StartPurchase(product, transactionId) is not { } paid)
                return new(Success: false, ParametersOf(product));
            product = paid;
            return paid.HasReceipt
                ? new(Success: true, ParametersOf(paid))
                : throw new InvalidOperationException("Start Purchase Completed without receipt");
        }
        catch (Exception error)
        {
            Log.Exception(error);
            var parameters = ParametersOf(product);
            // The purchaser has told of its own errors already.
            if (error is not ISorvelPurchaser.PurchaseException)
                parameters[FailureParameter] = OnPurchaseFailPurchaserArgs.Unknown(product, transactionId, error.Message);
            return new(Success: false, parameters);
        }
    }

    public void EndPayment(bool success, CompletePurchaseResponse? completePurchaseResponse)
    {
        if (product is not null)
            purchaser?.CompletePurchase(product, success, completePurchaseResponse);
    }

    static Dictionary<string, object?> ParametersOf(Product product) => new()
    {
        [ProductIdParameter] = product.Definition.Id,
        ["receipt"] = product.Receipt ?? "",
        ["currCode"] = product.Metadata?.IsoCurrencyCode ?? "",
        ["price"] = (int)(product.Metadata?.LocalizedPrice ?? 0),
    };
}
