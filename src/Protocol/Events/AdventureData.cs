using Zivazo;

namespace Harbinet.Events;

/// <summary>Where the player stands on the adventure's map. The start-up module, and the answer of each of its calls.</summary>
public sealed class AdventureData : BaseRunTimeData
{
    public const string Module = "AdventureModule";

    /// <summary>Windows named by "Visibility", "Play" and "Redeem".</summary>
    public TimeWindowPhase[] phases = [];

    public string stepId = "";

    /// <summary>Another one is another edition of the adventure.</summary>
    public string iterationId = "";

    public string? skin;
    public int missionChangedCount;
    public bool isMissionChangableWithVideo;
    public PaymentAmount[] changeMissionCost = [];

    /// <summary>The player is at this edition for the first time.</summary>
    public bool sendJoinAnalytics;

    public AdventureMissionData? mission;
    public StepPrize[] stepPrizes = [];

    public string StepId => stepId;
    public string? MissionId => mission?.missionId;
    public int Score => mission?.score ?? 0;
    public int Attempts => mission?.attempts ?? 0;
    public PaymentAmount[] ChangeMissionCost => changeMissionCost;
    public bool IsMissionChangableWithVideo => isMissionChangableWithVideo;
    public bool SendJoinAnalytics => sendJoinAnalytics;
    public TimeWindowPhase[] Phases => phases;
    public string IterationId => iterationId;
    public StepPrize[] StepPrizes => stepPrizes;
    public string? Skin => skin;
}

/// <summary>The running mission. What it asks stands in its <see cref="MissionNormalConfig"/>.</summary>
public sealed class AdventureMissionData
{
    public string missionId = "";

    /// <summary>The attempts that are used up.</summary>
    public int attempts;

    public int maxAttempts;
    public int score;
    public int targetScore;
    public bool isCompleted;
    public bool isFailed;
    public RewardAmount[] prize = [];

    public string MissionId => missionId;
    public int Attempts => attempts;
    public int MaxAttempts => maxAttempts;
    public int Score => score;
    public int TargetScore => targetScore;
    public bool IsCompleted => isCompleted;
    public bool IsFailed => isFailed;
    public RewardAmount[] Prize => prize;
}

/// <summary>The prize of every step with this prize id.</summary>
public sealed class StepPrize
{
    public string prizeId = "";
    public RewardAmount[] prizes = [];

    public string PrizeId => prizeId;
    public RewardAmount[] Prizes => prizes;
}

/// <summary>What the adventure's screens need to know of its rules.</summary>
[ConfigType("adventure")]
public sealed class AdventureConfig : ConfigObject
{
    public string featureId = "";
    public string zivazoTableId = "";
    public string coincheTableId = "";

    /// <summary>The cool-down after a swap that was made with attempts left.</summary>
    public int missionChangeWithVideoSecondsDelay;

    /// <summary>One more attempt.</summary>
    public PaymentAmount[] purchaseAttemptCurrencyCost = [];

    /// <summary>Coupons are sold while it runs.</summary>
    public bool canBuyCoupon;

    public string FeatureId => featureId;
    public string ZivazoTableId => zivazoTableId;
    public string CoincheTableId => coincheTableId;
    public int MissionChangeWithVideoSecondsDelay => missionChangeWithVideoSecondsDelay;
    public PaymentAmount[] PurchaseAttemptCurrencyCost => purchaseAttemptCurrencyCost;
    public bool CanBuyCoupon => canBuyCoupon;
}

/// <summary>A stop of the map, known by its configuration's name.</summary>
[ConfigType("adventureStep")]
public sealed class StepConfig : ConfigObject
{
    public string prizeId = "";

    /// <summary>Its place on the map, from 0.</summary>
    public int index;

    public string PrizeId => prizeId;
    public int Index => index;
}
