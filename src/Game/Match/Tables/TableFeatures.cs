namespace Zivazo;

/// <summary>What kind of table it is.</summary>
[Flags]
public enum TableTypeFeature
{
    None = 0,
    Material = 1,
    Expert = 2,
    Monthly = 4,
    TimeTable = 8,
    Tutorial = 16,
}

/// <summary>The rules and rewards that a table adds to the game.</summary>
[Flags]
public enum TableGameFeature
{
    None = 0,
    ChestPrize = 1,
    CoinFever = 2,
    DoubleCoins = 4,
    CashBack = 8,
    VideoReward = 16,
    Multipliers = 32,
    HideInterstitials = 64,
    HideBanner = 128,
    DisableRematch = 256,
    Offline = 512,
    CWSwords = 1024,
    HorseRaceSpecialIngredient = 2048,
}

/// <summary>Whether the player may sit down, or why not. A higher reason hides the lower ones.</summary>
[Flags]
public enum TableStateFeature
{
    None = 0,
    Unlocked = 1,
    PointLocked = 2,
    TimeLocked = 4,
    GradeLocked = 8,
    MatchLimitLocked = 16,
    BanLocked = 32,
}
