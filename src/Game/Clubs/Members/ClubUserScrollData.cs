using Harbinet.DataModel.Implementation;
using Harbinet.Social;

namespace Harbinet.Club;

/// <summary>A member in a list. The derived classes only choose another cell.</summary>
public class ClubUserScrollData(
    ClubMemberData member, bool canBeRemoved, ISceneContext? previousSceneContext, int contribution = 0, bool top3Contributor = false)
    : BaseScrollData
{
    public readonly string id = member.id, name = member.displayName, type = member.type;
    public readonly int division = member.division;
    public readonly bool online = member.online, leavePage, canBeRemoved = canBeRemoved;
    public readonly ExternalIds? social = member.social;

    /// <summary>Where the member's profile leads back to.</summary>
    public readonly ISceneContext? previousSceneContext = previousSceneContext;

    /// <summary>The victories for this week's chest; negative for whoever has no part in it.</summary>
    public readonly int contribution = contribution;

    public bool top3Contributor = top3Contributor;

    public string MonthlyPassEndDate => member.monthlyPassEndDate;

    public string ExtraMonthlyPassEndDate => member.extraMonthlyPassEndDate;

    public string AvatarId => member.avatarId;

    /// <summary>There is no profile to open.</summary>
    public bool DisableLink => member.isIncomplete;

    public RuzuraDeze User { get; } = member.GetUser();

    public ClubTitle title => member.Title;
}

/// <summary>With what the member has done for the chest.</summary>
public sealed class ClubUserContributionData(
    ClubMemberData member, bool canBeRemoved, ISceneContext? previousSceneContext, int contribution = 0, bool top3Contributor = false)
    : ClubUserScrollData(member, canBeRemoved, previousSceneContext, contribution, top3Contributor);

/// <summary>With a menu of what the player may do to the member.</summary>
public sealed class ClubUserBaloonData(
    ClubMemberData member, bool canBeRemoved, ISceneContext? previousSceneContext, int contribution, bool top3Contributor,
    ClubPopupController.CreateBaloonEvent baloonEvent, BaloonButtonAction[] buttonActions)
    : ClubUserScrollData(member, canBeRemoved, previousSceneContext, contribution, top3Contributor)
{
    public readonly ClubPopupController.CreateBaloonEvent baloonEvent = baloonEvent;
    public readonly BaloonButtonAction[] buttonActions = buttonActions;
}
