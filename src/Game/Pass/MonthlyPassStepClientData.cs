using Harbinet.Events;

namespace Zivazo;

/// <summary>The track of a chest.</summary>
public enum MonthlyPassChestType { Paid, Free, Extra }

/// <summary>Several can hold at once; the first in this order counts.</summary>
public enum MonthlyPassChestStatus { TimeLocked, PaidLocked, Closed, Open, Redeemed }

public enum MonthlyPassStepStatus { Completed, Unlocked, Locked }

/// <summary>
/// One step of the pass with its three chests, as the server last told them. Only <see cref="Progress"/> follows the points at once.
/// </summary>
public sealed record MonthlyPassStepClientData(
    MonthlyPassStepConfig StepConfig, MonthlyPassStepContainer FreeStepData, MonthlyPassStepContainer PaidStepData,
    MonthlyPassStepContainer ExtraStepData, bool IsPassPurchased, bool IsExtraPassPurchased, long CurrentPoints, int PointsRequired)
{
    public int StepIndex => FreeStepData.index;

    /// <summary>From the beginning of the month.</summary>
    public int TotalPointsRequired => StepConfig.unlockPoints;

    public bool IsFreeStepUnblockable => FreeStepData.isUnblockable;

    /// <summary>The points that were earned since the step before.</summary>
    public int Progress => (int)Math.Clamp(PointsSinceStepBefore, 0, PointsRequired);

    /// <summary>More than the step takes, while time hasn't opened the next one.</summary>
    public long PointsSinceStepBefore => ServiceLocator.MonthlyPassDataGetter.MonthPoints - TotalPointsRequired + PointsRequired;

    public DateTime TimeToUnlock => DateTimeUtils.ParseStringToDate(FreeStepData.unblockDate, "O");

    public string HighlightKey => StepConfig.highlightKey;

    public string ChestType => StepConfig.ChestType;

    public RewardAmount[] FreeRewards => FreeStepData.generatedRewards;

    public RewardAmount[] PaidRewards => PaidStepData.generatedRewards;

    public RewardAmount[] ExtraRewards => ExtraStepData.generatedRewards;

    public bool FreeStepIs(MonthlyPassChestStatus state) => IsIn(FreeStepData, state, isBought: true);

    public bool PaidStepIs(MonthlyPassChestStatus state) => IsIn(PaidStepData, state, IsPassPurchased);

    public bool ExtraStepIs(MonthlyPassChestStatus state) => IsIn(ExtraStepData, state, IsExtraPassPurchased);

    public bool ChestIs(MonthlyPassChestType chest, MonthlyPassChestStatus state) => chest switch
    {
        MonthlyPassChestType.Free => FreeStepIs(state),
        MonthlyPassChestType.Paid => PaidStepIs(state),
        MonthlyPassChestType.Extra => ExtraStepIs(state),
        _ => throw new ArgumentOutOfRangeException(nameof(chest), chest, "The pass has three tracks."),
    };

    public bool Is(MonthlyPassStepStatus state) => state switch
    {
        MonthlyPassStepStatus.Locked => FreeStepData.isBlocked,
        MonthlyPassStepStatus.Unlocked => !FreeStepData.isBlocked,
        MonthlyPassStepStatus.Completed => !FreeStepData.isBlocked && FreeStepData.unlockPoints <= CurrentPoints,
        _ => throw new ArgumentOutOfRangeException(nameof(state), state, "No such state of a step."),
    };

    static bool IsIn(MonthlyPassStepContainer chest, MonthlyPassChestStatus state, bool isBought) => state switch
    {
        MonthlyPassChestStatus.TimeLocked => chest.isBlocked,
        MonthlyPassChestStatus.PaidLocked => !isBought,
        MonthlyPassChestStatus.Closed => !chest.isUnlocked,
        MonthlyPassChestStatus.Open => chest.isRedeamable,
        MonthlyPassChestStatus.Redeemed => chest.isRedeemed,
        _ => throw new ArgumentOutOfRangeException(nameof(state), state, "No such state of a chest."),
    };
}
