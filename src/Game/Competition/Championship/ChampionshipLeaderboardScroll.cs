using Harbinet.Players;

namespace Harbinet.Competition;

public interface IChampionshipLeaderboardCell;

/// <param name="PlayerRank">Counts from 1.</param>
/// <param name="PlayerGrade">Whose prizes and pictures the row takes.</param>
public sealed record ChampionshipLeaderboardPlayerCell(
    int PlayerRank, int PlayerGrade, LeaderboardEntry PlayerEntry, bool WithProfileButton, bool IsGlobalEntry)
    : IChampionshipLeaderboardCell;

/// <summary>The line below which a grade is kept, or lost.</summary>
public sealed record ChampionshipLeaderboardPromotionDemotionCell(LeagueChange LeagueChange, int InvolvedUserNumber)
    : IChampionshipLeaderboardCell;

/// <summary>The rows of every championship list: a running group, one that is over, or the best of a grade.</summary>
public sealed class ChampionshipLeaderboardScroll : Component, IRecyclingListDelegate
{
    public RecyclingList list = null!;
    public Element championshipCellView = ChampionshipPlayerCellView.Build();
    public Element championshipPromotionCellView = ChampionshipGradeChangeCellView.Build(isUp: true);
    public Element championshipDemotionCellView = ChampionshipGradeChangeCellView.Build(isUp: false);

    readonly List<IChampionshipLeaderboardCell> championshipCells = [];

    public static Element Build(Action<ChampionshipLeaderboardScroll> take) => Driven<ChampionshipLeaderboardScroll>(scroll =>
    {
        take(scroll);
        return Area(
            ScrollView(Axis.Vertical, 0).With<RecyclingList>(it => (scroll.list, it.Spacing) = (it, Theme.ButtonGap)).WithScrollbar());
    });

    /// <summary>A group, with the lines between its zones. It opens at the player's own place.</summary>
    public void Init(LeaderboardEntry[] leaderboardEntries, int promotionIndex, int demotionIndex, bool withProfileButton)
    {
        championshipCells.Clear();
        SetupLeaderboardData(leaderboardEntries, promotionIndex, demotionIndex, withProfileButton);
        list.Delegate = this;
        list.JumpToDataIndex(
            championshipCells.FindIndex(static cell =>
                cell is ChampionshipLeaderboardPlayerCell player && player.PlayerEntry.UserId == ServiceLocator.UserId),
            viewOffset: 0.5f, cellOffset: 0.5f);
    }

    /// <summary>The best of a grade.</summary>
    public void Init(LeaderboardEntry[] leaderboardEntries, UserGradeConfig.Grade gradeSelected, bool withProfileButton)
    {
        championshipCells.Clear();
        championshipCells.AddRange(leaderboardEntries.Select((entry, index) =>
            new ChampionshipLeaderboardPlayerCell(index + 1, gradeSelected.id, entry, withProfileButton, IsGlobalEntry: true)));
        list.Delegate = this;
        list.ReloadData(0);
    }

    public int GetCellCount(RecyclingList scroller) => championshipCells.Count;

    public float GetCellSize(RecyclingList scroller, int dataIndex) =>
        championshipCells[dataIndex] is ChampionshipLeaderboardPlayerCell
            ? ChampionshipPlayerCellView.Height
            : ChampionshipGradeChangeCellView.Height;

    public RecyclingCell GetCell(RecyclingList scroller, int dataIndex, int cellIndex)
    {
        if (championshipCells[dataIndex] is ChampionshipLeaderboardPlayerCell player)
        {
            var row = scroller.GetCell<ChampionshipPlayerCellView>(championshipCellView);
            row.SetData(player);
            return row;
        }

        var line = (ChampionshipLeaderboardPromotionDemotionCell)championshipCells[dataIndex];
        var divider = scroller.GetCell<ChampionshipGradeChangeCellView>(
            line.LeagueChange == LeagueChange.Promoted ? championshipPromotionCellView : championshipDemotionCellView);
        divider.SetData(line);
        return divider;
    }

    void SetupLeaderboardData(LeaderboardEntry[] entries, int promotionIndex, int demotionIndex, bool withProfileButton)
    {
        var grade = ServiceLocator.RuzuraDeze?.Grade ?? 0;
        for (var i = 0; i < entries.Length; i++)
        {
            championshipCells.Add(new ChampionshipLeaderboardPlayerCell(i + 1, grade, entries[i], withProfileButton, IsGlobalEntry: false));
            var change = entries[i].Change;
            var endsZone = i + 1 < entries.Length
                ? entries[i + 1].Change != change && entries[i + 1].Change != LeagueChange.Promoted
                : change == LeagueChange.Promoted;
            if (endsZone)
                AddDivisor(change, promotionIndex, demotionIndex);
        }
    }

    void AddDivisor(LeagueChange change, int promotionIndex, int demotionIndex)
    {
        if (change == LeagueChange.Promoted && promotionIndex >= 1)
            championshipCells.Add(new ChampionshipLeaderboardPromotionDemotionCell(LeagueChange.Promoted, promotionIndex));
        if (change == LeagueChange.Mainteined && demotionIndex >= 1)
            championshipCells.Add(new ChampionshipLeaderboardPromotionDemotionCell(LeagueChange.Relegated, demotionIndex));
    }
}
