using Harbinet.Sorvel.Offers;
using Harbinet.Sorvel.Purchasing;

namespace Harbinet.Store.Backend;

public sealed class BlockClosingBeforeRedeemData : DefaultOfferData
{
    /// <summary>A free step that was paid for by the step before must be taken before the offer can be closed.</summary>
    public bool BlockClosingBeforeRedeem => Properties.GetBoolOrDefault("blockClosingBeforeRedeem");
}

/// <summary>
/// One step of an offer whose purchasables are bought one after the other. Its three events tell the template how it stands.
/// </summary>
public sealed class CrazyOffer : OfferButton
{
    public SceneEvent onPurchasable = new();
    public SceneEvent onPurchased = new();
    public SceneEvent onBlocked = new();
    public CrazyOffer? previousCrazyStep;

    /// <summary>Points at a free step.</summary>
    public StepSequencePlayer? handController;

    /// <summary>Active while this step keeps the offer open.</summary>
    public SceneObject? backBlocker;

    public Button[] backButtons = [];

    /// <summary>As the service knows it now.</summary>
    public PurchasableInstance? MyPurchasable =>
        Array.Find(CachedContainer?.Purchasables ?? [], purchasable => purchasable.id == purchasableId);

    public BlockClosingBeforeRedeemData? Properties => CachedContainer?.GetProperties<BlockClosingBeforeRedeemData>();

    OfferContainer? Offer => GetComponentInParent<OfferContainer>(includeInactive: true);

    ContainerInstance? CachedContainer => Service?.GetContainerCached(Offer?.ContainerId);

    public void OnPreviousOfferPurchasableUpdated(PurchasableInstance purchasable) =>
        UpdateGraphics(MyPurchasable, previousCrazyStep?.MyPurchasable);

    /// <summary>The steps share the buttons, which stay off while any of them blocks.</summary>
    public void BlockNavigationBack(bool blocked)
    {
        backBlocker?.SetActive(blocked);
        var isAnyBlocking = Offer?.GetComponentsInChildren<CrazyOffer>().Any(step => step.backBlocker is { ActiveSelf: true }) ?? blocked;
        foreach (var button in backButtons.Where(button => button.IsPresent()))
            button.Interactable = !isAnyBlocking;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Service?.ContainerUpdated += OnContainerUpdated;
        ListenWhileEnabled(onPurchaseFail, LetGo);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        Service?.ContainerUpdated -= OnContainerUpdated;
    }

    protected override void OnOperationPurchasableUpdated(PurchasableInstance? purchasable)
    {
        base.OnOperationPurchasableUpdated(MyPurchasable);
        UpdateGraphics(MyPurchasable, previousCrazyStep?.MyPurchasable);
    }

    void OnContainerUpdated(ContainerInstance container)
    {
        if (order == 0 && container.id == Offer?.ContainerId && MyPurchasable is { } mine)
            Sell(mine, container);
    }

    /// <summary>A step that can't be taken must not hold the player for good.</summary>
    void LetGo(Exception error) => BlockNavigationBack(false);

    void UpdateGraphics(PurchasableInstance? mine, PurchasableInstance? previous)
    {
        if (mine is null || order > 0 && previous is null || IsDestroyed)
            return;
        var state = mine.remaining < 1 ? onPurchased : order > 0 && previous!.remaining >= 1 ? onBlocked : onPurchasable;
        var isGift = state == onPurchasable && mine.IsFree();
        BlockNavigationBack(isGift && previous?.IsFree() == false && Properties is { BlockClosingBeforeRedeem: true });
        handController?.Stop();
        handController?.SceneObject.SetActive(isGift);
        if (isGift)
            handController?.Play();
        state.Invoke();
    }
}

/// <summary>While it is active, there is no way back.</summary>
public sealed class BackBlocker : Component
{
    protected override void OnEnable() => ServiceLocator.NavigationSystem.SetNavigationBackRule(Refuse);

    protected override void OnDisable() => ServiceLocator.NavigationSystem.RemoveNavigationBackRule(Refuse);

    bool Refuse() => false;
}
