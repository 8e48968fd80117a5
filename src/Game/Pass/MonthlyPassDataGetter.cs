using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Competition;
using Harbinet.Events;

namespace Zivazo;

/// <summary>
/// The monthly pass: the server's last word on the player's steps and chests, joined with their configuration. The steps are made anew
/// whenever data arrive.
/// </summary>
public sealed partial class MonthlyPassDataGetter() : BaseRunTimeTypedDataGetter<MonthlyPassDataContainer>(MonthlyPassDataContainer.Module)
{
    List<MonthlyPassStepClientData> steps = [];
    MonthlyPassConfig? configuration;
    int _coinsSegmentationDivision = -1;
    DateTime received;

    public bool Initialized => HasData;

    public IReadOnlyList<MonthlyPassStepClientData> Steps => steps;

    /// <summary>The first that is still to be reached; once all that are open by date are reached, the last of these.</summary>
    public MonthlyPassStepClientData? CurrentStep =>
        steps.Find(static step => !step.Is(MonthlyPassStepStatus.Locked) && !step.Is(MonthlyPassStepStatus.Completed))
        ?? steps.FindLast(static step => step.Is(MonthlyPassStepStatus.Completed)) ?? steps.LastOrDefault();

    public MonthlyPassStepClientData? NextStepToUnblock => steps.Find(static step => step.FreeStepIs(MonthlyPassChestStatus.TimeLocked));

    public DateTime MonthEndDate => DateTimeUtils.ParseStringToDate(Data?.expireDate ?? "", "O");

    /// <summary>
    /// Time opens the next step, or the month ends. Where a video has opened that step already, the next one can have a video then.
    /// </summary>
    public DateTime NextChange => steps.Where(step => step.FreeStepIs(MonthlyPassChestStatus.TimeLocked) || step.TimeToUnlock > received)
        .Select(static step => step.TimeToUnlock).Append(MonthEndDate).Min();

    public bool MonthHasEnded => Data is { isExpired: true } || MonthEndDate < ServiceLocator.NowProvider.UtcNow;

    public long MonthPoints => Data?.reachedPoints ?? ServiceLocator.RuzuraDeze?.MonthlyPoints ?? 0;

    public bool HasDoneTutorial => Data is { hasDoneTutorial: true };

    public bool PassPurchased => Data is { paidPassPurchased: true };

    public bool ExtraPassPurchased => Data is { extraPassPurchased: true };

    public string MonthlyPassIAPVg => configuration?.paidPassPurchasable ?? "";

    public string MonthlyExtraPassIAPVg => configuration?.extraPassPurchasable ?? "";

    public string MonthlyExtraPassDiscountedIAPVg => configuration?.extraPassDiscountedPurchasable ?? "";

    public MonthlyPassDataContainer.MonthlyPassHeaderData? MonthlyPassHeader => Data?.header;

    /// <summary>What the pass's tables give for the horse race today, and how much of it. The day changes while the data stay.</summary>
    public string RaceDailyIngredientId =>
        Data is { raceIngredient.Length: > 0 } ? ServiceLocator.RaceManager.hrConfig.IngredientForDay : "";

    public IntRange HorseRaceDonationRange =>
        new(Data?.raceIngredientExtractionRange.min ?? 0, Data?.raceIngredientExtractionRange.max ?? 0);

    public MonthlyPassMatchPoints MonthlyPointsForMatches => configuration?.monthlyPointsForMatches ?? new();

    public int OpenChests => steps.Sum(static step =>
        (step.FreeStepIs(MonthlyPassChestStatus.Open) ? 1 : 0) + (step.PaidStepIs(MonthlyPassChestStatus.Open) ? 1 : 0)
        + (step.ExtraStepIs(MonthlyPassChestStatus.Open) ? 1 : 0));

    public bool NoOpenChests => OpenChests == 0;

    /// <summary>An ended month whose chests wait stays until they are taken.</summary>
    public DataRenewal<MonthlyPassDataContainer> Renewal => field ??= new(this, data => data.isExpired ? DateTime.MaxValue : NextChange);

    /// <summary>
    /// Coins have grown with the grade, a lock's date has passed, or a new month has begun. One that ended with open chests stays.
    /// </summary>
    public bool IsDirty => Initialized
        && (ServiceLocator.RuzuraDeze?.Grade != _coinsSegmentationDivision
            || Renewal.IsDue || LacksPaidPass || (MonthHasEnded && NoOpenChests));

    /// <summary>The points have reached the current step.</summary>
    public bool NeedsReload => Initialized && CurrentStep is { } step && MonthPoints >= step.TotalPointsRequired;

    /// <summary>A pass was paid only after its popup had given up. The player's record knows of it, these data don't.</summary>
    bool LacksPaidPass => ServiceLocator.RuzuraDeze is { } user
        && (!PassPurchased && IsAhead(user.MonthlyPassEndDate) || !ExtraPassPurchased && IsAhead(user.ExtraMonthlyPassEndDate));

    public MonthlyPassStepClientData? NextStep(int index) => steps.ElementAtOrDefault(index);

    public void Reload(Action? callback, bool showBlackOverlay) => ReloadData(_ => callback?.Invoke(), showBlackOverlay);

    /// <summary>After a match: a step may have been reached.</summary>
    public void ProgressUpdate()
    {
        var before = CurrentStep?.StepIndex;
        ReloadData(_ =>
        {
            if (CurrentStep?.StepIndex is not { } now || now == before)
                return;
            Harbinet.Engine.Log.Info("[MONTHLY PASS] Progress Update");
            ServiceLocator.Analytics.SendEvent(MetagameContinue.GetWith($"step_{now}", "monthlyPass"), Feature.MonthlyPass_Free);
        });
    }

    protected override void OnDataReceived(MonthlyPassDataContainer data)
    {
        (_coinsSegmentationDivision, received) = (ServiceLocator.RuzuraDeze?.Grade ?? -1, ServiceLocator.NowProvider.UtcNow);
        configuration = ServiceLocator.MainConfig.monthlyPass;
        if (configuration is null)
            return;
        steps = [.. data.freeSteps.Select(free => StepOf(free, data, configuration.progressionSteps))];
        if (data.requireMonthlyCoinsReset)
            ResetMonthlyCoins().Forget();
    }

    static bool IsAhead(string? end) => end.ToDateTime() > ServiceLocator.NowProvider.UtcNow;

    MonthlyPassStepClientData StepOf(MonthlyPassStepContainer free, MonthlyPassDataContainer data, MonthlyPassStepConfig[] configs)
    {
        var (index, config) = (free.index, configs[free.index]);
        var gap = index == 0 ? config.unlockPoints : Math.Abs(config.unlockPoints - configs[index - 1].unlockPoints);
        return new(config, free, data.paidSteps[index],
            data.extraSteps?[index] ?? new(), data.paidPassPurchased, data.extraPassPurchased, MonthPoints, gap);
    }
}
