using Harbinet.Sorvel.Clubs;

namespace Harbinet.Club;

/// <summary>
/// Holds the player's club, and does for the screens whatever is to be done with clubs. It asks nobody whether the player may: the
/// server does, and its refusal is an answer like others.
/// </summary>
public sealed partial class ClubManager : Component
{
    /// <summary>Tells that the player has another club, or none; not that something in it has changed.</summary>
    public Action<ZivazoClubData?>? ClubDataChangedEvent;

    bool isLeaving;

    /// <summary>None while the player has no club, or it isn't loaded.</summary>
    public ZivazoClubData? clubData { get; private set; }

    public ClubReloadEvent reloadEvent => ServiceLocator.ClubReloadEvent;

    public ZivazoClubData? MyClubData
    {
        get => clubData;
        set
        {
            ClubDataChangedEvent?.Invoke(value);
            clubData = value;
            ServiceLocator.RuzuraDeze?.ClubUpdate(value?.id ?? "", value?.name ?? "");
        }
    }

    public bool IsMyClubExistent => !string.IsNullOrWhiteSpace(clubData?.id);

    public bool HasDailyMessage => !string.IsNullOrWhiteSpace(DailyMessage);

    public string? DailyMessage => clubData?.message;

    static ISorvelClubs Clubs => Services.Get<ISorvelClubs>();

    static string MyClubId => ServiceLocator.RuzuraDeze is { IsInClub: true } me ? me.MyClub.id! : "";

    /// <summary>At the start of the game.</summary>
    public async Task FirstReloadClub()
    {
        await ReloadClub(userDetails: true);
        Listen();
    }

    public async Task ReloadClub(bool userDetails, Action? callback = null, bool showOverlay = false)
    {
        ClubsGetClubBaseDataOutput answer;
        try
        {
            answer = await ServerEventHandler.CallEventAsync<ClubsGetClubBaseDataInput, ClubsGetClubBaseDataOutput>(
                new() { details = userDetails }, showBlackOverlay: showOverlay);
        }
        finally
        {
            renewal = null;
        }

        ReloadAfterClubOperation(answer.club);
        if (IsMyClubExistent)
        {
            await ServiceLocator.UserManager!.SubscribeUsersStatus([.. clubData!.MemberIds]);
            SubscribedClubs.Forget();
            await LoadChest();
        }

        callback?.Invoke();
    }

    /// <summary>Takes the player's club as the server has it.</summary>
    public void ReloadAfterClubOperation(ClubData? club)
    {
        if (string.IsNullOrEmpty(club?.id))
            MyClubData = null;
        else if (clubData is { } own && own.id == club.id)
        {
            own.FillFromSorvelClub(club);
            ServiceLocator.RuzuraDeze?.ClubUpdate(own.id, own.name);
        }
        else
            ClubCreated(club);
    }

    /// <summary>
    /// Takes the club of an answer. Only that there is no such club any more takes it away: any other refusal has changed nothing.
    /// </summary>
    public void ReloadAfterClubOperation(ClubsOperationResponse response)
    {
        if (response is { OperationCompleted: true, Club.id.Length: > 0 })
            ReloadAfterClubOperation(response.Club);
        else if (!response.OperationCompleted && response.ErrorCode is ClubsError.NOT_HAVE_CLUB or ClubsError.CLUB_IS_DEAD)
            MyClubData = null;
    }

    /// <summary>The wait until the player may ask for an ingredient again may run on from another club.</summary>
    public void ClubCreated(ClubData club)
    {
        MyClubData = new(club);
        LoadCooldowns().Forget();
    }

    public void ClubLeft() => MyClubData = null;

    /// <summary>Counts the player, too.</summary>
    public int OnlineMembersCount()
    {
        if (!IsMyClubExistent || ServiceLocator.UserManager is not { } users)
            return 1;
        return 1 + clubData!.MemberIds.Count(id => id != users.CurrentUser.UserId
            && users.UserStatusDictionary.GetValueOrDefault(id)?.Status is OnlineStatus.Ready or OnlineStatus.Playing);
    }

    /// <summary>
    /// Takes whoever is unknown for an owner, so it is for captions only; rights go by <see cref="ZivazoClubData.GetMemberRole"/>.
    /// </summary>
    public ClubTitle GetMemberTitle(string userId) =>
        Enum.TryParse<ClubTitle>(clubData?.Find(userId)?.type, ignoreCase: true, out var title) && Enum.IsDefined(title)
            ? title
            : ClubTitle.owner;
}
