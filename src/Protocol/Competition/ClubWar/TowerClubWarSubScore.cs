namespace Harbinet.TowerClubWar.Server;

/// <summary>One tower as the player's club sees it.</summary>
public interface ISubScore
{
    /// <summary>The player's own swords that count there.</summary>
    int PersonalSubScore { get; }

    /// <summary>All that the player has thrown there.</summary>
    int TotalSwordsWon { get; }

    /// <summary>What the last battle brought, before its multiplier.</summary>
    int LastBattleScore { get; }

    float LastBattleScoreMultiplier { get; }

    /// <summary>The club's score before the last battle.</summary>
    int BeforeLastBattleScore { get; }

    int LastBattleTotalScore { get; }
    int ClubSubScore { get; }
    int EnemySubScore { get; }

    /// <summary>The shields that still stand.</summary>
    int ClubShields { get; }

    /// <inheritdoc cref="ClubShields"/>
    int EnemyShields { get; }

    int LastBattleShieldsBroken { get; }
}

public sealed class TowerClubWarSubScore : ISubScore
{
    public int personalSubScore;
    public int totalSwordsWon;
    public int clubSubScore;
    public int enemySubScore;

    /// <summary>All swords of the last battle: those that broke shields are in it too.</summary>
    public int lastBattleScore;

    public float lastBattleScoreMultiplier = 1;
    public int clubShields;
    public int enemyShields;
    public int lastBattleShieldsBroken;

    public TowerClubWarSubScore() { }

    public TowerClubWarSubScore(int personalSubScore, int clubSubScore, int enemySubScore, int lastBattleScore) =>
        (this.personalSubScore, this.clubSubScore, this.enemySubScore, this.lastBattleScore) =
            (personalSubScore, clubSubScore, enemySubScore, lastBattleScore);

    public TowerClubWarSubScore(
        int personalSubScore, int totalSwordsWon, int clubSubScore, int enemySubScore, int lastBattleScore, float lastBattleScoreMultiplier,
        int clubShields, int enemyShields, int lastBattleShieldsBroken)
        : this(personalSubScore, clubSubScore, enemySubScore, lastBattleScore)
    {
        this.totalSwordsWon = totalSwordsWon;
        this.lastBattleScoreMultiplier = lastBattleScoreMultiplier;
        this.clubShields = clubShields;
        this.enemyShields = enemyShields;
        this.lastBattleShieldsBroken = lastBattleShieldsBroken;
    }

    /// <summary>Keeps what a report of the battle needs.</summary>
    public TowerClubWarSubScore(ISubScore other)
        : this(other.PersonalSubScore, other.ClubSubScore, other.EnemySubScore, other.LastBattleTotalScore) =>
        lastBattleShieldsBroken = other.LastBattleShieldsBroken;

    public int PersonalSubScore => personalSubScore;
    public int TotalSwordsWon => totalSwordsWon;
    public int LastBattleScore => lastBattleScoreMultiplier == 0 ? lastBattleScore : (int)(lastBattleScore / lastBattleScoreMultiplier);
    public float LastBattleScoreMultiplier => lastBattleScoreMultiplier;
    public int BeforeLastBattleScore => clubSubScore + lastBattleShieldsBroken - lastBattleScore;
    public int LastBattleTotalScore => lastBattleScore;
    public int ClubSubScore => clubSubScore;
    public int EnemySubScore => enemySubScore;
    public int ClubShields => clubShields;
    public int EnemyShields => enemyShields;
    public int LastBattleShieldsBroken => lastBattleShieldsBroken;
}
