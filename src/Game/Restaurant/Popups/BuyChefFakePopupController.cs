using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.Backend;

namespace Harbinet.Restaurant;

/// <summary>Hires a cook, over the list of those who are there already.</summary>
public sealed class BuyChefFakePopupController : Component
{
    public FloorChefButton chefPicture = null!;
    public PurchaseButtonV2 purchaseButton = null!;
    public CanvasGroup popupGroup = null!;
    public SceneObject freeLabel = null!, crossedOutPrice = null!;
    public PurchasableCostVisualizer usualPrice = null!;
    public Ease popUpCurve = Ease.OutBack, popDownCurve = Ease.InCubic;

    Action? navigatedBackAction;
    string floorId = "";
    string chefVg = "";

    static FoodPalaceManager Palace => ServiceLocator.FoodPalaceManager;

    public void NavigateHere(string chefVg, string floorId, Action navigatedBackAction)
    {
        AnimateEnter();
        (this.chefVg, this.floorId, this.navigatedBackAction) = (chefVg, floorId, navigatedBackAction);
        try
        {
            var purchasing = Services.Get<ISorvelPurchasing>();
            chefPicture.SetChef(floorId, isBusy: true);
            var isFree = purchasing.GetPurchasableCached(chefVg)?.IsFree() == true;
            freeLabel.SetActive(isFree);
            crossedOutPrice.SetActive(isFree);
            purchaseButton.PurchasableId = chefVg;
            if (isFree && purchasing.GetPurchasableCached(Palace.NextCookVG) is { Costs: [var usual, ..] } next)
                usualPrice.Visualize(next, usual);
        }
        catch (Exception error)
        {
            Log.Exception(error, "The price of a cook");
            throw;
        }
    }

    public void AnimateEnter()
    {
        SceneObject.SetActive(true);
        ChefChoosePopupController.Animate(SceneObject, popupGroup, isComing: true, popUpCurve);
    }

    public void AnimateExit() => ChefChoosePopupController.Animate(SceneObject, popupGroup, isComing: false, popDownCurve).OnComplete(() =>
    {
        SceneObject.SetActive(false);
        navigatedBackAction?.Invoke();
    });

    public void OnChefPurchaseSuccessBackend(TransactionResult result)
    {
        var to = floorId;
        Palace.AddCook(to, withoutFloor: true, _ => ServiceLocator.NavigationSystem.NavigateImmediate(
            FoodPalacePanelScene.SceneName, new FoodPalacePanelContext { newChef = true, toFloor = to }), null, null).Forget();
    }
}
