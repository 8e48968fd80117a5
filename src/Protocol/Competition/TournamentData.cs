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

/// <summary>What <see cref="TournamentData"/> and the remote configuration's form of a tournament have in common.</summary>
public abstract class TournamentSettings : ConfigObject, ITournamentConfig
{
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

    public abstract string Id { get; }
    public abstract TimeWindow? TimeWindow { get; set; }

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
    public bool CanBuyCoupon => canBuyCoupon;
    public bool InvitesFriends => canPlayWithFriends != 0;
}

/// <summary>A tournament on offer, and where the player stands in it.</summary>
public sealed class TournamentData : TournamentSettings
{
    public const string TimeMachine = "TIMEMACHINE";

    public string id = "";
    public string tournamentId = "";
    public PlayerTournament? playerTournament;
    public TimeWindow? timeWindow;

    public override string Id => id;
    public override TimeWindow? TimeWindow { get => timeWindow; set => timeWindow = value; }
    public string TournamentId => tournamentId;

    // It comes with the player's list, not with the configuration, so it has none of the marks by which that is compared.
    public override bool Equals(object? obj) => ReferenceEquals(this, obj);

    public override int GetHashCode() => id.GetHashCode(StringComparison.Ordinal);
}

/// <summary>Where the player stands in a tournament.</summary>
public sealed class PlayerTournament
{
    /// <summary>A match whose result the game doesn't know yet. The server sends it only for one on the player's other device.</summary>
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

    public PlayerTournament WithOpenMatch()
    {
        var copy = (PlayerTournament)MemberwiseClone();
        copy.results += Open;
        return copy;
    }
}

public sealed class PlayerTournamentTurn
{
    /// <summary>Teams in the order of the bracket.</summary>
    public int[] turn = [];

    public int[] Turn => turn;
}
