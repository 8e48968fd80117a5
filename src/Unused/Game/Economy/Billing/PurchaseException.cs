using Harbinet.Billing;

namespace Harbinet.IAP;

public sealed class IapInitializationException(InitializationFailureReason error) : Exception(error.ToString())
{
    public InitializationFailureReason Error { get; } = error;
}

public sealed class PurchaseException(PurchaseFailureReason reason, Product product) : Exception(reason.ToString())
{
    public PurchaseFailureReason Reason { get; } = reason;

    public Product Product { get; } = product;
}
