using Harbinet.App;
using Harbinet.Competition;
using Harbinet.Engine;
using Zivazo;

namespace LeaderboardsPanel;

public sealed class LeaderboardSceneController : PanelSceneController, IRecyclingListDelegate
{
    public const string SceneName = "LeaderboardsScenePanel";

    public RecyclingList clubScroll = null!;
    public PersonalLeaderboardCell personalCell = null!, personalFirstCell = null!, yourPersonalCell = null!;
    public SceneObject yourPersonalPosition = null!, empty = null!;
    public TextLabel leaderboardTitle = null!;

    List<PersonalLbEntry> personalLbList = [];
    LeaderboardData leaderboardData = new();
    LeaderboardFillingArgs? yourPlacement;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        if (context is not LeaderboardContext shown)
            return;
        (leaderboardData, yourPlacement) = (shown.data, shown.args);
        leaderboardTitle.Text = leaderboardData.leaderboard_inside_title_key.GetLocalization();
        CallLeaderboardData(leaderboardData);
    }

    public int GetCellCount(RecyclingList list) => personalLbList.Count;

    public float GetCellSize(RecyclingList list, int dataIndex) => dataIndex == 0 ? PersonalLeaderboardCellWithTop.TopHeight : PersonalLeaderboardCell.Height;

    public RecyclingCell GetCell(RecyclingList list, int dataIndex, int cellIndex)
    {
        var cell = (PersonalLeaderboardCell)list.GetCell(dataIndex == 0 ? personalFirstCell : personalCell);
        cell.SetData(personalLbList[dataIndex], leaderboardData);
        return cell;
    }

    void CallLeaderboardData(LeaderboardData data) =>
        ServerEventHandler.GetEvent<Leaderboard_GetLeaderboardEventDataInput, Leaderboard_GetLeaderboardEventDataOutput>(this).Then(answer =>
        {
            personalLbList = answer.LeaderboardData?.PersonalData ?? [];
            clubScroll.Delegate = this;
            empty.SetActive(personalLbList.Count == 0);
            ActivatePersonalYourPositionCell();
        }).Send(new() { LeaderboardId = data._id });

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
            rank = yourPlacement!.position, score = yourPlacement.score, id = own.UserId, userName = own.Username, avatarId = own.AvatarId ?? "",
            clubName = own.MyClub.name is { Length: > 0 } club ? club : PersonalLbEntry.NotInClub, division = own.Division, league = own.Grade,
        }, leaderboardData);
    }
}
