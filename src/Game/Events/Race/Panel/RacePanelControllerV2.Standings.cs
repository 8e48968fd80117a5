using static Harbinet.Events.HeaderData;

namespace Harbinet.Events;

// The clubs in their order, and how the own one passes others.
public sealed partial class RacePanelControllerV2 : IRecyclingListDelegate
{
    const double TakeOverTime = 0.4, TakeOverSound = 1.9;

    public RecyclingList standings = null!;
    public Element headerTemplate = HeaderViewCell.Build(), opponentTemplate = OpponentViewCell.Build(),
        playerTemplate = OpponentViewCell.BuildOwn();

    /// <summary>Lies over the list, within its window.</summary>
    public Transform front = null!;

    readonly List<HorseRaceData> rows = [];
    bool isOvertaking;

    public IReadOnlyList<HorseRaceData> Rows => rows;

    public void FillWithRace(Race race)
    {
        var (clubs, league) = (race.GetLeaderboard(), race.LeagueConfig);
        var promotions = league?.numPromotions ?? 0;
        var relegations = league?.numRelegations ?? 0;
        var prizes = league?.vgPrizes.Length ?? 0;
        var id = league?.id ?? 0;
        var highest = Race.hrConfig.GetMaxLeague();
        rows.Clear();
        rows.Add(new HeaderData(id == highest ? "horse_race_winning_clubs" : "horse_race_club_promotion", true, ArrowIndicatorType.Up,
            id != highest && promotions != 0));
        var section = ArrowIndicatorType.Up;
        for (var place = 0; place < clubs.Count; place++)
        {
            var indicator = GetIndicatorForPosition(place, promotions, clubs.Count - relegations - 1, prizes, id, highest);
            if (indicator != section && indicator != ArrowIndicatorType.Up)
                rows.Add(new HeaderData(indicator == ArrowIndicatorType.Down ? "horse_race_club_demotion" : "horse_race_club_stalemate",
                    false, indicator, true));
            section = indicator;
            // A prize alone leads nowhere.
            var shown = indicator == ArrowIndicatorType.Up && promotions == 0 ? ArrowIndicatorType.None : indicator;
            var club = clubs[place].Item1;
            rows.Add(club.id != ClubId
                ? new OpponentData(club, shown, clubs[0].Item2, Race.BundleConfig)
                : new PlayerData(club, shown, clubs[0].Item2, Race.BundleConfig)
                {
                    NextScore = rows.OfType<OpponentData>().LastOrDefault()?.ScoreToBeat ?? PlayerData.NoTarget, OnTakeOver = OnTakeOver,
                    Given = header.CompulsiveDonation,
                });
        }

        leagueText.Text = league?.locKey.GetLocalization() ?? "";
        standings.Delegate = this;
    }

    /// <param name="position">From 0 on.</param>
    /// <param name="demotion">The last place that stays.</param>
    public static ArrowIndicatorType GetIndicatorForPosition(
        int position, int promotion, int demotion, int prizes, int league, int highestLeague) =>
        (position < promotion && league < highestLeague) || (promotion == 0 && position < prizes) ? ArrowIndicatorType.Up
        : (position >= promotion && position <= demotion) || league < 1 ? ArrowIndicatorType.None
        : ArrowIndicatorType.Down;

    public int GetCellCount(RecyclingList list) => rows.Count;

    public float GetCellSize(RecyclingList list, int dataIndex) => SizeOf(rows[dataIndex]);

    public RecyclingCell GetCell(RecyclingList list, int dataIndex, int cellIndex)
    {
        var cell = list.GetCell<HorseRaceViewCell>(rows[dataIndex] switch
        {
            HeaderData => headerTemplate,
            PlayerData => playerTemplate,
            _ => opponentTemplate,
        });
        if (cell is PlayerViewCell own)
            header.SetPlayerViewCell(own);
        cell.Rest();
        cell.SetData(rows[dataIndex]);
        return cell;
    }

    /// <summary>The own club counts what the player gives at once, whether its row is in view or not.</summary>
    public void OnHorseFed(int units)
    {
        if (rows.Find(static row => row is PlayerData) is PlayerData own)
            own.Given += units;
    }

    /// <summary>The own club has passed the one before it, and with it all others of its kind that have the same score.</summary>
    public void OnTakeOver()
    {
        var own = rows.FindIndex(static row => row is PlayerData);
        var passed = ClubBefore(own);
        if (isOvertaking || passed < 0)
            return;
        isOvertaking = true;
        var first = (OpponentData)rows[passed];
        for (var next = ClubBefore(passed);
             next >= 0 && rows[next] is OpponentData club && (club.Score, club.ScoreToBeat) == (first.Score, first.ScoreToBeat);
             next = ClubBefore(passed))
            passed = next;

        var (player, loser) = ((PlayerData)rows[own], (OpponentData)rows[passed]);
        player.ChangePlaces(loser);
        (rows[own], rows[passed]) = (loser, player);
        player.NextScore = ClubBefore(passed) is >= 0 and var target ? ((OpponentData)rows[target]).ScoreToBeat : PlayerData.NoTarget;
        _forceUpdateAfterDonation = true;

        // The list has the new order from now on; the rows are seen to come from where they stood.
        standings.ReloadData();
        var way = rows.GetRange(passed, own - passed).Sum(SizeOf);
        CellOf(player)?.SlideFrom(-way, TakeOverTime, front);
        CellOf(loser)?.SlideFrom(way, TakeOverTime, front: null);
        FXController.Instance?.PlaySoundSparingly(SoundId.overtake, TakeOverSound);
        CenterScroll();
        Tweens.Call(TakeOverTime, () =>
        {
            isOvertaking = false;
            if (this.IsPresent())
                TellTarget();
        });
    }

    /// <summary>The own row passes the next club at once if it can: it may have come into view only after the player had fed.</summary>
    void TellTarget()
    {
        if (standings.ActiveCells.OfType<PlayerViewCell>().FirstOrDefault() is { Data: PlayerData own } row)
            row.SetNewTargetScore(own.NextScore);
    }

    float SizeOf(HorseRaceData row) =>
        standings.AnyCell<HorseRaceViewCell>(row is HeaderData ? headerTemplate : opponentTemplate).CellHeigth;

    int ClubBefore(int index) => rows.FindLastIndex(Math.Max(0, index - 1), Math.Max(0, index), static row => row is OpponentData);

    OpponentViewCell? CellOf(OpponentData club) =>
        standings.ActiveCells.OfType<OpponentViewCell>().FirstOrDefault(cell => cell.Data == club);
}
