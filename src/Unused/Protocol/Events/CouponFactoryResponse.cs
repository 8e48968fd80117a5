namespace Harbinet.Events;

public sealed class CouponFactoryResponse
{
    public bool success;
    public CouponFactoryDataContainer? data;
}
