using Harbinet.App;
using Harbinet.ClubWars.CloudOps;
using Harbinet.Competition;
using Harbinet.Engine;
using Zivazo;

namespace LeaderboardsPanel;

public sealed class LeaderboardSceneController : PanelSceneController, IRecyclingListDelegate
{
    public const string SceneName = "LeaderboardsScenePanel";

    public RecyclingList clubScroll = null!;
    public PersonalLeaderboardCell personalCell = null!, personalFirstCell = null!, yourPersonalCell = null!;
    public ClubWarLeaderboardMemberViewCell clubCell = null!, clubFirstCell = null!, yourClubCell = null!;
    public SceneObject yourPersonalPosition = null!, yourClubPosition = null!, empty = null!, failed = null!;
    public TextLabel leaderboardTitle = null!;

    List<PersonalLbEntry> personalLbList = [];
    List<ClubWarGlobalLbEntry> clubLbList = [];
    bool isClubWar;
    LeaderboardData leaderboardData = new();
    LeaderboardFillingArgs? yourPlacement;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        if (context is not LeaderboardContext shown)
            return;
        (leaderboardData, yourPlacement, isClubWar) = (shown.data, shown.args, shown.isClubWar);
        leaderboardTitle.Text = leaderboardData.leaderboard_inside_title_key.GetLocalization();
        CallLeaderboardData(leaderboardData);
    }

    public int GetCellCount(RecyclingList list) => IsOfClubs ? clubLbList.Count : personalLbList.Count;

    public float GetCellSize(RecyclingList list, int dataIndex) => dataIndex == 0 ? PersonalLeaderboardCellWithTop.TopHeight : PersonalLeaderboardCell.Height;

    public RecyclingCell GetCell(RecyclingList list, int dataIndex, int cellIndex)
    {
        if (IsOfClubs)
            return GetClubCell(list, dataIndex);
        var cell = (PersonalLeaderboardCell)list.GetCell(dataIndex == 0 ? personalFirstCell : personalCell);
        cell.SetData(personalLbList[dataIndex], leaderboardData);
        return cell;
    }

    bool IsOfClubs => leaderboardData.LeaderboardType == LeaderboardType.Club;

    ClubWarLeaderboardMemberViewCell GetClubCell(RecyclingList list, int dataIndex)
    {
        var cell = (ClubWarLeaderboardMemberViewCell)list.GetCell(dataIndex == 0 ? clubFirstCell : clubCell);
        var position = dataIndex == 0 ? ClubWarLeaderboardMemberViewCellEnum.First : ClubWarLeaderboardMemberViewCellEnum.Middle;
        cell.SetData(clubLbList[dataIndex], leaderboardData, position, isClubWar);
        cell.HighlightCell();
        return cell;
    }

    public void Retry()
    {
        failed.SetActive(false);
        CallLeaderboardData(leaderboardData);
    }

    void CallLeaderboardData(LeaderboardData data) =>
        ServerEventHandler.GetEvent<Leaderboard_GetLeaderboardEventDataInput, Leaderboard_GetLeaderboardEventDataOutput>(this).Then(answer =>
        {
            (personalLbList, clubLbList) = (answer.LeaderboardData?.PersonalData ?? [], answer.LeaderboardData?.ClubData ?? []);
            clubScroll.Delegate = this;
            empty.SetActive(GetCellCount(clubScroll) == 0);
            if (IsOfClubs)
                ActivateClubYourPositionCell();
            else
                ActivatePersonalYourPositionCell();
        }).Catch(_ => failed.SetActive(true)).Send(new() { LeaderboardId = data._id });

    /// <summary>Pins the own row when the player has a place below those that were sent.</summary>
    void ActivatePersonalYourPositionCell()
    {
        var isPinned = ServiceLocator.RuzuraDeze is { } user && yourPlacement is { position: > 0 } && !personalLbList.Exists(row => row.id == user.UserId);
        yourPersonalPosition.SetActive(isPinned);
        if (!isPinned)
            return;
        var own = ServiceLocator.RuzuraDeze!;
        yourPersonalCell.SetData(new()
        {
            rank = yourPlacement!.position, score = yourPlacement.score, id = own.UserId, userName = own.Username, avatarId = own.AvatarId ?? "", social = own.SocialNetworks ?? new(),
            clubName = own.MyClub.name is { Length: > 0 } club ? club : PersonalLbEntry.NotInClub, division = own.Division, league = own.Grade,
            monthlyPassEndDate = own.MonthlyPassEndDate ?? "", extraMonthlyPassEndDate = own.ExtraMonthlyPassEndDate ?? "",
        }, leaderboardData);
    }

    /// <inheritdoc cref="ActivatePersonalYourPositionCell"/>
    void ActivateClubYourPositionCell()
    {
        var club = ServiceLocator.ClubManager.clubData;
        var isPinned = club is not null && yourPlacement is { position: > 0 } && !clubLbList.Exists(row => row.id == club.id);
        yourClubPosition.SetActive(isPinned);
        if (!isPinned)
            return;
        yourClubCell.SetData(new()
        {
            rank = yourPlacement!.position, score = yourPlacement.score, id = club!.id, name = club.name, logo = club.logo, xrStars = club.xr_stars,
        }, leaderboardData, ClubWarLeaderboardMemberViewCellEnum.Middle, isClubWar);
        yourClubCell.HighlightCell();
    }
}
