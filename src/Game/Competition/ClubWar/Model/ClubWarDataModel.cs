using Harbinet.Competition;
using Harbinet.Economy;
using Harbinet.TowerClubWar.Server;
using R3;

namespace Harbinet.ClubWarTower.V2;

/// <summary>
/// The war whose swords are won at the ordinary tables and thrown at the towers. It holds the server's latest record and gives it to
/// the screens as a stream, which is loaded anew when one of the record's times has passed, or when the player or the club is another.
/// </summary>
public sealed partial class ClubWarDataModel : BaseNotificationListener<ClubWarData>, IClubWarDataModel
{
    public static readonly DateTimeInterval DefaultInterval = new(DateTimeInterval.SafeMinValue, DateTimeInterval.SafeMaxValue);
    public static readonly DateTime DefaultDate = DateTime.UnixEpoch;

    /// <summary>The server's clock may run a moment behind; until then it still answers the former state.</summary>
    static readonly TimeSpan ClockTolerance = TimeSpan.FromSeconds(5);

    public Element? foxTemplate;

    CachingObservable<ClubWarDataWithValidationContext>? _observeData;
    Task<ClubWarData>? _getDataTask;

    /// <summary>None before the first answer.</summary>
    public ClubWarData? ClubWarData { get; set; }

    /// <summary>Won since the chooser's fox last counted them.</summary>
    public long SwordsGainedFromEndMatch { get; set; }

    /// <summary>The chooser's fox has said what the swords are for.</summary>
    public bool HasFoxSpoken { get; set; }

    public TowerClubWarConfigV2 Config => ServiceLocator.MainConfig.towerClubWarV2;

    public ClubWarCampaignState CampaignState => ClubWarData?.CampaignState ?? default;
    public ClubWarState WarState => ClubWarData?.WarState ?? default;
    public TowerClubWarShieldPurchasability ShieldPurchasability => ClubWarData?.ShieldPurchasability ?? default;
    public TowerClubBattleResult LastBattleResult => ClubWarData?.LastBattleResult ?? default;
    public RewardAmount[] WarWonVgPrize => ClubWarData?.finalChest ?? [];
    public bool HasDoneTutorial => ClubWarData?.hasDoneTutorial ?? true;
    public bool HasDoneShadowTutorial => true;
    public bool CanBuyCoupon => Config.canBuyCoupon;
    public int MinScoreForPrize => Config.minScoreForPrize;
    public bool IsShadowWarEnabled => false;
    public bool HasScoreForBattleFixedAmount => false;
    public bool CanShowInfoBar => false;
    public bool CanShowShieldPopup => false;
    public bool CanHideShieldButton => false;
    public GameTable? ClubWarTable => null;
    public DateTimeInterval CampaignVisibilityInterval => ClubWarData?.visibilityInterval ?? DefaultInterval;
    public DateTimeInterval CampaignPlayabilityInterval => ClubWarData?.playabilityInterval ?? DefaultInterval;
    public DateTime CampaignLastWarEndDate => ClubWarData?.playabilityInterval.To ?? DefaultDate;
    public DateTime CampaignEventEndDate => ClubWarData?.visibilityInterval.To ?? DefaultDate;
    public ITowerClubWarClubData? PlayerClubData => ClubWarData?.clubData;
    public ITowerClubWarClubData? EnemyClubData => ClubWarData?.enemyClubData;
    public int PlayerWarScore => ClubWarData?.clubWarScore ?? 0;
    public int EnemyWarScore => ClubWarData?.enemyWarScore ?? 0;
    public string? WarCampaignId => ClubWarData?.warId;
    public string WarId => ClubWarData?.warId ?? "";
    public PaymentAmount? ShieldCost => ClubWarData?.shieldCosts;
    public int BuyableShields => ClubWarData?.purchasableShields ?? 0;
    public float ShieldsValueMultiplier => 1;
    public float ShieldsCostMultiplier => 1;
    public IReadOnlyList<ISubScore> SubScores => ClubWarData?.subScores ?? [];
    public TowerClubWarLeaderboardResponse? Leaderboards => ClubWarData?.leaderboards;
    public bool IsHappyHour => ClubWarData?.IsHappyHour(Now) == true;
    public DateTime NextHappyHourSwitch => ClubWarData?.NextHappyHourSwitch(Now) ?? Now.AddDays(1);
    public int CurrentScore => ClubWarData?.personalGoals?.score ?? 0;
    public bool HasSeenMatchmaking => ClubWarData?.hasSeenMatchmaking == true;
    public DateTime WarEndDate => ClubWarData?.warDates?.war.EndUtc() ?? DefaultDate;
    public DateTime WarBeginBattlesDate => ClubWarData?.warDates?.battles.StartUtc() ?? DefaultDate;
    public DateTime WarEndBattlesDate => ClubWarData?.warDates?.battles.EndUtc() ?? DefaultDate;
    public TowerClubWarPersonalGoals? PersonalGoalsRuntime => ClubWarData?.personalGoals;

    public IReadOnlyList<TowerClubWarPersonalGoalStep> PersonalGoalsSteps =>
        [.. (ClubWarData?.personalGoals?.goals ?? [])
            .Select(static goal => new TowerClubWarPersonalGoalStep(goal.thresholdScore, goal.rewards, ""))];

