using Harbinet.Foundation;
using Zivazo;

namespace Harbinet.TowerClubWar.Server;

/// <summary>
/// The whole state of a war for one player. <see cref="ParseFields"/> reads its texts once; whoever holds a record calls it after
/// reading the record and after changing it.
/// </summary>
public class TowerClubWarResponse
{
    public const int Towers = 4;

    /// <summary>The tower that can only be attacked in a happy hour.</summary>
    public const int SpecialTower = 3;

    /// <summary>Stands for a range that is missing.</summary>
    public static readonly DateTime BaseDate = DateTime.UnixEpoch;

    public string clubJoinDate = "";
    public string warId = "";
    public LastBattleData lastBattleResult = new();
    public int clubWarScore;
    public int enemyWarScore;
    public bool redeemedFinalPrize;
    public bool hasDoneTutorial;
    public bool hasDoneShadowTutorial;
    public bool hasSeenMatchmaking;
    public bool hasMatchmaking;
    public string campaignState = "";
    public string warState = "";

    /// <summary>What one purchase adds.</summary>
    public int purchasableShields;

    public string shieldsPurchasability = "";
    public TowerClubWarClubData clubData = new();
    public TowerClubWarClubData enemyClubData = new();
    public RewardAmount[] reedemableRewards = [];
    public PaymentAmount shieldCosts = new();
    public TowerClubWarDates? warDates;
    public TowerClubWarPersonalGoals? personalGoals;

    /// <summary>The player as a member, also of no club.</summary>
    public TowerClubWarLeaderboardData playerStatus = new();

    [NotStored] public TowerClubBattleResult parsedLastBattleResult;
    [NotStored] public TowerClubWarShieldPurchasability parsedShieldsPurchasability;
    [NotStored] public ClubWarCampaignState parsedCampaignState;
    [NotStored] public ClubWarState parsedWarState;
    [NotStored] public TowerClubWarSubScore[] subScores = [];
    [NotStored] public TowerClubWarLeaderboardResponse leaderboards = new([], []);
    [NotStored] public DateTimeInterval visibilityInterval;
    [NotStored] public DateTimeInterval playabilityInterval;
    [NotStored] public DateTimeInterval[]? happyHoursInterval;

    /// <summary>The same for both clubs of a pair.</summary>
    [NotStored] public string MatchId { get; set; } = "";

    public ClubWarCampaignState CampaignState
    {
        get => parsedCampaignState;
        set => (parsedCampaignState, campaignState) = (value, value.ToString());
    }

    public ClubWarState WarState
    {
        get => parsedWarState;
        set => (parsedWarState, warState) = (value, value.ToString());
    }

    public TowerClubBattleResult LastBattleResult
    {
        get => parsedLastBattleResult;
        set => (parsedLastBattleResult, lastBattleResult.outcome) = (value, value.ToString());
    }

    public TowerClubWarShieldPurchasability ShieldPurchasability
    {
        get => parsedShieldsPurchasability;
        set => (parsedShieldsPurchasability, shieldsPurchasability) = (value, value.ToString());
    }

    public string WarId => warId;

    /// <summary>Without what follows an "@".</summary>
    public string WarConfigId => warId.Split('@')[0];

    public DateTime ClubJoinDate => DateRange.ParseStringToDate(clubJoinDate).ToUniversalTime();
    public int BuyableShields => purchasableShields;
    public TowerClubWarSubScore[] WarSubScores => subScores;
    public TowerClubWarLeaderboardResponse Leaderboards => leaderboards;
    public TowerClubWarPersonalGoals? PersonalGoals => personalGoals;
    public TowerClubWarDates? WarDates => warDates;
    public PaymentAmount ShieldCosts => shieldCosts;
    public RewardAmount[] ReedemableRewards => reedemableRewards;
    public DateTimeInterval VisibilityInterval => visibilityInterval;
    public DateTimeInterval PlayabilityInterval => playabilityInterval;
    public DateTimeInterval[]? HappyHoursInterval => happyHoursInterval;
    public int[] ClubSubScores => ScoresOf(clubData);
    public int[] EnemySubScores => ScoresOf(enemyClubData);
    public int[] TotalSwordsWon => Array.ConvertAll(playerStatus.contribution, static tower => tower.swordsWon);
    public int[] ContributionToScore => Array.ConvertAll(playerStatus.contribution, static tower => tower.swordsForScore);

