namespace Harbinet.Sorvel.Purchasing;

/// <summary>A real-money cost seen as a product of the billing.</summary>
public sealed record IAPPaymentAmount(string Id, long Amount, string ProductId)
{
    public static explicit operator IAPPaymentAmount(PaymentAmount cost) =>
        new(cost.id, cost.amount, cost.Properties.TryGetValue("productId", out var product) && product is string id ? id : "");
}