    /// <summary>The server says when the war is over: this device's clock may be behind.</summary>
    public bool CanRedeem =>
        ClubWarData is { redeemedFinalPrize: false, finalChest: [_, ..], WarState: ClubWarState.ConcludedAndRedeemable };

    public string MainPanelSceneName => ClubWarPanelControllerV2.SceneName;
    public string NotEligibleForFinalPrizeReasonLocalization => "club_war_end_not_eligible".GetLocalization(Config.minScoreForPrize);
    public string NotEligibleForFinalPrizeTitleLocKey => "club_war_end_not_eligible_title";
    public Element? FoxTemplate => foxTemplate;

    protected override NotificationCodeId NotificationId => NotificationCodeId.MedievalClubWar;

    static ISorvelClient Client => Services.Get<ISorvelClient>();

    static RuzuraDeze? User => ServiceLocator.RuzuraDeze;

    static DateTime Now => ServiceLocator.NowProvider.UtcNow;

    /// <summary>The server redeems each as it is reached.</summary>
    public bool HasRedeemedPrize(IGoalsStep? step) => step is not null && CurrentScore >= step.ScoreThreshold;

    public bool IsPrizeAvailable(IGoalsStep? step) => false;

    public bool CanAttackTower(int towerIndex) => ClubWarData?.CanAttackTower(towerIndex, Now) == true;

    /// <summary>The latest record, now and whenever there is another.</summary>
    /// <param name="startLoad">Also asks the server now.</param>
    public Observable<ClubWarData> GetObservableData(bool isLoadingVisible, bool startLoad)
    {
        if (startLoad)
            Merge().Forget();
        return GetObservableDataInternal(isLoadingVisible).Select(static it => it.Data);

        async Task Merge() => ProcessNotification(await GetDataRpcTask());
    }

    /// <summary>Whoever asks while the call is under way shares it.</summary>
    public Task<ClubWarData> GetDataRpcTask() =>
        _getDataTask is { IsCompleted: false } running ? running : _getDataTask = Client.RpcAsync<ClubWarData>(V2.ClubWarData.GetDataCall);

    protected override void ProcessNotification(ClubWarData notification)
    {
        if (ClubWarData is not { } held)
        {
            Keep(notification);
            return;
        }

        if (notification.warId != held.warId)
            return;
        notification.ParseFields();
        (held.clubWarScore, held.enemyWarScore) = (notification.clubWarScore, notification.enemyWarScore);
        (held.clubData, held.enemyClubData) = (notification.clubData, notification.enemyClubData);
        held.matchmakingState = notification.matchmakingState;
        (held.CampaignState, held.WarState, held.ShieldPurchasability) =
            (notification.CampaignState, notification.WarState, notification.ShieldPurchasability);
        Keep(held);
    }

    protected override void CatchUp()
    {
        if (ClubWarData is not null)
            GetDataRPC(showBlackOverlay: false).Forget();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _observeData?.Dispose();
    }

    CachingObservable<ClubWarDataWithValidationContext> GetObservableDataInternal(bool isLoadingVisible) =>
        _observeData ??= CachingObservable.FromAsyncCached(() => Load(isLoadingVisible), IsValid,
            static value => ObservableExt.At(value.ValidityEndDate));

    async Task<ClubWarDataWithValidationContext> Load(bool isLoadingVisible)
    {
        using var overlay = isLoadingVisible ? BlackOverlayLoadingComponent.Show() : null;
        return GetDataWithValidationContext(await GetDataRpcTask());
    }

    static bool IsValid(Timestamped<ClubWarDataWithValidationContext> kept) =>
        kept.Value.UserId == User?.UserId && kept.Value.ClubId == User?.MyClub.id
        && kept.Value.Grade == User?.Grade && kept.Timestamp < kept.Value.ValidityEndDate;

    /// <summary>It is the held record from now on, and whoever follows the stream gets it.</summary>
    void Keep(ClubWarData data) => GetObservableDataInternal(false).Invalidate(GetDataWithValidationContext(data));

    ClubWarDataWithValidationContext GetDataWithValidationContext(ClubWarData data)
    {
        var now = Now;
        var end = data.warDates is { } dates
            ? dates.happyHours.Append(dates.battles).Append(dates.war).Append(dates.eventPlayability).Append(dates.eventVisibility)
                .Select(static range => range.EndUtc()).Append(dates.eventPlayability.StartUtc()).Append(dates.battles.StartUtc())
                .Select(date => date > now ? date : date + ClockTolerance).Where(date => date > now).DefaultIfEmpty(DateTime.MaxValue).Min()
            : DateTime.MaxValue;
        Log.Info($"[ClubWarDataModel] validityEndDate: {end.ToIsoString()}");
        data.ParseFields();
        ClubWarData = data;
        return new(data, User?.UserId, User?.MyClub.id, User?.Grade ?? 0, end);
    }
}

/// <summary>A record, and for whom and until when it is right.</summary>
public sealed record ClubWarDataWithValidationContext(
    ClubWarData Data, string? UserId, string? ClubId, int Grade, DateTime ValidityEndDate);
