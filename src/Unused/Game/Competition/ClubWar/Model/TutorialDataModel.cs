using Harbinet.Competition;
using Harbinet.TowerClubWar.Server;

namespace Harbinet.ClubWarTower.V2;

/// <summary>A war that never runs: two clubs, empty towers and three goals, for lessons. It asks no server.</summary>
public sealed class TutorialDataModel(ITowerClubWarClubData playerClubData, ITowerClubWarClubData enemyClubData) : IClubWarDataModel
{
    static readonly int[] Thresholds = [2, 6, 10];

    public int CurrentScore { get; set; }

    public TowerClubWarPersonalGoals? PersonalGoalsRuntime { get; set; } =
        new() { goals = [.. Thresholds.Select(static threshold => new TowerClubWarPersonalGoal(threshold, [], false))] };

    public ITowerClubWarClubData? PlayerClubData => playerClubData;
    public ITowerClubWarClubData? EnemyClubData => enemyClubData;
    public TowerClubWarShieldPurchasability ShieldPurchasability => TowerClubWarShieldPurchasability.Enabled;
    public IReadOnlyList<ISubScore> SubScores =>
        [new TowerClubWarSubScore(), new TowerClubWarSubScore(), new TowerClubWarSubScore(), new TowerClubWarSubScore()];
    public IReadOnlyList<TowerClubWarPersonalGoalStep> PersonalGoalsSteps =>
        [.. Thresholds.Select(static threshold => new TowerClubWarPersonalGoalStep(threshold, [], ""))];
    public RewardAmount[] WarWonVgPrize => [];
    public string NotEligibleForFinalPrizeReasonLocalization => "";
    public Element? FoxTemplate => ServiceLocator.ClubWarDataModel.foxTemplate;

    public ClubWarCampaignState CampaignState => default;
    public ClubWarState WarState => default;
    public TowerClubBattleResult LastBattleResult => default;
    public DateTimeInterval CampaignVisibilityInterval => default;
    public DateTimeInterval CampaignPlayabilityInterval => default;
    public DateTime CampaignLastWarEndDate => default;
    public DateTime CampaignEventEndDate => default;
    public DateTime NextHappyHourSwitch => default;
    public DateTime WarEndDate => default;
    public DateTime WarBeginBattlesDate => default;
    public DateTime WarEndBattlesDate => default;
    public bool HasDoneTutorial => false;
    public bool HasDoneShadowTutorial => false;
    public bool CanBuyCoupon => false;
    public bool IsShadowWarEnabled => false;
    public bool HasScoreForBattleFixedAmount => false;
    public bool CanRedeem => false;
    public bool IsHappyHour => false;
    public bool HasSeenMatchmaking => false;
    public bool CanShowInfoBar => false;
    public bool CanShowShieldPopup => false;
    public bool CanHideShieldButton => false;
    public int PlayerWarScore => 0;
    public int EnemyWarScore => 0;
    public int BuyableShields => 0;
    public int MinScoreForPrize => 0;
    public float ShieldsValueMultiplier => 0;
    public float ShieldsCostMultiplier => 0;
    public GameTable? ClubWarTable => null;
    public PaymentAmount? ShieldCost => null;
    public TowerClubWarLeaderboardResponse? Leaderboards => null;
    public string? WarCampaignId => null;
    public string? WarId => null;
    public string? MainPanelSceneName => null;
    public string? NotEligibleForFinalPrizeTitleLocKey => null;

    public bool HasRedeemedPrize(IGoalsStep? step) => false;

    public bool CanAttackTower(int towerIndex) => true;

    public bool IsPrizeAvailable(IGoalsStep? step) => throw new NotImplementedException();

    public Task<RedeemTowerClubWarPrizeResponse> RedeemWarPrizeRpc() => throw new NotImplementedException();

    public Task<TowerClubWarShieldsPurchaseResponse> BuyShieldsRpc() => throw new NotImplementedException();

    public Task SetMatchmakingSeenRpc() => throw new NotImplementedException();

    public Task SetLastBattleUpdateSeen() => throw new NotImplementedException();

    public Task GetDataRPC(bool showBlackOverlay) => throw new NotImplementedException();
}
