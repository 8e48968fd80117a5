namespace Zivazo;

// For whoever tries the pass out: chests without a screen, and calls that come one after the other.
public sealed partial class MonthlyPassDataGetter
{
    readonly Queue<Action> savedCallback = new();

    /// <summary>Runs after a call for a chest, even a failed one. Of several that wait, only the last runs.</summary>
    public void SaveCallback(Action callback) => savedCallback.Enqueue(callback);

    public void InvokeCallback()
    {
        if (savedCallback.TryDequeue(out var callback) && savedCallback.Count == 0)
            callback();
    }

    public Task CallRedeemNextFree() => RedeemNext(MonthlyPassChestType.Free, nameof(CallRedeemNextFree));

    public Task CallRedeemNextPaid() => RedeemNext(MonthlyPassChestType.Paid, nameof(CallRedeemNextPaid));

    public async Task CallRedeemAll()
    {
        await RedeemAll();
        Log.Info($"[MONTHLY PASS] {nameof(CallRedeemAll)}");
    }

    async Task RedeemNext(MonthlyPassChestType track, string call)
    {
        if (steps.Find(step => step.ChestIs(track, MonthlyPassChestStatus.Open)) is not { StepIndex: var next })
            return;
        await RedeemChest(next, track);
        Log.Info($"[MONTHLY PASS] {call} {next}");
    }
}
