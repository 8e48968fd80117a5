using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Foundation;

namespace Harbinet.Collections;

/// <summary>The player's sticker albums. A reader who needs several things takes one map of <see cref="Collections"/> for them.</summary>
public sealed partial class CollectiblesDataGetter()
    : BaseRunTimeTypedDataGetter<CollectibleCollectionsContainer>(CollectibleCollectionsContainer.Module)
{
    public const int NotificationCode = CollectibleCollectionsContainer.NotificationCode;
    public const string CollectiblesId = "collectibles";

    readonly PersistentJson<ReceivedCollectiblesContainer> receivedCollectibles =
        new("[CollectiblesDataGetter] ReceivedCollectibles", new());
    readonly PersistentBool collectionPageChanged = new("[CollectiblesDataGetter] CollectionPageChanged", false);
    readonly PersistentInt previousCollectedCount = new("[CollectiblesDataGetter] PreviousCollectedCount", 0);

    CollectablesBundles? bundles;
    SocketFollower? listener;

    /// <summary>Made anew at every reading, which also takes note that the albums have been looked at.</summary>
    public IReadOnlyDictionary<string, ClientCollection> Collections
    {
        get
        {
            (previousCollectedCount.Value, collectionPageChanged.Value) = (CollectedCount, false);
            if (HasData)
                Renewal.FetchIfDue(static () => { });
            var all = new OrderedDictionary<string, ClientCollection>();
            foreach (var album in MetaCollections)
                all[album.id] = new(album, Data?.collections.Find(state => state.id == album.id),
                    bundles?.collectionData.Find(pictures => pictures.collectionName == album.id), bundles?.defaultSticker);
            if (all.Values.FirstOrDefault(static album => album.IsActive) is { } active
                && all.TryGetValue(active.WillUnlockCollectionId, out var next))
                next.IsNextDivisionCollection = true;
            return all;
        }
    }

    /// <summary>Some albums begin anew at their dates.</summary>
    public DateTime NextReset =>
        Data?.collections.Select(ClientCollection.ResetDateOf).DefaultIfEmpty(DateTime.MaxValue).Min() ?? DateTime.MaxValue;

    DataRenewal<CollectibleCollectionsContainer> Renewal => field ??= new(this, _ => NextReset);

    public MetaCollection[] MetaCollections => ServiceLocator.MainConfig.collectiblesCollection;

    public MetaCollectionGeneric CollectionGeneric => ServiceLocator.MainConfig.collectiblesConfig;

    public int CollectedTarget => CollectionGeneric.CollectedTarget;

    public int CollectedCount => Data?.collectedCount ?? 0;

    public DateTime NextRedeemCollectedDate =>
        Data is { nextRedeemCollectedDate: { Length: > 0 } date } ? DateTimeUtils.ParseStringToDate(date, "O") : DateTime.MinValue;

    public bool CanRedeemCollected => CollectedCount >= CollectedTarget && ServiceLocator.NowProvider.UtcNow > NextRedeemCollectedDate;

    public string CollectedPrizeShortCode => CollectionGeneric.CollectedPrizeShortCode;

    /// <summary>There are stickers that no page has shown yet.</summary>
    public bool CollectionsPageChanged => collectionPageChanged.Value;

    public int PreviousCollectedCount => previousCollectedCount.Value;

    public override void Initialize(GenericRunTimeDataGetter generic)
    {
        base.Initialize(generic);
        listener?.TearDown();
        listener = new(Services.Get<ISorvelClient>(),
            socket => socket.ReceivedNotification += ReceivedNotification, socket => socket.ReceivedNotification -= ReceivedNotification,
            () => ReloadData(showBlackOverlay: false));
        listener.InitializeNotificationListener().Forget();
    }

    public ClientCollection? GetCurrentDivisionCollection() => CurrentOf(Collections);

    /// <summary>The albums whose stickers can be found now.</summary>
    public IReadOnlyList<ClientCollection> GetWinnableCollections()
    {
        // Before the albums open, none can be filled.
        if (!HasData)
            return [];
        var all = Collections;
        var current = CurrentOf(all)?.LocalizedName;
        return [.. all.Values.Where(album =>
            album.LocalizedName == current || album is { Type: CollectionType.Special, IsTimedCollectionInDateRange: true })];
    }

    /// <summary>The server has given these.</summary>
    /// <param name="doCgaAnimation">They fly to the top bar.</param>
    public void AddCollectibles(IReadOnlyList<ReceivedCollectible>? received, bool doCgaAnimation)
    {
        if (received is null or [])
            return;
        collectionPageChanged.Value = true;
        receivedCollectibles.Value = new([.. receivedCollectibles.Value.collectibles, .. received]);
        foreach (var (album, sticker) in received)
            if (Data?.collections.Find(state => state.id == album) is { } state)
                Add(state, sticker);

        if (GetCurrentDivisionCollection() is { } current && current.Is(CollectionStatus.Completed))
        {
            Data!.collections.Find(static state => state.isActive)!.isActive = false;
            Data.collections.Find(state => state.id == current.WillUnlockCollectionId)?.isActive = true;
        }

        if (doCgaAnimation)
            ServiceLocator.CgaController.AddCollectibles([.. received]);
        Data?.collectedCount += received.Count;
        Report(received.CountBy(static sticker => $"{sticker.collection}_{sticker.collectible}"));
    }

    /// <exception cref="Exception">The call has failed; nothing has changed.</exception>
    public async Task<List<RewardAmount>> RedeemCollected()
    {
        var answer = await ServerEventHandler
            .CallEventAsync<Collectibles_RedeemCollectedEventDataInput, Collectibles_RedeemCollectedEventDataOutput>(new());
        ServiceLocator.Analytics.SendEvent(PrizeRedeem.GetWith(CollectiblesId, "collected"), Feature.Collectibles, answer.TransactionDelta);
        return answer.Rewards;
    }

    /// <inheritdoc cref="RedeemCollected"/>
    public async Task<List<RewardAmount>> RedeemCollection(string id)
    {
        var answer = await ServerEventHandler
            .CallEventAsync<Collectibles_RedeemCollectionEventDataInput, Collectibles_RedeemCollectionEventDataOutput>(new()
            {
                CollectionId = id,
                CollectionType = Collections[id].Type == CollectionType.Division ? "division" : "special",
            });
        ServiceLocator.Analytics.SendEvent(PrizeRedeem.GetWith(CollectiblesId, id), Feature.Collectibles, answer.TransactionDelta);
        return answer.Rewards;
    }

    public IReadOnlyList<string> GetChangedCollectionIds() =>
        [.. receivedCollectibles.Value.collectibles.Select(static sticker => sticker.collection).Distinct()];

    /// <summary>The stickers that have come since the album was last open, each once.</summary>
    public IReadOnlyList<string> GetChangedCollectiblesInCollection(string collection) =>
        [.. receivedCollectibles.Value.collectibles.Where(sticker => sticker.collection == collection)
            .Select(static sticker => sticker.collectible).Distinct()];

    public void SetColletionShown(string collection) =>
        receivedCollectibles.Value = new([.. receivedCollectibles.Value.collectibles.Where(sticker => sticker.collection != collection)]);

    public Sprite? GetCollectibleSprite(string collection, string sticker) =>
        bundles?.collectionData.Find(pictures => pictures.collectionName == collection)?.StickerOf(sticker) ?? bundles?.defaultSticker;

    public Sprite? GetCollectibleRandom() => bundles?.randomSticker;

    public void OnBundleDataReceived(CollectablesBundles pictures) => bundles = pictures;

    protected override void OnDataReceived(CollectibleCollectionsContainer data) { }

    static ClientCollection? CurrentOf(IReadOnlyDictionary<string, ClientCollection> all) =>
        all.Values.FirstOrDefault(static album => album.IsActive);

    static void Add(RunTimeCollection album, string id)
    {
        if (Array.Find(album.collectibles, sticker => sticker.id == id) is { } known)
            known.qty++;
        else
            album.collectibles = [.. album.collectibles, new() { id = id, qty = 1 }];
    }

    static void Report(IEnumerable<KeyValuePair<string, int>> gains) => ServiceLocator.Analytics.SendEvent(
        CollectiblesGetcollectibles.GetWith(
            [.. gains.Select(static gain => new CollectiblesGetcollectibles_Collectibles(gain.Key, gain.Value))]), Feature.Collectibles);

    /// <summary>The whole state, which may be the first that the game hears of the albums.</summary>
    void ReceivedNotification(SorvelNotification notification)
    {
        if (notification.Code != NotificationCode)
            return;
        ExceptionHandler.Guard(() =>
        {
            if (RecordJson.Read<CollectibleCollectionsContainer>(notification.Content) is not { collections.Count: > 0 } state)
                return;
            Report(
                from album in state.collections
                let before = Data?.collections.Find(former => former.id == album.id)?.collectibles ?? []
                from sticker in album.collectibles
                let gain = sticker.qty - (Array.Find(before, former => former.id == sticker.id)?.qty ?? 0)
                where gain > 0
                select new KeyValuePair<string, int>($"{album.id}_{sticker.id}", gain));
            Data = state;
        });
    }
}
