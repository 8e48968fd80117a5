namespace Harbinet.Club;

/// <summary>One to be chosen.</summary>
public sealed class ClubUserSelectionData(
    ClubMemberData member, bool canBeRemoved, ISceneContext? previousSceneContext, int contribution = 0, bool top3Contributor = false)
    : ClubUserScrollData(member, canBeRemoved, previousSceneContext, contribution, top3Contributor);
