using Zivazo;

namespace Harbinet.Competition;

/// <summary>The settings of one tournament. What follows from them, such as its times, is the game's.</summary>
public interface ITournamentConfig
{
    string Id { get; }

    /// <summary>The cup that it awards; a draw changes it.</summary>
    string TrophyId { get; set; }

    string TableShortCode { get; }
    string TitleKey { get; }

    /// <summary>Its look, an asset of the tournaments' content pack.</summary>
    string BundleName { get; }

    /// <summary>The prize of the winner.</summary>
    string TournamentReward { get; }

    /// <summary>"TIMEMACHINE" for one whose cup is drawn.</summary>
    string Type { get; }

    /// <summary>The teams in the bracket.</summary>
    int Players { get; }

    int Cost { get; }

    /// <summary>Its level.</summary>
    int Stars { get; }

    /// <summary>The part of the prize that is paid once for each defeat.</summary>
    string CumulativePrize { get; }

    /// <summary>The prize whose amounts are the price of another draw.</summary>
    string TrophyChangeVG { get; }

    /// <summary>From its announcement until it is gone; the second phase is play.</summary>
    TimeWindow? TimeWindow { get; }

    bool CanBuyCoupon { get; }

    /// <summary>Matches may be played with friends.</summary>
    bool InvitesFriends { get; }
}

/// <summary>A tournament on offer, and where the player stands in it.</summary>
public sealed class TournamentData : ITournamentConfig
{
    public const string TimeMachine = "TIMEMACHINE";

    public string id = "";
    public string trophyId = "";
    public string tableShortCode = "";
    public string bundleName = "";
    public int teams;
    public int tournamentCost;
    public string titleKey = "";
    public string tournamentReward = "";
    public int stars;
    public int canPlayWithFriends;
    public string type = "";
    public string trophyChangeVG = "";
    public string cumulativePrize = "";
    public bool canBuyCoupon;
    public string tournamentId = "";
    public PlayerTournament? playerTournament;
    public TimeWindow? timeWindow;

    public string Id => id;
    public string TrophyId { get => trophyId; set => trophyId = value; }
    public string TableShortCode => tableShortCode;
    public string TitleKey => titleKey;
    public string BundleName => bundleName;
    public string TournamentReward => tournamentReward;
    public string Type => type;
    public int Players => teams;
    public int Cost => tournamentCost;
    public int Stars => stars;
    public string CumulativePrize => cumulativePrize;
    public string TrophyChangeVG => trophyChangeVG;
    public TimeWindow? TimeWindow => timeWindow;
    public bool CanBuyCoupon => canBuyCoupon;
    public bool InvitesFriends => canPlayWithFriends != 0;
    public string TournamentId => tournamentId;
}

/// <summary>Where the player stands in a tournament.</summary>
public sealed class PlayerTournament
{
    /// <summary>A match whose result the game doesn't know yet. The server never sends it.</summary>
    public const char Open = '-';

    public const char Lost = 'L';
    public const char Won = 'W';

    public bool subscribed;

    /// <summary>A letter for each round that was played.</summary>
    public string results = "";

    /// <summary>The player's own team in the bracket.</summary>
    public int team_id;

    /// <summary>The prize was collected.</summary>
    public bool redeemed;

    /// <summary>All defeats that count for the cumulative prize.</summary>
    public int numLosses;

    /// <summary>The draw, then who was left after each round.</summary>
    public PlayerTournamentTurn[] turns = [];
}

public sealed class PlayerTournamentTurn
{
    /// <summary>Teams in the order of the bracket.</summary>
    public int[] turn = [];

    public int[] Turn => turn;
}
