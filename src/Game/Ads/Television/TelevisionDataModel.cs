using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Economy;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.Backend;
using R3;
using static Harbinet.Ads.TelevisionPurchasables;

namespace Harbinet.Ads;

/// <summary>The daily ladder of rewarded videos. Its steps are the store's purchasables; which one is open is worked out here.</summary>
public sealed class TelevisionDataModel : IDisposable
{
    const string PrizeType = "television";

    readonly Subject<Unit> reloads = new();
    IDisposable? watching;
    bool isBuying;

    /// <summary>The ladder now, and after each change. It waits for the store and the inventory.</summary>
    public Observable<TelevisionStep[]> Steps => ServicesUtility.ObserveGet<ISorvelPurchasing, ISorvelInventory>().SelectMany(_ =>
    {
        watching ??= Times.ResetTimerEnded.Merge(ObserveGrade).Subscribe(_ => Reload().Forget());
        Observable<Unit>[] changes = [reloads, Times.CooldownChanged, ObserveTelevisionCurrency.AsUnitObservable(),
            Purchasing.ObservePurchasablesUpdate(TelevisionStepTag).AsUnitObservable()];
        AssumeTheLongestCooldown();
        return changes.Merge().Select(_ => Ladder());
    });

    /// <summary>Speaks when there are steps, and exactly one purchasable beside them.</summary>
    public Observable<Unit> ObserveFeatureReady =>
        Steps.Where(static steps => steps.Length > 0 && Purchasing.GetPurchasablesCached(TelevisionTag).Count(IsWatch) == 1)
            .AsUnitObservable();

    public Observable<int> ObserveStepAmount => Steps.Select(static steps => steps.Length).DistinctUntilChanged();

    public Observable<long> ObserveTelevisionCurrency =>
        Services.Get<ISorvelInventory>().ObserveCurrencyUpdate(Progress, emitCurrentValue: true);

    public long VideosWatched => Services.Get<ISorvelInventory>().GetCurrency(Progress);

    static Observable<Unit> ObserveGrade =>
        Observable.EveryValueChanged(ServiceLocator.RuzuraDeze!, static user => user.Grade).Skip(1).AsUnitObservable();

    static ISorvelPurchasing Purchasing => Services.Get<ISorvelPurchasing>();

    static TelevisionTimeModel Times => ServiceLocator.TelevisionTimeModel;

    static DateTime Now => ServiceLocator.NowProvider.UtcNow;

    static TransactionCtx? LatestTransaction =>
        Services.Get<ISorvelClient>().GetLatestTransactionForRpc(TrackedRpcTransactions.Purchasing_CompletePurchase);

    public Observable<TelevisionStep> ObserveCurrentStep() => Steps.Select(TelevisionStep.CurrentOf).WhereNotNull();

    public Observable<TelevisionStep> ObserveStep(int order) =>
        Steps.Select(steps => Array.Find(steps, step => step.Order == order)).WhereNotNull();

    /// <summary>Counts down while the step cools down; otherwise says how long it would.</summary>
    public Observable<string> ObserveCooldownTimer(int order) => ObserveStep(order)
        .Select(static step =>
            step.State == TelevisionStepState.Cooldown
                ? Times.CooldownTimer
                : Observable.Return(TelevisionTimeModel.Format(step.CooldownDuration)))
        .Switch();

    public Observable<string> ObserveResetTimer() => Times.ResetTimer;

    public async Task ExecuteVideoWatched()
    {
        var watch = Purchasing.GetPurchasablesCached(TelevisionTag).FirstOrDefault(IsWatch)
            ?? throw new InvalidOperationException("[TelevisionDataModel] Purchasable is missing");
        // Yesterday's steps end at midnight, while today's are still on their way.
        if (Ladder() is [])
            await Reload();
        var (step, count, watched) = (CurrentStep(), Ladder().Length, VideosWatched);
        if (await Buy(watch, nameof(ExecuteVideoWatched)))
            ServiceLocator.Analytics.SendEvent(new PrizeSteptoredeem($"television_{step.Order}", watched + 1, "adv", count, PrizeType),
                Feature.Television, LatestTransaction);
    }

    public async Task ExecuteRedeemCurrentStep()
    {
        // At midnight there is none for a moment, and yesterday's prize has been paid by itself.
        if (isBuying || TelevisionStep.CurrentOf(Ladder()) is not { } step
            || !await Buy(step.Purchasable, nameof(ExecuteRedeemCurrentStep)))
            return;
        ServiceLocator.Analytics.SendEvent(new PrizeRedeem($"television_{step.Order}", PrizeType), Feature.Television, LatestTransaction);
        Times.SetCooldown(Now + step.NextStepCooldownDuration);
    }

    /// <summary>Everybody who follows the ladder reads it anew from the store.</summary>
    public void ClearCache() => reloads.OnNext(default);

    public void Dispose() => watching?.Dispose();

    static bool IsWatch(PurchasableInstance purchasable) => !purchasable.tags!.Contains(TelevisionStepTag);

    TelevisionStep[] Ladder() => TelevisionStep.Ladder(
        Purchasing.GetPurchasablesCached(TelevisionStepTag).Where(static step => step.window?.EndUtc() > Now), VideosWatched,
            isCoolingDown: Times.GetCooldownEndDate() >= Now);

    TelevisionStep CurrentStep() =>
        TelevisionStep.CurrentOf(Ladder()) ?? throw new InvalidOperationException("[TelevisionDataModel] Current step is null");

    // An earlier server doesn't tell a device that has never seen this player how much of a cooldown is left.
    void AssumeTheLongestCooldown()
    {
        if (!Times.IsCooldownKnown && Ladder() is [_, ..] steps)
            Times.SetCooldown(Now + steps.Max(static step => step.CooldownDuration));
    }

    async Task Reload()
    {
        await Purchasing.GetActivePurchasables([TelevisionStepTag]);
        ClearCache();
    }

    // The purchase's task ends well even when it has failed.
    async Task<bool> Buy(PurchasableInstance purchasable, string errand)
    {
        using var purchase = new PurchaseOperation(purchasable, Feature.Television, sendStart: false, sendEnd: false, sendFail: false);
        var hasSucceeded = false;
        purchase.OnPurchaseSuccess += _ => hasSucceeded = true;
        purchase.OnPurchaseFail += Fail;
        isBuying = true;
        try
        {
            await purchase.PurchaseTask();
        }
        catch (Exception error)
        {
            Fail(error);
        }

        isBuying = false;
        return hasSucceeded;

        void Fail(Exception error)
        {
            ExceptionHandler.HandleException(
                new InvalidOperationException($"Television {errand}: {error.GetType().Name}, {error.Message}"));
            ToastManager.ShowLocalized("RequestError", ToastType.Error);
        }
    }
}
