namespace Harbinet.Billing;

public enum ProductType { Consumable, NonConsumable, Subscription }

/// <summary>Which product is meant: our id of it, and the billing's.</summary>
public sealed record ProductIdentity(string Id, string StoreSpecificId, ProductType Type = ProductType.Consumable);

/// <summary>What the billing tells of a product. The currency is an ISO 4217 code.</summary>
public sealed record ProductMetadata(
    decimal LocalizedPrice, string IsoCurrencyCode, string LocalizedTitle = "", string LocalizedDescription = "");

/// <summary>Something that is sold for real money, with the receipt of its last purchase.</summary>
public sealed class Product(ProductIdentity definition, ProductMetadata? metadata)
{
    public ProductIdentity Definition { get; } = definition;

    /// <summary>Null when the billing doesn't know the product.</summary>
    public ProductMetadata? Metadata { get; } = metadata;

    public bool AvailableToPurchase => Metadata is not null;

    public string? Receipt { get; set; }

    public string? TransactionId { get; set; }

    public bool HasReceipt => !string.IsNullOrEmpty(Receipt);

    public override string ToString() => Definition.Id;
}
