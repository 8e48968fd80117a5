namespace Harbinet.Restaurant;

public sealed class RecipeNotReadyMessage : FloorPartMessage;

public sealed class FloorRecipeInfoMessage : FloorPartMessage;

/// <summary>What the dish still lacks. With everything there, it gives way to the card that lets the cook begin.</summary>
public sealed class FloorRecipeNotReady : FloorBaseRecipe
{
    const float ToastSeconds = 3.5f;

    public PortionsTag counter = null!;
    public TextLabel nameText = null!;
    public SceneObject missingChefPic = null!;

    bool isBusy;

    public override void ConfigureData(Floor floorData)
    {
        isBusy = false;
        base.ConfigureData(floorData);
        if (floorData.currentRecipe is not { } recipe)
            return;
        counter.Show(recipe.quantity);
        nameText.Text = recipe.nameKey.GetLocalization();
        missingChefPic.SetActive(!floorData.hasChef);
        if (IsComplete)
            MakeWay();
    }

    public void OnInfoPressed()
    {
        if (isBusy || FloorData is not { } floor)
            return;
        floor.GetPart?.Invoke(FloorPartType.RecipeInfo, true);
        floor.ReleasePart?.Invoke(FloorPartType.Timer);
        floor.SendMessage?.Invoke(new(FloorPartType.RecipeInfo, new FloorRecipeInfoMessage()));
        isBusy = true;
        PlayCustomAnimationsById("Exit", () =>
        {
            isBusy = false;
            floor.ReleasePart?.Invoke(FloorPartType.RecipeNotReady);
        }, fast: false);
    }

    public void OnMissingChefClicked() => ToastManager.ShowLocalized("food_palace_assign_chef", ToastType.Info, ToastSeconds);

    public override void MessageReceived(FloorPartMessage? message)
    {
        isBusy = true;
        if (message is RecipeNotReadyMessage)
            PlayCustomAnimationsById("Enter", () => isBusy = false, fast: false);
    }

    void MakeWay()
    {
        isBusy = true;
        var floor = FloorData!;
        PlayCustomAnimationsById("Exit", () =>
        {
            isBusy = false;
            Palace.PrepareData();
            floor.Reload();
        }, fast: false);
    }
}

/// <summary>The back of that card: the dish itself, and the way to another one.</summary>
public sealed class FloorRecipeInfo : FloorRecipeReadyOrInfo
{
    bool isBusy;

    public override void ConfigureData(Floor floorData)
    {
        isBusy = false;
        base.ConfigureData(floorData);
        if (floorData.currentRecipe is null || !IsComplete)
            return;
        isBusy = true;
        var floor = FloorData!;
        PlayCustomAnimationsById("Exit", () =>
        {
            isBusy = false;
            floor.Reload();
        }, fast: false);
    }

    public void OnCloseInfo()
    {
        if (isBusy || FloorData is not { } floor)
            return;
        floor.GetPart?.Invoke(FloorPartType.RecipeNotReady, true);
        floor.GetPart?.Invoke(FloorPartType.Timer, true);
        floor.SendMessage?.Invoke(new(FloorPartType.RecipeNotReady, new RecipeNotReadyMessage()));
        isBusy = true;
        PlayCustomAnimationsById("Exit", () =>
        {
            isBusy = false;
            floor.ReleasePart?.Invoke(FloorPartType.RecipeInfo);
        }, fast: false);
    }

    public void OnChangeRecipe()
    {
        if (isBusy)
            return;
        var floor = FloorData;
        OfferAnotherRecipe();
        floor?.ReleasePart?.Invoke(FloorPartType.RecipeInfo);
    }

    public override void MessageReceived(FloorPartMessage? message)
    {
        isBusy = true;
        if (message is FloorRecipeInfoMessage)
            PlayCustomAnimationsById("Enter", () => isBusy = false, fast: false);
    }
}