    public void ParseFields()
    {
        MatchId = GetMatchId();
        parsedCampaignState = Parse<ClubWarCampaignState>(campaignState);
        parsedWarState = Parse<ClubWarState>(warState);
        parsedLastBattleResult = Parse<TowerClubBattleResult>(lastBattleResult.outcome);
        parsedShieldsPurchasability = Parse<TowerClubWarShieldPurchasability>(shieldsPurchasability);
        leaderboards = new(clubData.members, enemyClubData.members);
        subScores = [.. Enumerable.Range(0, Towers).Select(SubScoreOf)];
        visibilityInterval = IntervalOf(warDates?.eventVisibility);
        playabilityInterval = IntervalOf(warDates?.eventPlayability);
        happyHoursInterval = warDates?.happyHours is { } hours ? Array.ConvertAll(hours, IntervalOf) : null;
    }

    public string GetMatchId() => string.IsNullOrWhiteSpace(enemyClubData.id)
        ? warId
        : $"{warId}_{string.Join('_', ((string[])[clubData.id, enemyClubData.id]).Order(StringComparer.Ordinal))}";

    public void SetLastBattleResultSeen()
    {
        lastBattleResult.Seen();
        ParseFields();
    }

    /// <param name="shieldsPurchased">For each tower.</param>
    public void AddShieldsForPlayer(string playerId, int[] shieldsPurchased)
    {
        shieldsPurchasability = nameof(TowerClubWarShieldPurchasability.ShieldsExausted);
        Array.Find(clubData.members, member => member.id == playerId)?.AddShieldsPurchase(shieldsPurchased);
        clubData.AddShields(shieldsPurchased);
        ParseFields();
    }

    TowerClubWarSubScore SubScoreOf(int tower)
    {
        var (own, club, enemy) = (At(playerStatus.contribution), At(clubData.towersScore), At(enemyClubData.towersScore));
        return new(own.swordsForScore, own.swordsWon, club.swordsForScore, enemy.swordsForScore,
            lastBattleResult.swordScored.ElementAtOrDefault(tower), lastBattleResult.lastBattleMultiplier,
            ShieldsOf(clubData, enemy), ShieldsOf(enemyClubData, club), lastBattleResult.shieldsBroken.ElementAtOrDefault(tower));

        TowerClubWarTowerStatus At(TowerClubWarTowerStatus[] towers) => towers.ElementAtOrDefault(tower) ?? new();

        int ShieldsOf(TowerClubWarClubData owner, TowerClubWarTowerStatus other) =>
            tower < owner.towersScore.Length ? owner.towersScore[tower].shieldsPurchased - other.shieldsBroken : 0;
    }

    static int[] ScoresOf(TowerClubWarClubData club) =>
        club.towersScore is [] ? new int[Towers] : Array.ConvertAll(club.towersScore, static tower => tower.swordsForScore);

    static DateTimeInterval IntervalOf(DateRange? range) => range is null ? new(BaseDate, BaseDate) : new(range.StartUtc(), range.EndUtc());

    /// <summary>Only a value's exact name is one.</summary>
    static T Parse<T>(string name) where T : struct, Enum => Enum.GetNames<T>().Contains(name) ? Enum.Parse<T>(name) : default;
}

public sealed class LastBattleData
{
    public int attackOptionIndex;
    public float lastBattleMultiplier = 1;
    public string outcome = nameof(TowerClubBattleResult.Unchanged);
    public int[] swordScored = [];
    public int[] shieldsBroken = [];

    public void Seen() => (outcome, swordScored) = (nameof(TowerClubBattleResult.Unchanged), new int[TowerClubWarResponse.Towers]);
}

public sealed class TowerClubWarDates
{
    public DateRange eventVisibility = new();
    public DateRange eventPlayability = new();
    public DateRange war = new();

    /// <summary>When towers can be attacked.</summary>
    public DateRange battles = new();

    public DateRange[] happyHours = [];
}

public sealed class TowerClubWarPersonalGoals
{
    public int score;
    public TowerClubWarPersonalGoal[] goals = [];

    public TowerClubWarPersonalGoals() { }

    public TowerClubWarPersonalGoals(int score, TowerClubWarPersonalGoal[] goals) => (this.score, this.goals) = (score, goals);

    public int Score => score;
    public TowerClubWarPersonalGoal[] Goals => goals;

    public bool HasRedeemedStep(int threshold) => Array.Exists(goals, goal => goal.thresholdScore == threshold && goal.redeemed);
}

public sealed class TowerClubWarPersonalGoal
{
    public int thresholdScore;
    public RewardAmount[] rewards = [];
    public bool redeemed;

    public TowerClubWarPersonalGoal() { }

    public TowerClubWarPersonalGoal(int threshold, RewardAmount[] rewards, bool redeemed) =>
        (thresholdScore, this.rewards, this.redeemed) = (threshold, rewards, redeemed);

    public int ThresholdScore => thresholdScore;
    public RewardAmount[] Rewards => rewards;
    public bool Redeemed => redeemed;
}
