using Harbinet.Analytics.Events;
using Harbinet.Sorvel.Offers;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.Backend;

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

    Action? _onDisableCallback;
    Action? _onPurchaseSuccessCallback;
    bool isFake;
    bool hasSold;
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
        popup.Fill(container, isFakePopup: true, refused, bought);
        return popup;
    }

    /// <param name="onDisableCallback">Called when it closes without a purchase.</param>
    /// <param name="onPurchaseSuccessCallback">Called when it closes after one.</param>
    public void Fill(ContainerInstance container, bool isFakePopup, Action? onDisableCallback, Action? onPurchaseSuccessCallback)
    {
        (_onDisableCallback, _onPurchaseSuccessCallback, hasSold, isLeaving) = (onDisableCallback, onPurchaseSuccessCallback, false, false);
        background?.SetActive(isFakePopup);
        SetFake(isFakePopup);
        content.Clear();
        // The caller's copy may be older than the last purchase.
        Build(Services.Get<ISorvelPurchasing>().GetContainerCached(container.id) ?? container).Forget();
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
        hasSold = true;
        // The chest's panel takes the place of a real popup, and going back as well would close that.
        isLeaving |= opensChest;
        if (!isFake)
            return;
        Log.Info("[rvSkip_C]On Purchase Success");
        OnBackBehaviour();
    }

    protected override void OnDisable()
    {
        SetFake(false);
        var outcome = hasSold ? _onPurchaseSuccessCallback : _onDisableCallback;
        _onPurchaseSuccessCallback = _onDisableCallback = null;
        if (!Application.IsPlaying || Services.GetIfExists<ISorvelPurchasing>() is null)
            return;
        ServiceLocator.Analytics.SendEvent(new NavigationOpenelement(SceneObject.Scene.Name));
        Log.Info("[rvSkip_C]On Disable");
        outcome?.Invoke();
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
        var template = string.IsNullOrEmpty(templateId) ? null : await Services.Get<IAssetLoader>().LoadAssetAsync<SceneTemplate>(templateId).Settled();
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
        ServiceLocator.Analytics.SendEvent(new OffersDisplayoffer(OffersDisplayoffer_DisplayType.modal, id, purchasables), new OfferCtx(id));
        if (isFake)
            ServiceLocator.Analytics.SendEvent(new NavigationOpenelement("ExpressTicketOfferPopup"));
    }
}
