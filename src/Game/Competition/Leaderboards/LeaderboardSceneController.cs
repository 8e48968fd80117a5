using Harbinet.ClubWars.CloudOps;
using Harbinet.Competition;
using static LeaderboardsPanel.ClubWarLeaderboardMemberViewCellEnum;

namespace LeaderboardsPanel;

public sealed class LeaderboardSceneController : PanelSceneController, IRecyclingListDelegate
{
    public const string SceneName = "LeaderboardsScenePanel";

    /// <summary>In the war of the clubs, a line above this row parts the best ten from the others.</summary>
    const int FirstOfTheOthers = 10;

    public RecyclingList clubScroll = null!;
    public Element personalCell = PersonalLeaderboardCell.Build<PersonalLeaderboardCell>(),
        personalFirstCell = PersonalLeaderboardCellWithTop.Build();
    public Element clubCell = ClubWarLeaderboardMemberViewCell.Build<ClubWarLeaderboardMemberViewCell>();
    public Element clubFirstCell = ClubWarLeaderboardMemberWithTopViewCell.Build();
    public PersonalLeaderboardCell yourPersonalCell = null!;
    public ClubWarLeaderboardMemberViewCell yourClubCell = null!;
    public SceneObject yourPersonalPosition = null!, yourClubPosition = null!, clubWarHeader = null!, empty = null!, failed = null!;
    public RectTransform listArea = null!;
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
        FillLeaderboard(leaderboardData, isClubWar);
        CallLeaderboardData(leaderboardData);
    }

    public void FillLeaderboard(LeaderboardData data, bool isClubWar)
    {
        leaderboardTitle.Text = data.leaderboard_inside_title_key.GetLocalization();
        clubWarHeader.SetActive(isClubWar);
    }

    public int GetCellCount(RecyclingList list) => IsOfClubs ? clubLbList.Count : personalLbList.Count;

    public float GetCellSize(RecyclingList list, int dataIndex) =>
        PositionOf(dataIndex) == Middle ? PersonalLeaderboardCell.Height : PersonalLeaderboardCellWithTop.TopHeight;

    public RecyclingCell GetCell(RecyclingList list, int dataIndex, int cellIndex)
    {
        if (IsOfClubs)
            return GetClubCell(list, dataIndex);
        var position = PositionOf(dataIndex);
        var cell = list.GetCell<PersonalLeaderboardCell>(position == Middle ? personalCell : personalFirstCell);
        cell.SetData(personalLbList[dataIndex], leaderboardData, position);
        return cell;
    }

    ClubWarLeaderboardMemberViewCellEnum PositionOf(int row) =>
        row == 0 ? First : row == FirstOfTheOthers && isClubWar && !IsOfClubs ? Eleven : Middle;

    bool IsOfClubs => leaderboardData.LeaderboardType == LeaderboardType.Club;

    ClubWarLeaderboardMemberViewCell GetClubCell(RecyclingList list, int dataIndex)
    {
        var position = PositionOf(dataIndex);
        var cell = list.GetCell<ClubWarLeaderboardMemberViewCell>(position == Middle ? clubCell : clubFirstCell);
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
        ServerEventHandler.GetEvent<Leaderboard_GetLeaderboardEventDataInput, Leaderboard_GetLeaderboardEventDataOutput>(this)
            .Then(answer =>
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
        var isPinned = ServiceLocator.RuzuraDeze is { } user && yourPlacement is { position: > 0 }
            && !personalLbList.Exists(row => row.id == user.UserId);
        Pin(yourPersonalPosition, isPinned);
        if (!isPinned)
            return;
        var own = ServiceLocator.RuzuraDeze!;
        yourPersonalCell.SetData(new()
        {
            rank = yourPlacement!.position, score = yourPlacement.score, id = own.UserId,
            userName = own.Username, avatarId = own.AvatarId ?? "", social = own.SocialNetworks ?? new(),
            clubName = own.MyClub.name is { Length: > 0 } club ? club : PersonalLbEntry.NotInClub,
            division = own.Division, league = own.Grade,
            monthlyPassEndDate = own.MonthlyPassEndDate ?? "", extraMonthlyPassEndDate = own.ExtraMonthlyPassEndDate ?? "",
        }, leaderboardData, Middle);
    }

    /// <summary>The same for the player's club, except in the war.</summary>
    void ActivateClubYourPositionCell()
    {
        var club = ServiceLocator.ClubManager.clubData;
        var isPinned = !isClubWar && club is not null && yourPlacement is { position: > 0 } && !clubLbList.Exists(row => row.id == club.id);
        Pin(yourClubPosition, isPinned);
        if (!isPinned)
            return;
        yourClubCell.SetData(new()
        {
            rank = yourPlacement!.position, score = yourPlacement.score, id = club!.id,
            name = club.name, logo = club.logo, xrStars = club.xr_stars,
        }, leaderboardData, Middle, isClubWar: false);
        yourClubCell.HighlightCell();
    }

    /// <summary>The list ends above the pinned row.</summary>
    void Pin(SceneObject row, bool isPinned)
    {
        row.SetActive(isPinned);
        listArea.OffsetMin = listArea.OffsetMin with { Y = isPinned ? 178 : 38 };
    }
}
