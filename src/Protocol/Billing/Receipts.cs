using Harbinet.Foundation;

namespace Harbinet.IAP;

/// <summary>The outermost of a receipt's three layers, each of which holds the next as JSON text.</summary>
public sealed class EnginePurchaseReceipt
{
    public string? Store;
    public string? TransactionID;
    public string? Payload;
}

public sealed class PlatformStoreReceipt
{
    public string? json;

    public PlatformStoreReceiptJson? Json => string.IsNullOrEmpty(json) ? null : RecordJson.Read<PlatformStoreReceiptJson>(json);
}

/// <summary>What a receipt says: which order paid which product, for which of the server's transactions.</summary>
public sealed class PlatformStoreReceiptJson
{
    public string? orderId;
    public string? productId;
    public string? transactionId;

    /// <exception cref="FormatException">The text is no receipt.</exception>
    public static PlatformStoreReceiptJson Read(string? receipt)
    {
        try
        {
            var payload = RecordJson.Read<EnginePurchaseReceipt>(receipt ?? "")?.Payload;
            if (RecordJson.Read<PlatformStoreReceipt>(payload ?? "")?.Json is { orderId.Length: > 0 } order)
                return order;
        }
        catch (System.Text.Json.JsonException error)
        {
            throw new FormatException("The receipt is not JSON.", error);
        }

        throw new FormatException("The receipt names no order.");
    }

    public string ToReceipt(string store) => RecordJson.Write(new EnginePurchaseReceipt
    {
        Store = store,
        TransactionID = orderId,
        Payload = RecordJson.Write(new PlatformStoreReceipt { json = RecordJson.Write(this) }),
    });
}
