using Harbinet.Club;

namespace Harbinet.TowerClubWar.Server;

public interface ITowerClubWarClubData
{
    string Id { get; }
    string ClubName { get; }
    int Stars { get; }

    /// <summary>The club's league.</summary>
    int Division { get; }

    ClubLogoData ClubLogo { get; }
    IReadOnlyList<TowerClubWarLeaderboardData> Members { get; }

    /// <summary>The four towers, by their index.</summary>
    IReadOnlyList<TowerClubWarTowerStatus> TowersScores { get; }

    /// <param name="additionalShields">For each tower.</param>
    void AddShields(int[] additionalShields);
}

public sealed class TowerClubWarClubData : ITowerClubWarClubData
{
    public string id = "";
    public string name = "";
    public int league;
    public int stars;
    public ClubLogoData logo = new();
    public TowerClubWarTowerStatus[] towersScore = [];
    public TowerClubWarLeaderboardData[] members = [];

    public TowerClubWarClubData() { }

    public TowerClubWarClubData(string name, int league, int stars, ClubLogoData logo) =>
        (this.name, this.league, this.stars, this.logo) = (name, league, stars, logo);

    public string Id => id;
    public string ClubName => name;
    public int Stars => stars;
    public int Division => league;
    public ClubLogoData ClubLogo => logo;
    public IReadOnlyList<TowerClubWarLeaderboardData> Members => members;
    public IReadOnlyList<TowerClubWarTowerStatus> TowersScores => towersScore;

    public void AddShields(int[] additionalShields) => TowerClubWarTowerStatus.AddShields(towersScore, additionalShields);
}

/// <summary>What one side has done at one tower.</summary>
public sealed class TowerClubWarTowerStatus
{
    /// <summary>All swords thrown, also those that broke shields.</summary>
    public int swordsWon;

    public int swordsForScore;
    public int shieldsPurchased;

    /// <summary>The other club's shields that this side broke.</summary>
    public int shieldsBroken;

    internal static void AddShields(TowerClubWarTowerStatus[] towers, int[] shields)
    {
        foreach (var (tower, count) in towers.Zip(shields))
            tower.shieldsPurchased += count;
    }
}

/// <summary>A member of one of the clubs.</summary>
public class TowerClubWarPlayerMetadata
{
    public string id = "";
    public string name = "";
    public int division;

    /// <summary>The grade.</summary>
    public int league;

    /// <summary>Ids at the social networks, a JSON object inside a text.</summary>
    public string social = "";

    public bool isOwner;
    public string monthlyPassEndDate = "";
    public string extraMonthlyPassEndDate = "";
    public string avatarId = "";
    public string clubJoinDate = "";

    public string ID => id;
    public string Name => name;
    public int Division => division;
    public bool IsOwner => isOwner;
    public string MonthlyPassEndDate => monthlyPassEndDate;
    public string ExtraMonthlyPassEndDate => extraMonthlyPassEndDate;
    public string AvatarId => avatarId;
    public string ClubJoinDate => clubJoinDate;
}

/// <summary>A member, and what the member has done at each tower.</summary>
public sealed class TowerClubWarLeaderboardData : TowerClubWarPlayerMetadata
{
    public TowerClubWarTowerStatus[] contribution = [];

    public TowerClubWarTowerStatus[] Contribution => contribution;

    public void AddShieldsPurchase(int[] shields) => TowerClubWarTowerStatus.AddShields(contribution, shields);
}

/// <summary>The members of both clubs.</summary>
public sealed class TowerClubWarLeaderboardResponse(
    IReadOnlyList<TowerClubWarLeaderboardData> playerClub, IReadOnlyList<TowerClubWarLeaderboardData> enemyClub)
{
    public IReadOnlyList<TowerClubWarLeaderboardData> playerClubLeaderbords = playerClub;
    public IReadOnlyList<TowerClubWarLeaderboardData> enemyClubLeaderboard = enemyClub;

    public IReadOnlyList<TowerClubWarLeaderboardData> PlayerClubLeaderbords => playerClubLeaderbords;
    public IReadOnlyList<TowerClubWarLeaderboardData> EnemyClubLeaderboard => enemyClubLeaderboard;
}
