namespace Harbinet.Sorvel.Purchasing.Engine;

/// <summary>Tells when the period of a purchasable ends, so that screens learn of it without asking the server.</summary>
public sealed class SorvelPurchasingTimer : Component, IDisposable
{
    static readonly TimeSpan Horizon = TimeSpan.FromHours(24);

    readonly List<PurchasableTimer> purchasableTimers = [];
    Action<PurchasableInstance> callback = null!;

    public static SorvelPurchasingTimer Create(Action<PurchasableInstance> callback, IEnumerable<PurchasableInstance>? purchasables = null)
    {
        var owner = new SceneObject("[Sorvel Purchasing Timer]");
        DontDestroyOnLoadManager.DontDestroyOnLoad(owner);
        var timer = owner.AddComponent<SorvelPurchasingTimer>(it => it.callback = callback);
        timer.AddPurchasables(purchasables ?? []);
        return timer;
    }

    /// <summary>Takes those that end within a day. One that is counted down already keeps the earlier end.</summary>
    public void AddPurchasables(IEnumerable<PurchasableInstance?> purchasables)
    {
        var now = ServiceLocator.NowProvider.UtcNow;
        foreach (var purchasable in purchasables)
        {
            if (string.IsNullOrEmpty(purchasable?.id) || purchasable.Expire - now is var left && (left.TotalSeconds <= 1 || left > Horizon))
                continue;
            var end = purchasable.Expire.AddSeconds(1);
            if (purchasableTimers.Exists(running => running.Purchasable.Equals(purchasable) && running.End <= end))
                continue;
            RemovePurchasable(purchasable);
            purchasableTimers.Add(new(purchasable, end));
        }
    }

    public void RemovePurchasable(PurchasableInstance purchasable) =>
        purchasableTimers.RemoveAll(running => running.Purchasable.Equals(purchasable));

    public void Dispose() => Destroy(SceneObject);

    // Goes by the clock, not by adding up frames: those stop while the machine sleeps. A frame tells of one end at most.
    protected override void OnUpdate()
    {
        if (purchasableTimers.Count == 0)
            return;
        var now = ServiceLocator.NowProvider.UtcNow;
        for (var i = 0; i < purchasableTimers.Count; i++)
        {
            var (purchasable, end) = purchasableTimers[i];
            if (end > now)
                continue;
            purchasableTimers.RemoveAt(i);
            callback(purchasable);
            return;
        }
    }

    readonly record struct PurchasableTimer(PurchasableInstance Purchasable, DateTime End);
}
