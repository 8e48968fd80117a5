using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.FTUE;

namespace Zivazo.StoreV2;

/// <summary>
/// The start-up step that loads the store's templates. It also keeps the lists of the older store of sections, which only
/// its gallery shows.
/// </summary>
public sealed partial class StoreDirector : BaseBundleDownloader<StoreCellTemplatesConfig>
{
    const string FirstTimeOffer = "Store_FTUEOffer";

    static readonly string[] FirstStepsWithOffer = [FirstStepIds.ShowStore, FirstStepIds.ShowMetagame, FirstStepIds.PlayMetagame];

    List<GSData_StoreSection> storeSections = [];
    List<GSData_StoreSection> homeSections = [];
    List<GSData_StoreElement> elements = [];
    int userDivisionWhenDataLoaded = -1;

    public override string BundleAssetName => "store_prefab_config";

    public override string DefaultBundleAssetName => "store_default_config";

    /// <summary>A call for the list has ended, whether it has failed or not.</summary>
    public SceneEvent StoreReloaded { get; } = new();

    public StoreCloudOps CloudOps { get; } = new();

    public bool NeedToReload => !Sections.Any()
        || Sections.Any(section => section.StartValidity > Now || section.EndValidity < Now)
        || ServiceLocator.RuzuraDeze?.Grade != userDivisionWhenDataLoaded;

    public DateTime NextExpiryDate => Sections.Any() ? Sections.Min(section => section.EndValidity) : Now;

    static DateTime Now => ServiceLocator.NowProvider.UtcNow;

    IEnumerable<GSData_StoreSection> Sections => storeSections.Concat(homeSections);

    /// <summary>Empties the lists and reads the player's two files anew.</summary>
    public void Initialize()
    {
        (storeSections, homeSections, elements) = ([], [], []);
        LoadNumPurchases();
        LoadPendingPurchases();
    }

    /// <summary>Notes the player's grade, and leaves the lists empty: whoever shows them fills them with <see cref="SetLists"/>.</summary>
    /// <param name="received">Gets the answer.</param>
    public void LoadData(Action<Store_ListEventDataOutput>? received, Action? finallyCallback)
    {
        Initialize();
        Log.Info("[StoreDirector] LoadData");
        ServerEventHandler.GetEvent<Store_ListEventDataInput, Store_ListEventDataOutput>()
            .Then(answer =>
            {
                userDivisionWhenDataLoaded = ServiceLocator.RuzuraDeze?.Grade ?? -1;
                received?.Invoke(answer);
            })
            .Finally(() =>
            {
                StoreReloaded.Invoke();
                finallyCallback?.Invoke();
            })
            .Send(new());
    }

    public void SetLists(Store_ListEventDataOutput list)
    {
        var byPlace = list.sections.ToLookup(section => SectionTypes.Named(section.type) == SectionType.HOME);
        (storeSections, homeSections, elements) = ([.. byPlace[false]], [.. byPlace[true]], list.elements);
    }

    public List<GSData_StoreSection> GetHomeSections() => homeSections;

    /// <summary>Never empty: there is always the free chest. An offer for beginners shows only during their first steps.</summary>
    public List<GSData_StoreSection> GetStoreSections() => storeSections is []
        ? [GSData_StoreSection.DefaultChestSection]
        : storeSections.FindAll(section => section.Id?.StartsWith(FirstTimeOffer, StringComparison.Ordinal) != true
            || FirstStepsWithOffer.Any(step =>
                ServiceLocator.ftueManager?.GetProgressElementState(step) == ProgressionElement.ElementState.InProgress));

    public GSData_StoreElement? GetStoreElement(string id) => elements.Find(element => element.Id == id);

    public void PurchaseWithCurrency(string elementId, string? preferredIngredient, StoreCallbacks callbacks) =>
        CloudOps.PurchaseWithCurrency(elementId, preferredIngredient, callbacks);

    public void PurchaseIAP(
        string elementId, string platform, string receipt, string currCode, string? preferredIngredient, float price,
        StoreCallbacks callbacks) =>
        CloudOps.PurchaseIAP(elementId, platform, receipt, currCode, preferredIngredient, price, callbacks);

    public void ConsumeChest(string chestShortCode, string? preferredIngredient, StoreCallbacks callbacks) =>
        CloudOps.ConsumeChest(chestShortCode, preferredIngredient, callbacks with
        {
            Callback = outcome =>
            {
                AnalyticsContext[] contexts = outcome.TransactionCtx is { } transaction ? [transaction] : [];
                ServiceLocator.Analytics.SendEvent(new PrizeRedeem("storechest_" + chestShortCode, "store"), Feature.Store, contexts);
                callbacks.Callback?.Invoke(outcome);
            },
        });
}
