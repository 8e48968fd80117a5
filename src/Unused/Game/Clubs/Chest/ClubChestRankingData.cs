namespace Harbinet.Club;

/// <summary>Rows of a list that the chest had; nothing shows them.</summary>
public sealed class ClubChestRankingData : Social.BaseScrollData;
