using Harbinet.Competition;

namespace Harbinet.TowerClubWar.Server;

/// <summary>
/// The war as its screens, popup rules and home entries see it, whichever of the server's two protocols fills it. Every member can be
/// read before any data have come.
/// </summary>
public interface IClubWarDataModel
{
    ClubWarCampaignState CampaignState { get; }
    ClubWarState WarState { get; }

    /// <summary>What winning the war pays.</summary>
    RewardAmount[] WarWonVgPrize { get; }

    bool HasDoneTutorial { get; }
    bool HasDoneShadowTutorial { get; }
    bool CanBuyCoupon { get; }

    /// <summary>The war is shown in its other skin: other scenes, and another table.</summary>
    bool IsShadowWarEnabled { get; }

    /// <summary>A battle that isn't lost always scores the same.</summary>
    bool HasScoreForBattleFixedAmount { get; }

    /// <summary>Where the battles are played; nothing for a war without tables.</summary>
    GameTable? ClubWarTable { get; }

    DateTimeInterval CampaignVisibilityInterval { get; }
    DateTimeInterval CampaignPlayabilityInterval { get; }
    DateTime CampaignLastWarEndDate { get; }
    DateTime CampaignEventEndDate { get; }
    ITowerClubWarClubData? PlayerClubData { get; }
    ITowerClubWarClubData? EnemyClubData { get; }
    int PlayerWarScore { get; }
    int EnemyWarScore { get; }
    string? WarCampaignId { get; }

    /// <summary>Empty when there is none.</summary>
    string? WarId { get; }

    /// <summary>The price of one purchase of shields, which adds <see cref="BuyableShields"/>.</summary>
    PaymentAmount? ShieldCost { get; }

    int BuyableShields { get; }

    /// <summary>1 outside a sub-event, like <see cref="ShieldsCostMultiplier"/>.</summary>
    float ShieldsValueMultiplier { get; }

    float ShieldsCostMultiplier { get; }
    TowerClubWarShieldPurchasability ShieldPurchasability { get; }

    /// <summary>The four towers, by their index. The last one is the special tower.</summary>
    IReadOnlyList<ISubScore> SubScores { get; }

    TowerClubWarLeaderboardResponse? Leaderboards { get; }

    /// <summary>How the player's last attack went, until that was shown.</summary>
    TowerClubBattleResult LastBattleResult { get; }

    /// <summary>The war's prize can be redeemed now.</summary>
    bool CanRedeem { get; }

    bool IsHappyHour { get; }

    /// <summary>When <see cref="IsHappyHour"/> changes next.</summary>
    DateTime NextHappyHourSwitch { get; }

    /// <summary>The player's score on the track of personal goals.</summary>
    int CurrentScore { get; }

    /// <summary>The player has been shown the enemy.</summary>
    bool HasSeenMatchmaking { get; }

    DateTime WarEndDate { get; }
    DateTime WarBeginBattlesDate { get; }
    DateTime WarEndBattlesDate { get; }
    IReadOnlyList<TowerClubWarPersonalGoalStep> PersonalGoalsSteps { get; }
    TowerClubWarPersonalGoals? PersonalGoalsRuntime { get; }

    /// <summary>The name of this protocol's panel.</summary>
    string? MainPanelSceneName { get; }

    bool CanShowInfoBar { get; }

    /// <summary>Why the player gets no chest, in a sentence.</summary>
    string NotEligibleForFinalPrizeReasonLocalization { get; }

    string? NotEligibleForFinalPrizeTitleLocKey { get; }

    /// <summary>Builds the fox of the panel, where there is one.</summary>
    Element? FoxTemplate { get; }

    bool CanShowShieldPopup { get; }
    bool CanHideShieldButton { get; }

    /// <summary>The personal score from which on the chest is the player's.</summary>
    int MinScoreForPrize { get; }

    bool HasRedeemedPrize(IGoalsStep? step);

    /// <summary>The player can redeem it now.</summary>
    bool IsPrizeAvailable(IGoalsStep? step);

    /// <summary>Not where the own club's shields stand, and the special tower only in a happy hour.</summary>
    bool CanAttackTower(int towerIndex);

    Task<RedeemTowerClubWarPrizeResponse> RedeemWarPrizeRpc();

    Task<TowerClubWarShieldsPurchaseResponse> BuyShieldsRpc();

    Task SetMatchmakingSeenRpc();

    Task SetLastBattleUpdateSeen();

    Task GetDataRPC(bool showBlackOverlay);
}

/// <summary>Handed to every screen and popup of the war.</summary>
public class ClubWarSceneContext : ISceneContext
{
    public required IClubWarDataModel DataModel { get; init; }
}

public sealed class TowerClubWarShieldSceneContext : ClubWarSceneContext
{
    /// <summary>The popup also opens what explains it.</summary>
    public bool ShowInfoPopup { get; init; }
}
