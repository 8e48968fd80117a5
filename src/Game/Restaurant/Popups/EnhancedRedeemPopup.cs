using Harbinet.Ads;

namespace Harbinet.Restaurant;

/// <summary>Collects the dish with the bigger prize.</summary>
public sealed class FoodPalaceEnhanceRecipeRedeemSceneContext : ISceneContext
{
    public Action? RedeemAfterAdvWatch { get; set; }

    public Recipe? Recipe { get; set; }

    /// <summary>The dish is gone. Another popup may have covered the offer in that moment, and the way back leads over it.</summary>
    public bool IsTaken { get; set; }
}

/// <summary>Offers a bigger prize for a dish, against a video.</summary>
public sealed class FoodPalaceEnhanceRecipeRedeemSceneController : PopupSceneController
{
    public TextLabel description = null!, percentage = null!;
    public TextLabel prizeBefore = null!, prizeAfter = null!;
    public Image dish = null!;

    public Action? RedeemAfterAdvWatch { get; set; }

    public override void SetContext(ISceneContext? sceneContext)
    {
        base.SetContext(sceneContext);
        var context = sceneContext as FoodPalaceEnhanceRecipeRedeemSceneContext;
        RedeemAfterAdvWatch = context?.RedeemAfterAdvWatch ?? RedeemAfterAdvWatch;
        var multiplier = ServiceLocator.MainConfig.foodPalace.EnhancedRedeem.Multiplier;
        var bonus = (multiplier + 1).MultiplierToPercentage().Replace("%", "");
        description.Text = "fp_enhance_recipe_reward_desc".GetLocalization(bonus);
        percentage.Text = $"<size=75%>+{"percent".GetLocalization($"</size>{bonus}<size=75%>")}</size>";
        if (context?.Recipe is { } recipe)
            ShowPrizes(recipe, multiplier);
        if (context is { IsTaken: true })
            ServiceLocator.NavigationSystem.EnqueueNavigationBack();
    }

    public void OnSuccess()
    {
        // An express ticket pays at once, when the popup may hardly have come.
        ServiceLocator.NavigationSystem.EnqueueNavigationBack();
        if (_baseContext is FoodPalaceEnhanceRecipeRedeemSceneContext context)
            context.IsTaken = true;
        RedeemAfterAdvWatch?.Invoke();
    }

    public void OnFail() => Close();

    void ShowPrizes(Recipe recipe, float multiplier)
    {
        var coins = FloorBaseRecipe.AmountOf(recipe, "coins");
        prizeBefore.Text = $"<sprite name=\"coins\"> {FoundationEngine.CoreEngineFormatter.FormatNumber(coins)}";
        prizeAfter.Text = $"<sprite name=\"coins\"> {FoundationEngine.CoreEngineFormatter.FormatNumber((long)(coins * (1 + multiplier)))}";
        dish.Sprite = ServiceLocator.FoodPalaceManager.GetRecipeSprite(recipe.imageId);
    }
}

[Scene(SceneName)]
sealed class EnhancedRedeemScene : PopupScene<FoodPalaceEnhanceRecipeRedeemSceneController>
{
    public const string SceneName = "FoodPalaceEnhanceRecipeRedeemPopup";

    protected override PopupShape? Shape => PopupShape.OfHeight(1040);

    protected override Element Content(FoodPalaceEnhanceRecipeRedeemSceneController popup) => PopupPanel(
        "food_palace_bigger_prize".GetLocalization(), popup.OnFail, false,
        Picture("ui/rays", Color.White.WithAlpha(0.6f)).Size(560, 560).At(new Vector2(0.5f, 1), 0, -330),
        Picture("dishes/gratin").Size(360, 360).At(new Vector2(0.5f, 1), -20, -320, new Vector2(0.5f))
            .Out<Image>(image => popup.dish = image),
        Icon("store/burst", 190).Turned(-10).At(new Vector2(0.5f, 1), 210, -200).Containing(
            WhiteText("", 46, shadow: Color.Hex("99291B")).Fill(14, 4, 14, 0).Out<TextLabel>(label => popup.percentage = label)),
        Text("", 34, Theme.Muted, wrap: true).Top(100, 524, 80).Out<TextLabel>(label => popup.description = label),
        Well(Row(24,
            Text("", 40, Theme.Muted).Out<TextLabel>(label => popup.prizeBefore = label),
            Icon("glyphs/arrow-right", 40, Theme.Muted),
            Text("", 54, Theme.Gain, FontWeight.ExtraBold).Out<TextLabel>(label => popup.prizeAfter = label))).Top(130, 650, 110),
        WideRow(Theme.ButtonGap,
            CreamButton("food_palace_no_thanks".GetLocalization(), popup.OnFail).Named("no thanks").Layout(0, flexibleWidth: 1),
            SunButton("food_palace_watch".GetLocalization(), icon: "icons/video").Named("bigger prize").Layout(0, flexibleWidth: 1)
                .WithVideo(VideoType.FPExtraCoins, popup.OnSuccess, popup.OnFail)
        ).Bottom(126, 52, 56));
}
