using Harbinet.Foundation;
using Harbinet.Store.Backend;

namespace Harbinet.Sorvel.Purchasing;

// What is on sale: fetched, kept, and brought up to date by the server's pushes and by the ends of periods.
public sealed partial class PurchasingService
{
    readonly OrderedDictionary<string, PurchasableInstance> purchasablesCache = [];
    readonly OrderedDictionary<string, ContainerInstance> containersCache = [];

    ISorvelSocket? notificationSocket;
    int listeningAttempt;

    public event Action<PurchasableInstance>? PurchasingUpdated;
    public event Action<ContainerInstance>? ContainerUpdated;
    public event Action? Reconnected;

    public async Task<IEnumerable<PurchasableInstance>> GetActivePurchasables(string[]? tags, bool includeExpired, string nextScheduling)
    {
        var request = new GetActivePurchasablesRequest
        {
            platform = platform, tags = tags, includeExpired = includeExpired, nextScheduling = nextScheduling,
        };
        var purchasables = (await Call<GetActivePurchasablesResponse>("GetActivePurchasables", request))?.purchasables ?? [];
        Array.ForEach(purchasables, Keep);
        return purchasables;
    }

    public async Task<PurchasableInstance?> GetActivePurchasable(string? purchasableId, string nextScheduling)
    {
        if (string.IsNullOrEmpty(purchasableId))
            return null;
        var request = new GetActivePurchasableRequest { platform = platform, purchasable = purchasableId, nextScheduling = nextScheduling };
        var purchasable = (await Call<GetActivePurchasableResponse>("GetActivePurchasable", request))?.purchasable;
        Keep(purchasable);
        return purchasable;
    }

    public async Task<IEnumerable<ContainerInstance>> GetActiveContainers(string[]? tags, bool includeExpired, string nextScheduling)
    {
        var request = new GetActiveContainersRequest
        {
            platform = platform, tags = tags, includeExpired = includeExpired, nextScheduling = nextScheduling,
        };
        var containers = (await Call<GetActiveContainersResponse>("GetActiveContainers", request))?.containers ?? [];
        Array.ForEach(containers, Keep);
        return containers;
    }

    public async Task<ContainerInstance?> GetActiveContainer(string containerId, string nextScheduling)
    {
        var request = new GetActiveContainerRequest { platform = platform, container = containerId, nextScheduling = nextScheduling };
        var container = (await Call<GetActiveContainerResponse>("GetActiveContainer", request))?.container;
        Keep(container);
        return container;
    }

    public IEnumerable<PurchasableInstance> GetPurchasablesCached(params string[]? tags) => Tagged(purchasablesCache.Values, tags);

    public IEnumerable<ContainerInstance> GetContainersCached(params string[]? tags) => Tagged(containersCache.Values, tags);

    public PurchasableInstance? GetPurchasableCached(string? id) => id is null
        ? null
        : purchasablesCache.GetValueOrDefault(id)
            ?? purchasablesCache.Values.FirstOrDefault(purchasable =>
                purchasable.Key == id && purchasable.IsAvailable(nowProvider.GetUtcNow()));

    public ContainerInstance? GetContainerCached(string? id) => id is null ? null : containersCache.GetValueOrDefault(id);

    public void ClearCache()
    {
        purchasablesCache.Clear();
        containersCache.Clear();
    }

    // A copy: whoever walks through it may cause a fetch on the way.
    static T[] Tagged<T>(IEnumerable<T> all, string[]? tags) where T : SaleInstance =>
        [.. tags is null or [] ? all : all.Where(instance => instance.Tags.Any(tags.Contains))];

    void Keep(ContainerInstance? container)
    {
        if (container is null)
            return;
        containersCache[container.id] = container;
        Array.ForEach(container.Purchasables, Keep);
    }

    void Keep(PurchasableInstance? purchasable)
    {
        if (string.IsNullOrEmpty(purchasable?.id))
            return;
        purchasablesCache[purchasable.id] = purchasable;
        timer.AddPurchasables([purchasable]);
    }

    void OnPurchasableTimer(PurchasableInstance ended)
    {
        // The count-down may be older than what is known by now: another purchase may have begun another period.
        var known = purchasablesCache.GetValueOrDefault(ended.id) ?? ended;
        if (known.Expire > nowProvider.GetUtcNow())
        {
            timer.AddPurchasables([known]);
            return;
        }

        purchasablesCache[known.id] = known.ResetExpiration();
        foreach (var container in containersCache.Values)
            container.UpdatePurchasable(known);
        PurchasingUpdated?.Invoke(known);
    }

    void OnSessionChanged(Session? session)
    {
        if (!string.IsNullOrEmpty(session?.UserId))
            ListenToServer().Forget();
    }

    async Task ListenToServer()
    {
        var attempt = ++listeningAttempt;
        try
        {
            var socket = await _client.NewSocket();
            if (attempt == listeningAttempt && !isTornDown)
                ListenTo(socket);
        }
        catch (Exception error)
        {
            Log.Warning($"[Purchase] No news of the store before the next sign-in: {error.Message}");
        }
    }

    void ListenTo(ISorvelSocket? socket)
    {
        notificationSocket?.ReceivedNotification -= OnNotification;
        notificationSocket?.Connected -= OnConnected;
        notificationSocket = socket;
        notificationSocket?.ReceivedNotification += OnNotification;
        notificationSocket?.Connected += OnConnected;
    }

    void OnConnected() => CatchUp().Forget();

    /// <summary>What the server would have pushed while the socket was down is lost, so the differences are fetched.</summary>
    async Task CatchUp()
    {
        // A running purchase must hear its own answer before its offer hears that it is sold out.
        await Frames.Until(() => !Busy, timer);
        var known = containersCache.Values.Concat<SaleInstance>(purchasablesCache.Values)
            .ToDictionary(sale => sale, sale => RecordJson.Write(sale));
        try
        {
            await Task.WhenAll(this.LoadDefaultContainers(), this.LoadDefaultPurchasables());
        }
        catch (Exception error)
        {
            Log.Warning($"[Purchase] The store stays as it was known: {error.Message}");
            return;
        }

        Announce(new PurchasingNotification
        {
            containers = [.. containersCache.Values.Where(IsNews)],
            purchasables = [.. purchasablesCache.Values.Where(IsNews)],
        });
        Reconnected?.Invoke();

        bool IsNews(SaleInstance sale) => known.GetValueOrDefault(sale) != RecordJson.Write(sale);
    }

    void OnNotification(SorvelNotification notification)
    {
        if (notification.Code != PurchasingConstants.NotificationCodes.UPDATE)
            return;
        try
        {
            Announce(RecordJson.Read<PurchasingNotification>(notification.Content));
        }
        catch (Exception error)
        {
            Log.Exception(error, "News of the store");
        }
    }

    void Announce(PurchasingNotification news)
    {
        foreach (var purchasable in news.Purchasables)
            Announce(purchasable);
        foreach (var container in news.Containers)
        {
            Keep(container);
            ContainerUpdated?.Invoke(container);
            Array.ForEach(container.Purchasables, Announce);
        }
    }

    void Announce(PurchasableInstance purchasable)
    {
        Keep(purchasable);
        PurchasingUpdated?.Invoke(purchasable);
    }
}
