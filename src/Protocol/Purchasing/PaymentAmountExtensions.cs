using Zivazo;

namespace Harbinet.Sorvel.Purchasing;

/// <summary>A cost's kind is the beginning of its id.</summary>
public static class PaymentAmountExtensions
{
    public enum PaymentType { Currency, Item, IAP, Video, Free }

    public static bool IsCurrency(this BaseAmount? cost) => Begins(cost, "currency");

    public static bool IsItem(this BaseAmount? cost) => Begins(cost, "item");

    public static bool IsIap(this BaseAmount? cost) => Begins(cost, "iap");

    public static bool IsVideo(this BaseAmount? cost) => Begins(cost, "video");

    public static bool IsFree(this BaseAmount? cost) => string.IsNullOrEmpty(cost?.id) || Begins(cost, "free");

    public static PaymentType GetPaymentType(this BaseAmount? cost) =>
        cost.IsCurrency() ? PaymentType.Currency
        : cost.IsItem() ? PaymentType.Item
        : cost.IsIap() ? PaymentType.IAP
        : cost.IsVideo() ? PaymentType.Video
        : PaymentType.Free;

    /// <summary>The product that these costs stand for, when they are a single "iap.PRODUCT".</summary>
    public static string? ProductId(this IReadOnlyList<PaymentAmount> costs) =>
        costs is [{ id: { } id }] && id.Split('.') is ["iap", var product] ? product : null;

    static bool Begins(BaseAmount? cost, string kind) => cost?.id?.StartsWith(kind, StringComparison.Ordinal) == true;
}
