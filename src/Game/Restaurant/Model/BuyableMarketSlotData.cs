namespace Harbinet.Restaurant;

/// <summary>A further box of the market that is for sale.</summary>
public sealed record BuyableMarketSlotData(int TokenCost, string VgShortCode, Action? CompletionAction = null);
