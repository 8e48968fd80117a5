using Harbinet.Analytics.Events;
using Harbinet.Sorvel.Offers;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.Backend;
using Zivazo.StoreV2;

namespace Harbinet.Store;

/// <summary>
/// The body of an offer's popup: it builds the offer's template and binds its buttons. It serves "HomeOfferPopup", and
/// lies over any screen as a popup that the navigation doesn't know of.
/// </summary>
public sealed class OfferContainerController : Component, IOfferScreen
{
    /// <summary>Over every popup, below the blocking overlay.</summary>
    const int FakePopupOrder = 8000;

    static readonly Func<bool> Never = static () => false;

    public Transform content = null!;

    /// <summary>Only over another screen; a real popup has the navigation's.</summary>
    public SceneObject? background;

    HomeOfferSceneContext? context;
    bool isFake;
    bool isLeaving;

    /// <summary>Lays an offer over whatever shows. When it goes, exactly one of the two actions is called.</summary>
    public static OfferContainerController ShowOver(ContainerInstance container, Action? refused = null, Action? bought = null)
    {
        var layer = ScreenScene.BuildCanvas("ExpressTicketOfferPopup", FakePopupOrder);
        layer.GetComponent<Canvas>()!.SortingLayerName = SharedParts.TopLayer;
        var popup = layer.AddComponent<OfferContainerController>();
        layer.Transform.Build(
            Area().With<BlurredScreen>(it => it.Group = layer.GetOrAdd<CanvasGroup>()),
            Kit.Fill(Theme.Scrim.WithAlpha(0.8f)).Pressable(popup.OnBackBehaviour).AsGround().Do(built => popup.background = built),
            Area().Do(built => popup.content = built.Transform));
        popup.Fill(new(container, refused, bought), isFakePopup: true);
        return popup;
    }

    public void Fill(HomeOfferSceneContext offer, bool isFakePopup)
    {
        (context, isLeaving) = (offer, false);
        background?.SetActive(isFakePopup);
        SetFake(isFakePopup);
        content.Clear();
        // The caller's copy may be older than the last purchase.
        Build(Services.Get<ISorvelPurchasing>().GetContainerCached(offer.Container!.id) ?? offer.Container).Forget();
    }

    /// <summary>For the template's close button.</summary>
    public void OnBackBehaviour()
    {
        if (isFake)
            Destroy(SceneObject);
        else
            GetComponentInParent<BaseSceneController>()?.Close();
    }

    void IOfferScreen.Leave(ContainerInstance offer)
    {
        if (!isLeaving)
            OnBackBehaviour();
        isLeaving = true;
    }

    void IOfferScreen.Sold(ContainerInstance? offer, bool opensChest)
    {
        context?.NoteSale();
        // The chest's panel takes the place of a real popup, and going back as well would close that.
        isLeaving |= opensChest;
        if (!isFake)
            return;
        Log.Info("[rvSkip_C]On Purchase Success");
        OnBackBehaviour();
    }

    protected override void OnDisable()
    {
        // The navigation, which tells the others, doesn't know of this one.
        var ended = isFake ? context : null;
        SetFake(false);
        if (!Application.IsPlaying || Services.GetIfExists<ISorvelPurchasing>() is null)
            return;
        ServiceLocator.Analytics.SendEvent(new NavigationOpenelement(SceneObject.Scene.Name));
        Log.Info("[rvSkip_C]On Disable");
        ended?.OnLeft();
    }

    /// <summary>Over another screen, the back key is this popup's.</summary>
    void SetFake(bool value)
    {
        if (isFake == value)
            return;
        isFake = value;
        if (value)
        {
            ServiceLocator.NavigationSystem.SetNavigationBackRule(Never);
            EventSystem.BackPressed += TakeBackKey;
        }
        else
        {
            ServiceLocator.NavigationSystem.RemoveNavigationBackRule(Never);
            EventSystem.BackPressed -= TakeBackKey;
        }
    }

    void TakeBackKey()
    {
        if (NavigationSystem.IsBackKeyFree)
            OnBackBehaviour();
    }

    async Task Build(ContainerInstance container)
    {
        var templateId = container.GetProperties<DefaultOfferData>()?.PopupAssetId;
        var template = string.IsNullOrEmpty(templateId)
            ? null
            : await Services.Get<IAssetLoader>().LoadAssetAsync<SceneTemplate>(templateId).Settled();
        if (IsDestroyed)
            return;
        if (template is null)
        {
            ToastManager.ShowLocalized("RequestError", ToastType.Error);
            OnBackBehaviour();
            return;
        }

        var offer = template.Build(content);
        offer.GetComponent<OfferContainer>()?.Fill(container).Forget();
        foreach (var (button, purchasable) in OfferButton.Paired(offer, container))
            button.SetContainerData(container, purchasable, FromPositionType.Home);

        var id = container.id.PurchasingAnalyticsId();
        string[] purchasables = [.. container.Purchasables.Select(purchasable => purchasable.id.PurchasingAnalyticsId())];
        ServiceLocator.Analytics.SendEvent(
            new OffersDisplayoffer(OffersDisplayoffer_DisplayType.modal, id, purchasables), new OfferCtx(id));
        if (isFake)
            ServiceLocator.Analytics.SendEvent(new NavigationOpenelement("ExpressTicketOfferPopup"));
    }
}
