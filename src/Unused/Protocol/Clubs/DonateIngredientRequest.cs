namespace Harbinet.Club;

public sealed record DonateIngredientRequest(string donationId = "");
