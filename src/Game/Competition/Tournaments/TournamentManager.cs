using Harbinet.Competition;

namespace Harbinet.Tournament;

public enum TournamentStatus
{
    /// <summary>There is no tournament.</summary>
    NONE = 0,

    /// <summary>The player's standing isn't known.</summary>
    UNDEFINED = 1,

    NOT_SUBSCRIBED = 2,
    SUBSCRIBED = 3,
    PLAYING = 4,
    LOST = 5,
    WON = 6,

    /// <summary>Won, and the prize is collected.</summary>
    REDEEMED = 7,
}

/// <summary>One tournament and where the player stands in it. It keeps its data when the list is loaded anew.</summary>
public partial class TournamentManager
{
    readonly ITournamentConfig? tournamentConfig;
    readonly GameTable? _table;
    readonly int maxNumOfMatches;
    bool loaded;
    PlayerTournament? playerTournament;

    public TournamentManager(TournamentData data)
    {
        (tournamentConfig, playerTournament) = (data, data.playerTournament);
        _table = ServiceLocator.GameTableCollection.Get(data.tableShortCode);
        maxNumOfMatches = (int)Math.Round(Math.Log2(Math.Max(1, data.teams)));
        loaded = true;
    }

    public ITournamentConfig Config => tournamentConfig!;

    public GameTable? GameTable => _table;

    public string TournamentID => loaded ? Config.Id : "";

    public string Title => Config.Title;

    public TournamentStatus Status
    {
        get
        {
            if (!IsActive)
                return TournamentStatus.NONE;
            if (!loaded || playerTournament is null)
                return TournamentStatus.UNDEFINED;
            if (!playerTournament.subscribed)
                return TournamentStatus.NOT_SUBSCRIBED;
            var results = playerTournament.results ?? "";
            return results.Length == 0 ? TournamentStatus.SUBSCRIBED
                : results.Contains(PlayerTournament.Lost) ? TournamentStatus.LOST
                : results.Length < maxNumOfMatches ? TournamentStatus.PLAYING
                : playerTournament.redeemed ? TournamentStatus.REDEEMED
                : TournamentStatus.WON;
        }
    }

    public bool IsReady => IsActive && loaded;

    /// <summary>There are settings; <see cref="TournamentRules"/> tells whether it can be played.</summary>
    public bool IsActive => tournamentConfig is not null;

    public bool CanPlayWithFriends => Config.CanPlayWithFriends();
    public string TournamentReward => Config.TournamentReward;
    public string CumulativePrize => Config.CumulativePrize;
    public bool IsCumulativePrizeActive => true;

    /// <summary>The defeats that raise the prize.</summary>
    public int CumulativeMultiplier => IsReady ? playerTournament?.numLosses ?? 0 : 0;

    public int MaxNumOfMatches => maxNumOfMatches;

    /// <summary>The columns of the bracket: the draw, and one for each round.</summary>
    public int MaxNumofTurns => maxNumOfMatches + 1;

    /// <summary>The rounds that were played since the draw; -1 while nothing is known.</summary>
    public int CurrentTurn => !IsReady ? -1 : playerTournament?.turns is { Length: > 0 } turns ? turns.Length - 1 : 0;

    public int MyTeamID => IsReady ? playerTournament?.team_id ?? -1 : -1;

    /// <summary>In coupons of the season.</summary>
    public long MatchCost => IsReady && _table is not null ? _table.SeasonalCouponCost : -1;

    public int WonCount => ServiceLocator.RuzuraDeze?.GetTournamentWon(TournamentID) ?? 0;

    /// <summary>The last match has begun, and its result hasn't come.</summary>
    public bool IsLastMatchIncomplete => HasToReload && Status is TournamentStatus.PLAYING or TournamentStatus.WON;

    public bool HasToReload => playerTournament?.results?.EndsWith(PlayerTournament.Open) == true;

    /// <summary>The prize waits. The status counts a final as won while its result hasn't come.</summary>
    public bool IsWon => Status == TournamentStatus.WON && !HasToReload;

    public bool IsUnderWay => Status is TournamentStatus.SUBSCRIBED or TournamentStatus.PLAYING || IsLastMatchIncomplete;

    /// <summary>The player isn't in it, or no longer.</summary>
    public bool NeedsSubscription => Status is TournamentStatus.NOT_SUBSCRIBED or TournamentStatus.LOST or TournamentStatus.REDEEMED;

    /// <summary>The teams that were left after so many rounds, in the order of the bracket.</summary>
    public int[]? GetTurn(int turnIndex) =>
        turnIndex >= 0 && turnIndex <= CurrentTurn ? playerTournament?.turns.ElementAtOrDefault(turnIndex)?.Turn : null;

    public void ReloadData(PlayerTournament data) => playerTournament = data;
}
