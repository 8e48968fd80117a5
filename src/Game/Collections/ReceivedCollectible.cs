namespace Harbinet.Economy;

/// <summary>A sticker that the player has been given.</summary>
public sealed record ReceivedCollectible(string collection, string collectible);
