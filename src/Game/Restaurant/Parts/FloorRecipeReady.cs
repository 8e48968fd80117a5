namespace Harbinet.Restaurant;

/// <summary>Tells the card that a cook is on the way, for whom it makes room.</summary>
public sealed class FloorRecipeReadyMessage : FloorPartMessage;

/// <summary>Everything is in the pantry: the cook can begin, if the floor has one.</summary>
public sealed class FloorRecipeReady : FloorRecipeReadyOrInfo
{
    const float ToastSeconds = 3.5f;

    public Transform chefPicSocket = null!;
    public SceneObject defaultChefSpriteObj = null!, fakeAddButton = null!, checkImg = null!;
    public Button? missingChefButton;
    public Button prepareButton = null!;

    /// <summary>They draw the eye to the empty place of a missing cook.</summary>
    public Image[] glowImages = [];
    public Color defaultColor = Color.Clear, glowColor = Color.White;

    SceneObject? chefPic;

    public override void ConfigureData(Floor floorData)
    {
        base.ConfigureData(floorData);
        if (floorData.currentRecipe is null)
            return;
        var hasChef = floorData.hasChef;
        fakeAddButton.SetActive(!hasChef);
        checkImg.SetActive(hasChef);
        missingChefButton?.SceneObject.SetActive(!hasChef);
        foreach (var glow in glowImages)
            glow.Color = hasChef ? defaultColor : glowColor;
        if (IsComplete)
        {
            prepareButton.Interactable = hasChef;
            SetChefPic(hasChef, withAnimation: false);
            return;
        }

        // Another floor has taken the last of something.
        prepareButton.Interactable = false;
        Palace.PrepareData();
        ReloadFloor();
    }

    public void SetChefPic(bool hasChef, bool withAnimation)
    {
        defaultChefSpriteObj.SetActive(!hasChef);
        Destroy(chefPic);
        chefPic = null;
        if (withAnimation)
            FloorData?.GetPart?.Invoke(FloorPartType.ChefAnimation, true);
        if (hasChef)
            chefPic = ChefPortrait.Put(Palace.GetChefPic(FloorData!.id), chefPicSocket);
    }

    public void StartProductionAction()
    {
        if (FloorData is not { } floor)
            return;
        if (IsComplete)
            Palace.StartProduction2(floor.orderInBuilding, () => LeaveThen(floor, () => floor.Reload(refreshOthers: true)));
        else
            floor.ReleasePart?.Invoke(FloorPartType.RecipeReady);
    }

    public void OnChefPressed()
    {
        if (FloorData is { hasChef: false } floor)
            ServiceLocator.NavigationSystem.NavigateImmediate(ChefChoosePopupScene.SceneName, new ChooseChefData { floorId = floor.id });
    }

    public void OnClickWhenChefMissing() => ToastManager.ShowLocalized("food_palace_missing_chef_prepare", ToastType.Info, ToastSeconds);

    public void OnChangeRecipePressed()
    {
        var floor = FloorData;
        OfferAnotherRecipe();
        floor?.SendMessage?.Invoke(new(FloorPartType.VideoReward, new FloorVideoRewardNavigatedFromReady()));
        floor?.ReleasePart?.Invoke(FloorPartType.RecipeReady);
    }

    public override void MessageReceived(FloorPartMessage? message)
    {
        if (message is FloorRecipeReadyMessage)
            FloorData?.ReleasePart?.Invoke(FloorPartType.RecipeReady);
    }
}
