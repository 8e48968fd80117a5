using Harbinet.Club;
using Harbinet.Foundation;
using Harbinet.TowerClubWar.Server;

namespace Harbinet.Server.ClubWar;

/// <summary>One side of a war: a club, people's or the computer's, and what it has done at each tower.</summary>
sealed class WarClub
{
    const int NormalTowers = TowerClubWarResponse.SpecialTower;

    [NotStored] public string Id { get; init; } = "";

    /// <summary>What it is used to throw.</summary>
    [NotStored] public int Strength { get; init; }

    /// <summary>As they were when the war began. The league decides the chest.</summary>
    public string name = "";

    public ClubLogoData logo = new();
    public int stars;

    /// <summary>When it came. Those who come before the battles are paired with each other.</summary>
    public DateTime entered;

    /// <summary>None while it waits for one.</summary>
    public string enemy = "";

    /// <summary>From when on its enemy strikes.</summary>
    public DateTime paired;

    public TowerClubWarTowerStatus[] towers = NewTowers();

    /// <summary>Its outcome is among the club's victories, or was none.</summary>
    public bool isCounted;

    /// <summary>Of a computer club, its members and their shares; nothing for people, who have a place in the roster each.</summary>
    public List<TowerClubWarLeaderboardData> members = [];

    /// <summary>Of a computer club, how many of its blows have fallen.</summary>
    public int blows;

    public static TowerClubWarTowerStatus[] NewTowers() => [new(), new(), new(), new()];

    /// <summary>An amount at one tower, and none at the others.</summary>
    public static int[] At(int tower, int amount) =>
        [.. Enumerable.Range(0, TowerClubWarResponse.Towers).Select(i => i == tower ? amount : 0)];

    /// <summary>The shields that still stand there.</summary>
    public int ShieldsAt(int tower, WarClub against) => towers[tower].shieldsPurchased - against.towers[tower].shieldsBroken;

    /// <summary>A point for each normal tower that it leads, and two for the special one.</summary>
    public int ScoreAgainst(WarClub other) =>
        Enumerable.Range(0, towers.Length).Sum(tower => LeadAt(tower, other) <= 0 ? 0 : tower == TowerClubWarResponse.SpecialTower ? 2 : 1);

    /// <summary>Each sword first breaks a shield, if one stands there.</summary>
    /// <param name="member">The shares of whoever throws, at each tower.</param>
    /// <returns>The shields that broke.</returns>
    public int Throw(WarClub at, int tower, int swords, TowerClubWarTowerStatus[] member)
    {
        var broken = Math.Clamp(at.ShieldsAt(tower, this), 0, swords);
        foreach (var status in (TowerClubWarTowerStatus[])[towers[tower], member[tower]])
        {
            status.swordsWon += swords;
            status.swordsForScore += swords - broken;
            status.shieldsBroken += broken;
        }

        return broken;
    }

    public bool IsBehind(WarClub other) => ScoreAgainst(other) < other.ScoreAgainst(this);

    /// <summary>The normal tower that it leads by the least; the first of several.</summary>
    public int? TowerToShield(WarClub against) =>
        Enumerable.Range(0, NormalTowers).Where(tower => LeadAt(tower, against) > 0)
            .Select(static tower => (int?)tower).MinBy(tower => LeadAt(tower!.Value, against));

    /// <returns>What it added at each tower.</returns>
    public int[] PutShields(int tower, int count, TowerClubWarTowerStatus[] member)
    {
        towers[tower].shieldsPurchased += count;
        member[tower].shieldsPurchased += count;
        return At(tower, count);
    }

    int LeadAt(int tower, WarClub other) => towers[tower].swordsForScore - other.towers[tower].swordsForScore;
}
