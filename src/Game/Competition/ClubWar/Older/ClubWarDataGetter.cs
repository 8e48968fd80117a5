using Harbinet.ClubWarTower;
using Harbinet.Competition;
using Harbinet.Home;

namespace Harbinet.TowerClubWar.Server;

/// <summary>
/// The war that is fought at tables of its own, for the older screens. Every start loads it, and with it the war that players meet.
/// </summary>
public sealed partial class ClubWarDataGetter()
    : BaseRunTimeTypedDataGetter<TowerClubWarContainer>(TowerClubWarContainer.Module), IClubWarDataModel
{
    static readonly DateTime defaultDate = DateTime.UnixEpoch;
    static readonly DateTimeInterval defaultInterval = new(DateTimeInterval.SafeMinValue, DateTimeInterval.SafeMaxValue);

    TowerClubWarConfig clubwarConfig = TowerClubWarConfig.Empty;

    public TowerClubWarResponse? ResponseData => Data?.towerClubWarResponse;

    /// <summary>Names the pair of clubs in reports.</summary>
    public string? MatchId => ResponseData?.MatchId;

    public ClubWarCampaignState CampaignState => ResponseData?.CampaignState ?? default;
    public ClubWarState WarState => ResponseData?.WarState ?? default;

    /// <summary>What can be won, and after the war what was.</summary>
    public RewardAmount[] WarWonVgPrize =>
        ResponseData is not { clubData: var club }
            || clubwarConfig.segmentedWarPrizes.ElementAtOrDefault(club.Division) is not { } chest ? []
        : WarState != ClubWarState.ConcludedAndRedeemable || PlayerWarScore > EnemyWarScore ? chest.warWonVgPrize
        : PlayerWarScore < EnemyWarScore ? chest.warLostVgPrize : chest.warDrawVgPrize;

    public override void Initialize(GenericRunTimeDataGetter generic)
    {
        base.Initialize(generic);
        ServiceLocator.ClubWarDataModel.GetDataRPC(showBlackOverlay: false).Forget();
    }

    public bool HasDoneTutorial => ResponseData?.hasDoneTutorial == true;
    public bool HasDoneShadowTutorial => ResponseData?.hasDoneShadowTutorial == true;
    public bool CanBuyCoupon => clubwarConfig.canBuyCoupon;
    public bool IsShadowWarEnabled => clubwarConfig.isShadowWarEnabled;

    public bool HasScoreForBattleFixedAmount =>
        clubwarConfig is { scoreForBattleDraw: var draw, scoreForBattleWon: var won }
        && draw.min == draw.max && won.min == won.max && draw.min == won.min;

    /// <summary>Dressed for the war.</summary>
    public GameTable? ClubWarTable
    {
        get
        {
            var code = SettingsController.ZivazoGameMode.Value ? clubwarConfig.zivazoTableShortCode : clubwarConfig.coincheTableShortCode;
            var table = ServiceLocator.GameTableCollection.Get(code);
            table?.TableTemplate = ServiceLocator.TowerClubWarBundle.TableTemplate;
            return table;
        }
    }

    public DateTimeInterval CampaignVisibilityInterval => ResponseData?.visibilityInterval ?? defaultInterval;
    public DateTimeInterval CampaignPlayabilityInterval => ResponseData?.playabilityInterval ?? defaultInterval;
    public DateTime CampaignLastWarEndDate => ResponseData?.playabilityInterval.To ?? defaultDate;
    public DateTime CampaignEventEndDate => ResponseData?.visibilityInterval.To ?? defaultDate;
    public ITowerClubWarClubData? PlayerClubData => ResponseData?.clubData;
    public ITowerClubWarClubData? EnemyClubData => ResponseData?.enemyClubData;
    public int PlayerWarScore => ResponseData?.clubWarScore ?? 0;
    public int EnemyWarScore => ResponseData?.enemyWarScore ?? 0;
    public string? WarCampaignId => ResponseData?.warId;
    public string? WarId => HasData ? ResponseData?.warId : "";
    public PaymentAmount? ShieldCost => ResponseData?.shieldCosts;
    public int BuyableShields => ResponseData?.purchasableShields ?? 0;
    public float ShieldsValueMultiplier => clubwarConfig.CurrentShieldValueMultiplier(Now);
    public float ShieldsCostMultiplier => clubwarConfig.CurrentShieldCostMultiplier(Now);
    public TowerClubWarShieldPurchasability ShieldPurchasability => ResponseData?.ShieldPurchasability ?? default;
    public IReadOnlyList<ISubScore> SubScores => ResponseData?.subScores ?? [];
    public TowerClubWarLeaderboardResponse? Leaderboards => ResponseData?.leaderboards;
    public TowerClubBattleResult LastBattleResult => ResponseData?.LastBattleResult ?? default;

    public bool CanRedeem => HasData && ResponseData is { redeemedFinalPrize: false, WarState: ClubWarState.ConcludedAndRedeemable } war
        && war.TotalSwordsWon.Sum() >= clubwarConfig.minScoreForPrize;

    public bool IsHappyHour => ResponseData?.IsHappyHour(Now) == true;
    public DateTime NextHappyHourSwitch => HasData && ResponseData is { } war ? war.NextHappyHourSwitch(Now) : Now.Date.AddDays(1);
    public int CurrentScore => ResponseData?.personalGoals?.score ?? 0;
    public bool HasSeenMatchmaking => HasData && ResponseData?.hasSeenMatchmaking == true;
    public DateTime WarEndDate => ResponseData?.warDates?.war.EndUtc() ?? defaultDate;
    public DateTime WarBeginBattlesDate => ResponseData?.warDates?.battles.StartUtc() ?? defaultDate;
    public DateTime WarEndBattlesDate => ResponseData?.warDates?.battles.EndUtc() ?? defaultDate;
    public IReadOnlyList<TowerClubWarPersonalGoalStep> PersonalGoalsSteps => clubwarConfig.personalGoalsSteps;
    public TowerClubWarPersonalGoals? PersonalGoalsRuntime => ResponseData?.personalGoals;
    public string MainPanelSceneName => OlderWarScenes.Panel;
    public bool CanShowInfoBar => true;
    public bool CanShowShieldPopup => true;
    public bool CanHideShieldButton => true;
    public string NotEligibleForFinalPrizeReasonLocalization => "tcw_at_least_one_sword_end_war".GetLocalization(MinScoreForPrize);
    public string NotEligibleForFinalPrizeTitleLocKey => "leaderboards_not_partecipating";
    public Element? FoxTemplate => null;
    public int MinScoreForPrize => ServiceLocator.MainConfig.towerClubWar.minScoreForPrize;

    public List<TowerClubWarAttackOption> GetAttackOptions => clubwarConfig.AttackOptions;

    static DateTime Now => ServiceLocator.NowProvider.UtcNow;

    public TowerClubWarAttackOption? GetAttackOption(int index) => clubwarConfig.AttackOptions.ElementAtOrDefault(index);

    public bool HasRedeemedPrize(IGoalsStep? step) =>
        step is not null && ResponseData?.personalGoals?.HasRedeemedStep(step.ScoreThreshold) == true;

    public bool IsPrizeAvailable(IGoalsStep? step) => step is not null && Data is not null && CurrentScore >= step.ScoreThreshold;

    public bool CanAttackTower(int towerIndex) => ResponseData?.CanAttackTower(towerIndex, Now) == true;
}
