using Harbinet.Economy;

namespace Harbinet.Restaurant;

/// <summary>A dish that is ready to be collected.</summary>
public sealed class FloorRedeemProduct : FloorPart
{
    public TextLabel prizeToRedeemText = null!;
    public PortionsTag multiplierText = null!;
    public Image recepyToRedeem = null!;
    public Transform? chefPicSocket;
    public SceneEvent OnRedeemCompleted = new();

    SceneObject? chefPic;
    long _coinsPrizeAmount;
    bool _askedOnce;
    string? shownFloor;

    static CurrencyGainedAnimationsController Gains => ServiceLocator.CgaController;

    public override void ConfigureData(Floor floorData)
    {
        if (floorData.currentRecipe is not { } recipe)
            return;
        // Another floor's dish may have been offered on this very part.
        if (shownFloor != floorData.id)
            (shownFloor, _askedOnce) = (floorData.id, false);
        ExceptionHandler.Guard(() =>
        {
            _coinsPrizeAmount = FloorBaseRecipe.AmountOf(recipe, "coins");
            prizeToRedeemText.Text = FloorBaseRecipe.PrizeTextOrUnknown(recipe);
            recepyToRedeem.Sprite = Palace.GetRecipeSprite(recipe.imageId);
        });
        multiplierText.Show(recipe.quantity);
        Destroy(chefPic);
        chefPic = chefPicSocket is null ? null : ChefPortrait.Put(Palace.GetChefPic(floorData.id), chefPicSocket);
    }

    /// <summary>Collects the dish, perhaps after the offer of a bigger prize for a video.</summary>
    public void RedeemRecipe()
    {
        // The second click of two must not collect the dish under the offer of a bigger prize.
        if (FloorData is not { } floor || !ServiceLocator.NavigationSystem.IsNavigationQueueEmpty
            || SceneManager.Find(EnhancedRedeemScene.SceneName) is not null)
            return;
        var caps = ServiceLocator.MainConfig.foodPalace.EnhancedRedeem.MaxCoinsRewardSegmentation;
        var grade = Math.Max(0, ServiceLocator.RuzuraDeze?.Grade ?? 0);
        if (!_askedOnce && caps is [_, ..] && caps[Math.Min(grade, caps.Length - 1)] >= _coinsPrizeAmount
            && Palace.IsRecipeRedeemEnhanceable(floor))
        {
            _askedOnce = true;
            ServiceLocator.NavigationSystem.NavigateImmediate(EnhancedRedeemScene.SceneName, new FoodPalaceEnhanceRecipeRedeemSceneContext
            {
                Recipe = floor.currentRecipe,
                // Another popup may have come in its place by then.
                RedeemAfterAdvWatch = () => BlackOverlayLoadingComponent.ShowUntil(
                    () => IsDestroyed || SceneManager.ActiveScene.Name != EnhancedRedeemScene.SceneName,
                    () => Redeem(floor, isAdvWatched: true)),
            });
            return;
        }

        Redeem(floor, isAdvWatched: false);
    }

    protected internal override void OnRelease()
    {
        Destroy(chefPic);
        chefPic = null;
        StopShowingWhereFrom();
        shownFloor = null;
    }

    /// <param name="floor">When the window is turned under a video, the part may serve another one by its end.</param>
    void Redeem(FloorPartData floor, bool isAdvWatched)
    {
        if (IsDestroyed)
            return;
        StopShowingWhereFrom();
        if (shownFloor == floor.id)
        {
            Gains.AddSource(CurrencyType.Coins, prizeToRedeemText.RectTransform);
            Gains.AddSource(CurrencyType.Tokens, prizeToRedeemText.RectTransform);
        }

        var above = Palace.GetFloor(floor.orderInBuilding + 1)?.id;
        Palace.RedeemProduct(floor.orderInBuilding, () =>
        {
            floor.Reload(reloadOthersId: [above]);
            OnRedeemCompleted.Invoke();
            ServiceLocator.OnRecipeRedeemed.RaiseEvent();
            StopShowingWhereFrom();
        }, isAdvWatched, taken: () =>
            floor.Reload(reloadOthersId: [.. Palace.GetFloors().Select(static other => other.id).Where(id => id != floor.id)]));
    }

    void StopShowingWhereFrom()
    {
        Gains.RemoveSource(CurrencyType.Coins, prizeToRedeemText.RectTransform);
        Gains.RemoveSource(CurrencyType.Tokens, prizeToRedeemText.RectTransform);
    }
}
