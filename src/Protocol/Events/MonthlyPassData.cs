using Zivazo;

namespace Harbinet.Events;

/// <summary>A player's pass of one month: three tracks with the same steps.</summary>
public sealed class MonthlyPassDataContainer : BaseRunTimeData
{
    public const string Module = "MonthlyPassModule";

    public string playerId = "";
    public bool paidPassPurchased;
    public bool extraPassPurchased;
    public bool hasDoneTutorial;
    public bool hasDoneMonthlyTableTutorial;
    public MonthlyPassStepContainer[] freeSteps = [];
    public MonthlyPassStepContainer[] paidSteps = [];
    public MonthlyPassStepContainer[]? extraSteps;
    public string expireDate = "";

    /// <summary>The month is over, and waits for the chests that are still open.</summary>
    public bool isExpired;

    /// <summary>What was reached in a month that has ended and still waits. What has come since belongs to the next one.</summary>
    public long? reachedPoints;

    public IngredientRange raceIngredientExtractionRange = new();
    public MonthlyPassHeaderData header = new();

    /// <summary>Some of the player's monthly coins have lapsed.</summary>
    public bool requireMonthlyCoinsReset;

    public string raceIngredient = "";

    public sealed class MonthlyPassHeaderData
    {
        public string imageId = "";
        public string titleKey = "";
    }
}

public sealed class IngredientRange
{
    public int min;
    public int max;
}

/// <summary>One chest of one step.</summary>
public sealed class MonthlyPassStepContainer : ProgressionSystemStep
{
    /// <summary>Until <see cref="unblockDate"/>, whatever the points.</summary>
    public bool isBlocked;

    /// <summary>A video would open it now.</summary>
    public bool isUnblockable;

    public string unblockDate = "";
    public string prizeId = "";
    public RewardAmount[] generatedRewards = [];

    public RewardAmount[] Rewards => generatedRewards;

    public bool IsUnblockable => isUnblockable;

    public StepState GetState() =>
        (isRedeamable ? StepState.IsRedeemable : 0) | (isRedeemed ? StepState.IsRedeemed : 0)
        | (isUnlocked ? StepState.IsUnlocked : 0) | (isBlocked ? StepState.IsBlocked : 0);

    public bool Is(StepState states) => (GetState() & states) == states;
}

[Flags]
public enum StepState
{
    None = 0,
    IsRedeemable = 1,
    IsRedeemed = 2,
    IsUnlocked = 4,
    IsBlocked = 8,
}

/// <summary>The steps and prices of the pass, which are the same for everybody.</summary>
[ConfigType("monthlyPass")]
public sealed class MonthlyPassConfig : ConfigObject
{
    public string paidPassPurchasable = "";
    public string extraPassPurchasable = "";

    /// <summary>For those who have the paid pass.</summary>
    public string extraPassDiscountedPurchasable = "";

    public MonthlyPassStepConfig[] progressionSteps = [];
    public MonthlyPassMatchPoints monthlyPointsForMatches = new();
    public MonthlyPassTemporaryHeader[] overrideHeaders = [];
    public MonthlyPassHeader defaultHeader = new();

    public string PaidPassPurchasable => paidPassPurchasable;
    public string ExtraPassPurchasable => extraPassPurchasable;
    public string ExtraPassDiscountedPurchasable => extraPassDiscountedPurchasable;
    public MonthlyPassStepConfig[] ProgressionSteps => progressionSteps;
    public MonthlyPassMatchPoints MonthlyPointsForMatches => monthlyPointsForMatches;
    public MonthlyPassTemporaryHeader[] OverrideHeaders => overrideHeaders;
    public MonthlyPassHeader DefaultHeader => defaultHeader;
}

public sealed class MonthlyPassStepConfig
{
    public int unlockPoints;
    public string freePrizeId = "";
    public string paidPrizeId = "";
    public string highlightKey = "";

    /// <summary>"emerald", "amethyst", "diamond", or nothing for a plain step.</summary>
    public string chestType = "";

    public string ChestType => string.IsNullOrWhiteSpace(chestType) ? "default" : chestType;

    public int PointsRequired => unlockPoints;
}

public sealed class MonthlyPassMatchPoints
{
    public int victory;
    public int draw;
    public int loss;
}

public sealed class MonthlyPassHeader
{
    public string imageId = "";
    public string titleKey = "";
    public string descriptionKey = "";
}

/// <summary>A header for a part of every year.</summary>
public sealed class MonthlyPassTemporaryHeader
{
    public MonthlyPassHeader header = new();
    public string windowStart = "";
    public string windowEnd = "";
}
