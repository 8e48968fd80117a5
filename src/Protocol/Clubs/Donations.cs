namespace Harbinet.Sorvel.Donations;

/// <summary>A request for an ingredient, with what has been given.</summary>
public sealed class DonationData;
