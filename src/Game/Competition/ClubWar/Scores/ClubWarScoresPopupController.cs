using Harbinet.TowerClubWar.Server;

namespace Harbinet.ClubWarTower;

/// <summary>The members of both clubs by the swords that they have thrown, one club at a time.</summary>
public sealed class ClubWarScoresPopupController : PopupSceneController, IRecyclingListDelegate
{
    public const string SceneName = "TowerClubWarClubScoresPopup", ShadowSceneName = "ShadowWarClubScoresPopup";

    public RecyclingList scoresScroll = null!;
    public Element cell = ClubWarTowerScoreViewCell.Build();

    /// <summary>Seen while a club has nobody.</summary>
    public SceneObject emptyNote = null!;

    IReadOnlyList<TowerClubWarLeaderboardData> yourScoresData = [], otherScoresData = [];

    public bool YourClubSelected
    {
        get;
        set
        {
            field = value;
            scoresScroll.ReloadData(0);
            emptyNote.SetActive(Shown.Count == 0);
        }
    } = true;

    IReadOnlyList<TowerClubWarLeaderboardData> Shown => YourClubSelected ? yourScoresData : otherScoresData;

    public override void SetContext(ISceneContext? sceneContext)
    {
        base.SetContext(sceneContext);
        if (sceneContext is not ClubWarSceneContext context)
            throw new InvalidOperationException("Missing context");
        LoadClubData(context.DataModel);
        scoresScroll.Delegate = this;
        YourClubSelected = true;
    }

    public void LoadClubData(IClubWarDataModel dataModel)
    {
        if (dataModel.Leaderboards is not { } leaderboards)
            return;
        (yourScoresData, otherScoresData) = (Sorted(leaderboards.playerClubLeaderbords), Sorted(leaderboards.enemyClubLeaderboard));
    }

    public int GetCellCount(RecyclingList list) => Shown.Count;

    public float GetCellSize(RecyclingList list, int dataIndex) => ClubWarTowerScoreViewCell.Height;

    public RecyclingCell GetCell(RecyclingList list, int dataIndex, int cellIndex)
    {
        var row = list.GetCell<ClubWarTowerScoreViewCell>(cell);
        row.SetData(Shown[dataIndex], YourClubSelected);
        return row;
    }

    static TowerClubWarLeaderboardData[] Sorted(IReadOnlyList<TowerClubWarLeaderboardData> members) =>
        [.. members.OrderByDescending(static member => member.SwordsWon)
            .ThenBy(static member => member.name, StringComparer.CurrentCulture)];
}
