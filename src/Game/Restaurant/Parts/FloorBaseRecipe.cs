namespace Harbinet.Restaurant;

/// <summary>A card with the dish that a floor is set to make.</summary>
public abstract class FloorBaseRecipe : FloorPart
{
    const float ToastSeconds = 3.5f;
    const string UnknownPrize = "<sprite name=\"coins\"> ???   <sprite name=\"tokens\"> ???";

    /// <summary>The rows of the ingredients; a card without them counts all the same.</summary>
    public RecipeIngredient[] neededIngredients = [];

    public TextLabel prize = null!;
    public Image recipeImage = null!;
    public BarFillerV2? ingredientBar;

    protected readonly StringEvent ingredientClickedEvent = new();
    protected int ingredientNumber, ingredientEnoughOwned;

    protected bool IsComplete => ingredientEnoughOwned == ingredientNumber;

    /// <summary>"[coins] 500 [tokens] 1"; empty for a dish that pays neither.</summary>
    public static string PrizeText(Recipe recipe)
    {
        var (coins, tokens) = (AmountOf(recipe, "coins"), AmountOf(recipe, "tokens"));
        return (coins >= 1 ? $"<sprite name=\"coins\"> {CoreEngineFormatter.FormatNumber(coins)} " : "")
            + (tokens > 0 ? $"<sprite name=\"tokens\"> {CoreEngineFormatter.FormatNumber(tokens)}" : "");
    }

    /// <inheritdoc cref="PrizeText"/>
    public static string PrizeTextOrUnknown(Recipe recipe) => PrizeText(recipe) is { Length: > 0 } known ? known : UnknownPrize;

    public static long AmountOf(Recipe recipe, string currency) =>
        Array.Find(recipe.rewards, reward => reward.id.Contains(currency, StringComparison.Ordinal))?.amount ?? 0;

    /// <summary>01:20:00, with all hours.</summary>
    public static string TimeText(int seconds) => TimeSpan.FromSeconds(seconds).ToExplicitTimeWithoutLetters();

    public override void ConfigureData(Floor floorData)
    {
        if (floorData.currentRecipe is not { } recipe)
            return;
        ShowIngredients(recipe);
        if (ingredientBar is { } bar)
            Fill(bar);
        ExceptionHandler.Guard(() =>
        {
            if (PrizeText(recipe).Length == 0)
                ToastManager.ShowLocalized("tickets_error_toast", ToastType.Error, ToastSeconds);
            prize.Text = PrizeTextOrUnknown(recipe);
            recipeImage.Sprite = Palace.GetRecipeSprite(recipe.imageId);
        });
    }

    void ShowIngredients(Recipe recipe)
    {
        ingredientClickedEvent.RemoveAllListeners();
        (ingredientNumber, ingredientEnoughOwned) = (recipe.costs.Length, 0);
        foreach (var row in neededIngredients.Skip(ingredientNumber))
            row.SceneObject.SetActive(false);
        // A cost that no row shows never counts as there.
        foreach (var (place, cost) in recipe.costs.Index().Take(neededIngredients is [] ? ingredientNumber : neededIngredients.Length))
        {
            var owned = Palace.GetIngredientQuantity(cost.id);
            if (owned >= cost.amount)
                ingredientEnoughOwned++;
            if (neededIngredients is [])
                continue;
            neededIngredients[place].SceneObject.SetActive(true);
            neededIngredients[place].SetData(cost.id, (int)cost.amount, owned, ingredientClickedEvent);
        }
    }

    void Fill(BarFillerV2 bar)
    {
        var former = bar.CurrentValue;
        // It may still be moving to what was there before.
        bar.ResetBar();
        (bar.MaxValue, bar.UnitPerSecondSpeed) = (ingredientNumber, ingredientNumber);
        if (MathF.Abs(former - ingredientEnoughOwned) <= 0.5f)
            bar.CurrentValue = ingredientEnoughOwned;
        else
            bar.Target = ingredientEnoughOwned;
    }
}

/// <summary>The same with the dish's name and time, and the way to another dish.</summary>
public abstract class FloorRecipeReadyOrInfo : FloorBaseRecipe
{
    const string NameFormat = "{0}<size=70%>x</size> {1}";

    public TextLabel recipeQuantityAndNameText = null!, recipeTimeText = null!;
    public Button? changeRecipeButton;

    public override void ConfigureData(Floor floorData)
    {
        base.ConfigureData(floorData);
        if (floorData.currentRecipe is not { } recipe)
            return;
        recipeQuantityAndNameText.Text = string.Format(NameFormat, recipe.quantity, recipe.nameKey.GetLocalization() ?? recipe.nameKey);
        recipeTimeText.Text = TimeText(recipe.duration);
        // The first dishes of the first floor are part of learning how it goes.
        changeRecipeButton?.SceneObject.SetActive(floorData.orderInBuilding >= 1 || floorData.dishesPrepared > 1);
    }

    protected void OfferAnotherRecipe() =>
        FloorData?.GetVideoRewardPart?.Invoke("food_palace_change_recipe", Ads.VideoType.FoodPalaceChangeRecipe);
}
