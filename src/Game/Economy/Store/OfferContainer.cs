using Harbinet.Sorvel.Offers;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.StoreV3;
using R3;

namespace Harbinet.Store.Backend;

public interface IContainerEmitter
{
    Observable<ContainerInstance> ObserveContainer();
}

/// <summary>
/// What shows offers. Several things may end an offer in one moment (it is sold out, it closes after a purchase, a chest
/// opens), so they tell the screen, which leaves once.
/// </summary>
public interface IOfferScreen
{
    /// <summary>There is nothing more to buy here.</summary>
    void Leave(ContainerInstance offer);

    /// <summary>The offer's button has sold something. It is told before anything else follows from that.</summary>
    void Sold(ContainerInstance? offer, bool opensChest);
}

/// <summary>
/// The root of an offer's template: it follows the container, and ends the offer when nothing is left to buy, or its time is up.
/// </summary>
public sealed class OfferContainer : OfferContainerDisplayer, IContainerEmitter
{
    public const string DefaultLimitFormat = "{0} / {1}";
    public const string FreeChestTag = "freeChest";

    public string preLimitLocalizationKey = "";

    /// <summary>Takes what remains, and the limit.</summary>
    public string limitFormat = DefaultLimitFormat;

    public TextLabel? limitText;
    public SceneObject? limitObj;

    /// <summary>Each is shown when the container's properties name it.</summary>
    public SceneObject[] activableObjects = [];

    // Two states of a container are equal, and each must be told.
    readonly ReactiveProperty<ContainerInstance?> _container = new(null, ReferenceEqualityComparer.Instance);

    ContainerInstance? ended;

    public ContainerInstance? Container => _container.Value;

    public string? ContainerId => Container?.id;

    /// <summary>What was bought is still being shown: an offer that is sold out ends only afterwards.</summary>
    public bool IsBusy
    {
        get;
        set
        {
            field = value;
            LeaveIfOver();
        }
    }

    public Observable<ContainerInstance> ObserveContainer() => _container.WhereNotNull();

    public override Task<bool> IsDisplayable(ContainerInstance container, CancellationToken cancel = default) => Task.FromResult(true);

    public override Task Fill(ContainerInstance container, CancellationToken cancel = default)
    {
        _container.Value = container;
        limitObj.SetActiveIfNot(container.remaining > 0);
        if (container.remaining > 0)
            limitText?.Text = LimitText(container, limitFormat, preLimitLocalizationKey);
        var shown = container.GetProperties<StorePanelControllerV3.PriorityOfferData>()?.ActivableObjects ?? [];
        foreach (var optional in activableObjects)
            optional.SetActive(shown.Contains(optional.Name));

        LeaveIfOver();
        return Task.CompletedTask;
    }

    public void ReloadContainer(TransactionResult result) =>
        OnContainerUpdated(Services.Get<ISorvelPurchasing>().GetContainerCached(ContainerId));

    public void Leave()
    {
        if (GetComponentInParent<IOfferScreen>(includeInactive: true) is { } screen)
            screen.Leave(Container!);
        else
            ServiceLocator.NavigationSystem.EnqueueNavigationBack();
    }

    internal static string LimitText(SaleInstance sale, string format, string preKey)
    {
        var counts = string.Format(
            format.Contains("{0}") && format.Contains("{1}") ? format : DefaultLimitFormat, sale.remaining, sale.limit);
        return preKey.Length == 0 ? counts : $"{preKey.GetLocalization()} {counts}";
    }

    protected override void OnEnable() => Services.Get<ISorvelPurchasing>().ContainerUpdated += OnContainerUpdated;

    protected override void OnDisable() => Services.GetIfExists<ISorvelPurchasing>()?.ContainerUpdated -= OnContainerUpdated;

    protected override void OnUpdate()
    {
        if (Container is { } container && container != ended && !container.IsActive())
            LeaveIfOver();
    }

    /// <summary>
    /// A question, also one that another popup covers, a video or a purchase under way belongs to a button, which goes with the
    /// screen that is left or built anew.
    /// </summary>
    internal static bool IsAnyButtonBusy => Popup.IsAnyOpen || BlackOverlayLoadingComponent.IsHeld;

    static bool IsOver(ContainerInstance container) =>
        container.remaining == 0 || container.AllBought() || (!container.IsActive() && !IsAnyButtonBusy);

    // The free chest is sold out for most of the day, and shows when it returns.
    void LeaveIfOver()
    {
        if (IsBusy || Container is not { } container || container.Tags.Contains(FreeChestTag) || !IsOver(container))
            return;
        ended = container;
        Leave();
    }

    void OnContainerUpdated(ContainerInstance? container)
    {
        if (container is not null && container.Equals(Container))
            Fill(container).Forget();
    }
}
