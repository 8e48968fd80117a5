namespace Harbinet.Ads;

/// <summary>What a rewarded video is watched for.</summary>
public enum VideoType
{
    DailyMissionReload,
    DailyMissionUnlockNow,
    Chest,
    ReloadTickets,
    FoodPalaceReduceTime,
    FoodPalaceChangeRecipe,
    Bankrupt,
    DoubleMatchCoins,
    MissingItemType,
    Interstitial,
    CouponFactoryReduceTime,
    AdventureChangeMission,
    TelevisionWatch,
    MonthlyPassUnblockFreeChest,
    FPExtraCoins,
    Custom,
    PlinkoChangeReward,
}
