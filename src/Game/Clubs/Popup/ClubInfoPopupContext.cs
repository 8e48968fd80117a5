namespace Harbinet.Club;

/// <summary>What "ClubInfoPopup" shows.</summary>
public sealed record ClubInfoPopupContext(ZivazoClubData clubData, bool isMyClub, bool canLeaveClub = true) : ISceneContext;
