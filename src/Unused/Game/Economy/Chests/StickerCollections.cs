namespace Harbinet.Economy;

/// <summary>A collection of stickers, and the prize for completing it.</summary>
public sealed record Serialization_CardCollectionConfig(string _id, string type, string redeemPrize, int weight, CollectionCard[] cards)
{
    public string GetCollectionLocKey => $"card_collection_{_id}";
}

public sealed record CollectionCard(string _id, int weight)
{
    public string GetCollectionCardLocKey => $"card_collection_{_id}";
}
