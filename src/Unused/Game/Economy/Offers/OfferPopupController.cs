using Harbinet.Analytics.Events;
using Harbinet.Sorvel.Purchasing;
using R3;

namespace Harbinet.Sorvel.Offers;

/// <summary>The offers library's own popup: a template of displayers that follows the model.</summary>
public sealed class OfferPopupController : Component
{
    public OffersDataModel model = null!;
    public Transform templateContainer = null!;
    public SceneObject loadingSpinner = null!;

    InstanceHandle? _handle;
    IDisposable? _subscriptions;
    bool _didPurchase;
    Func<bool, Task>? _customBackAction;

    /// <param name="backAction">Is told whether something was paid for with money meanwhile.</param>
    public void Fill(ContainerInstance containerInstance, Func<bool, Task>? backAction)
    {
        Release();
        loadingSpinner.SetActive(true);
        (_didPurchase, _customBackAction) = (false, backAction);
        _handle = Services.Get<IAssetLoader>()
            .InstantiateAsync(containerInstance.GetProperties<DefaultOfferData>()!.PopupAssetId, templateContainer);
        var service = Services.Get<ISorvelPurchasing>();
        _subscriptions = Disposable.Combine(
            Utils.FillContainerDisplayer(containerInstance, _handle, model).Subscribe(filled =>
            {
                loadingSpinner.SetActive(false);
                filled.Displayer.SceneObject.SetActive(true);
                OfferAnalytics.Send(
                    filled.Container, (offer, all) => new OffersDisplayoffer(OffersDisplayoffer_DisplayType.modal, offer, all));
            }),
            Observable.FromEvent<OnPurchaseCompleteArgs>(
                    hear => service.OnPurchaseComplete += hear, hear => service.OnPurchaseComplete -= hear)
                .Subscribe(purchase => _didPurchase |= purchase.CompletePurchaseResponse is { transactionResult.success: true }));
    }

    public void OnClickBack() => _customBackAction?.Invoke(_didPurchase).Forget();

    protected override void OnDisable() => Release();

    void Release()
    {
        _subscriptions?.Dispose();
        if (_handle is not null)
            Services.GetIfExists<IAssetLoader>()?.ReleaseInstance(_handle);
        _handle = null;
    }
}
