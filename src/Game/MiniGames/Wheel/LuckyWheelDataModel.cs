using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Economy;
using Harbinet.Foundation;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Store;
using Harbinet.Store.StoreV3;
using R3;

namespace Harbinet.LuckyWheel;

/// <summary>The wheel of each offer as the server last told it, and its two calls.</summary>
public sealed class LuckyWheelDataModel
{
    /// <summary>The offer that sells its spins.</summary>
    public const string Container = "luckyWheel";

    const string IssueType = "offer_wheel";

    /// <summary>By the container's id. The user is kept along, so that nobody sees another account's wheel.</summary>
    readonly Dictionary<string, CachingObservable<(LuckyWheelSlice[] Slices, string? UserId)>> _cachedObservableData = [];

    LuckyWheelExtraction[] _lastExtractedData = [];

    /// <summary>The offer in which the wheel was last seen.</summary>
    public ContainerInstance? LastNavigatedContainerId { get; set; }

    /// <summary>Whether the lowest layer is that of a free spin.</summary>
    public bool HasFreeLayer { get; set; }

    static string? UserId => ServiceLocator.RuzuraDeze?.UserId;

    public Observable<LuckyWheelSlice[]> LuckyWheelData(ContainerInstance container) =>
        GetData(container).Select(static data => data.Slices);

    public CachingObservable<(LuckyWheelSlice[] Slices, string? UserId)> GetData(ContainerInstance container)
    {
        if (!_cachedObservableData.TryGetValue(container.id, out var data))
            _cachedObservableData[container.id] = data =
                CachingObservable.FromAsyncCached(() => GetDataRpc(container), static kept => IsValid(kept.Value),
                    static _ => Observable.Never<R3.Unit>());
        return data;
    }

    public async Task<(LuckyWheelSlice[] Slices, string? UserId)> GetDataRpc(ContainerInstance container)
    {
        var answer = await ServerEventHandler.CallEventAsync<LuckyWheelGetDataInput, LuckyWheelGetDataOutput>(
            new() { ContainerId = container.id }, showBlackOverlay: false);
        HasFreeLayer = container.Purchasables.Any(static purchasable => purchasable.IsFree());
        Log.Info($"[LUCKYWHEEL] GetData result slices: {string.Join<LuckyWheelSlice>(", ", answer.Slices)}");
        return (answer.Slices, UserId);
    }

    public async Task<LuckyWheelExtraction[]> ConsumeAllRpc(string containerId)
    {
        var answer = await ServerEventHandler.CallEventAsync<LuckyWheelConsumeAllInput, LuckyWheelConsumeAllOutput>(
            new() { ContainerId = containerId }, showBlackOverlay: false);
        Log.Info($"[LUCKYWHEEL] ConsumeAllRpc result : {RecordJson.WriteSet(answer)}");
        return answer.Results;
    }

    /// <summary>Uses up all spins.</summary>
    /// <param name="purchasable">What they were bought with, for analytics; none when that isn't known.</param>
    /// <returns>For each spin the slice that was won, what stands in its place now, and the wheel.</returns>
    public async Task<(LuckyWheelSlice Won, LuckyWheelSlice Upgraded, LuckyWheelSlice[] Wheel)[]> GetExtractionData(
        ContainerInstance container, PurchasableInstance? purchasable)
    {
        var extractions = await ConsumeAllRpc(container.id);
        (LuckyWheelSlice, LuckyWheelSlice, LuckyWheelSlice[])[] spins =
            [.. extractions.Select(static spin => (spin.ExtractedSlice, spin.Slices[spin.ExtractedSlice.SliceIndex], spin.Slices))];
        _lastExtractedData = extractions;
        if (purchasable is not null)
            SendWheelPurchaseAnalytic(container, purchasable);
        return spins;
    }

    /// <param name="forceInvalidation">Asks the server anew, in place of taking the wheel as the last spin left it.</param>
    public void InvalidateData(string containerId, bool forceInvalidation)
    {
        if (!_cachedObservableData.TryGetValue(containerId, out var data))
            return;
        if (forceInvalidation || _lastExtractedData is not [.., var last])
            data.Invalidate();
        else
            data.Invalidate((last.Slices, UserId));
    }

    public static bool IsValid((LuckyWheelSlice[] Slices, string? UserId) data) => data.UserId == UserId;

    public void SendWheelPurchaseAnalytic(ContainerInstance container, PurchasableInstance purchasable)
    {
        Diagnose($"Sending end analytic for purchasable {purchasable.id}");
        AnalyticsContext?[] contexts =
        [
            Services.Get<ISorvelClient>().GetLatestTransactionForRpc(TrackedRpcTransactions.LuckyWheel_ConsumeAll),
            OfferCtx.GetWith(container.id.PurchasingAnalyticsId()),
            AdditionalCtx.GetWith($"[{string.Join(", ", _lastExtractedData.Select(static spin => RecordJson.WriteSet(new
            {
                sliceIndex = spin.ExtractedSlice.SliceIndex,
                layerIndex = spin.ExtractedSlice.LayerIndex,
                rewards = spin.ExtractedSlice.Rewards.Select(static reward => new { reward.id, reward.amount }).ToArray(),
            })))}]"),
        ];
        RavozaVadiridaVerudider.SendEndPurchaseAnalytics(purchasable, Feature.Store, [.. contexts.OfType<AnalyticsContext>()]);
    }

    internal static void Diagnose(string message) => ServiceLocator.Analytics.SendEvent(LogIssue.GetWith(message, IssueType));
}
