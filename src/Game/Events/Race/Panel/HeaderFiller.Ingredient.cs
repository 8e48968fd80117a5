using System.Globalization;
using Harbinet.Analytics;
using Harbinet.MiniGames;

namespace Harbinet.Events;

// What stands in the trough, and where there is more of it.
public sealed partial class HeaderFiller
{
    const string HayOfferTag = "RaceSpecial";

    public TextLabel ownedText = null!, ingredientIcon = null!;
    public Element foodTemplate = RaceHeaderLook.Food();
    public Button ingredientButton = null!;
    public SceneObject ingredientButtonEffect = null!;

    /// <summary>The content of the shop's cells for hay, the smallest pack first.</summary>
    public Element[] hayBuyControllers = [];

    PersistentString selectedIngredient = null!, allowedIngredients = null!;
    string ingredient = "";
    Tween? idleAnimation;

    string RaceId => (data?.EventFinishDate ?? default).Ticks.ToString(CultureInfo.InvariantCulture);

    int OwnedFood => ingredient.Length > 0 ? ServiceLocator.FoodPalaceManager.GetIngredientQuantity(ingredient) : 0;

    bool IsHay => ingredient == Consts.HorseRaceIngredient;

    public void OnIngredientButtonClicked()
    {
        if (data is not { } shown)
            return;
        if (shown.ShowAnyIngredientsTutorial)
            EndTutorial();
        ServiceLocator.NavigationSystem.EnqueueNavigation(
            HorseRaceIngredientsPopupController.SceneName, new HorseRaceIngredientsSceneContext(
                shown.AllowedIngredients, ingredient, shown.AllowedIngredients.FirstOrDefault() ?? "", chosen =>
                {
                    if (data is null || !this.IsPresent())
                        return;
                    SendWaiting();
                    // The count of the same ingredient goes on, since the pantry may still hold what has just been sent.
                    var isAnother = chosen != ingredient;
                    StoreIngredient(chosen);
                    ShowIngredient();
                    if (isAnother)
                        _startingFood = OwnedFood;
                    UpdateQuantity(isTutorial: false);
                    WriteFeedButton();
                }));
    }

    public void StartButtonIdleAnimation() => Wobble(new Vector3(0.12f, 0.12f, 0), 3.2);

    public void StartButtonIdleAnimationSpecialIngredient() => Wobble(new Vector3(0.2f, 0.2f, 0), 2.2);

    void Wobble(Vector3 strength, double everySeconds)
    {
        StopIdleAnimation();
        idleAnimation = new Sequence().AppendInterval(everySeconds).Append(ingredientIcon.Transform.TweenPunchScale(strength, 0.5, 2))
            .SetLoops(-1).SetTarget(this);
    }

    void StopIdleAnimation()
    {
        idleAnimation?.Kill();
        ingredientIcon.Transform.LocalScale = Vector3.One;
    }

    void UpdateQuantity(bool isTutorial)
    {
        ownedText.Text = FoodLeft.ToString(CultureInfo.InvariantCulture);
        if (isTutorial || State != RaceState.InProgress)
            StopIdleAnimation();
        else if (idleAnimation is { IsActive: true })
            return;
        else if (Race.IsIngredientEventActive)
            StartButtonIdleAnimationSpecialIngredient();
        else if (FoodLeft < 1)
            StartButtonIdleAnimation();
    }

    /// <summary>
    /// What the trough offered stays there until the panel closes. Otherwise whoever keeps pressing when the hay is gone would feed
    /// what the restaurant needs.
    /// </summary>
    void ChooseIngredient() =>
        ingredient = FindChosen() ?? (data!.AllowedIngredients.Contains(ingredient) ? ingredient : Suggested() ?? "");

    /// <summary>Hay goes first, because it won't keep; then what the player has, the day's own before the others.</summary>
    string? Suggested() => data!.AllowedIngredients.OrderByDescending(static id => id == Consts.HorseRaceIngredient)
        .FirstOrDefault(static id => ServiceLocator.FoodPalaceManager.GetIngredientQuantity(id) > 0)
        ?? data.AllowedIngredients.FirstOrDefault();

    /// <summary>A choice holds for one race, and until other ingredients are allowed.</summary>
    string? FindChosen()
    {
        var allowed = string.Join(',', data!.AllowedIngredients);
        if (allowedIngredients.Value.Length == 0 || allowedIngredients.Value != allowed)
        {
            (allowedIngredients.Value, selectedIngredient.Value) = (allowed, "");
            return null;
        }

        var (stored, race) = (selectedIngredient.Value, RaceId + ".");
        return stored.StartsWith(race, StringComparison.Ordinal) ? stored.Replace(race, "") : null;
    }

    void StoreIngredient(string id)
    {
        ingredient = id;
        selectedIngredient.Value = $"{RaceId}.{id}";
    }

    void ShowIngredient()
    {
        if (ingredient.Length == 0)
            return;
        var hasChoice = data!.AllowedIngredients.Length > 1;
        ingredientButton.Interactable = hasChoice;
        ingredientButtonEffect.SetActive(hasChoice);
        ServiceLocator.FoodPalaceManager.SetIngredientSprite(ingredientIcon, ingredient, iconOnly: false);
        ServiceLocator.FoodPalaceManager.SetIngredientSprite(feedIcon, ingredient, iconOnly: true);
    }

    void BuyHayInternal() =>
        ServiceLocator.NavigationSystem.EnqueueNavigation(NewPlinkoCurrencyPopupViewController.SceneName, new CurrencyPopupViewContext
        {
            PurchasableAndSpriteArray = CurrencyPopupViewContext.OffersOf(HayOfferTag, Consts.HorseRaceIngredient, hayBuyControllers),
            EventExpirationDate = data?.EventFinishDate ?? default,
            LocalizedTitle = "hay_buy_popup_title".GetLocalization(),
            LocalizedFooter = "hay_buy_popup_footer".GetLocalization(),
            AfterPurchaseNavigationSceneName = SceneObject.Scene.Name,
            CustomTemplate = RaceHeaderLook.ShopHorse(),
            Feature = Feature.HorseRace,
        });
}
