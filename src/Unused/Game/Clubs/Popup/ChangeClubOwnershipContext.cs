namespace Harbinet.Club;

/// <summary>Nothing reads it: the popup is about the player's own club.</summary>
public sealed record ChangeClubOwnershipContext(ZivazoClubData clubData) : ISceneContext;
