using Harbinet.Sorvel.Purchasing;

namespace Harbinet.Store.Backend;

public class RandomIngredientTemplate : PrizeTemplate
{
    public PurchasableRewardVisualizer quantityVisualizer = null!;

    public override bool IsVisualizable(string id) => id == "randomIngredient";

    public override void SetData(PurchasableInstance? purchasable, BaseAmount amount) => quantityVisualizer.Visualize(purchasable, amount);
}

/// <summary>A named ingredient, or the one that the race wants today.</summary>
public sealed class NormalIngredientTemplate : RandomIngredientTemplate
{
    const string RaceIngredient = "raceIngredient";

    public TextLabel iconText = null!;

    public override bool IsVisualizable(string id) =>
        id == RaceIngredient
        || id.Split('.') is ["currency", "ingredient", var name, ..] && ServiceLocator.FoodPalaceManager.HasIngredientSprite(name);

    public override void SetData(PurchasableInstance? purchasable, BaseAmount amount)
    {
        if (amount.id != RaceIngredient)
        {
            Show(purchasable, amount);
            return;
        }

        var race = ServiceLocator.RaceManager;
        race.GetRaceIngredient(wanted => Show(purchasable,
            BaseAmountExtension.GetBaseAmount<BaseAmount>(string.IsNullOrEmpty(wanted) ? race.KnownIngredient : wanted, amount.amount)));
    }

    void Show(PurchasableInstance? purchasable, BaseAmount ingredient)
    {
        base.SetData(purchasable, ingredient);
        ServiceLocator.FoodPalaceManager.SetIngredientSprite(iconText, ingredient.id, iconOnly: true);
    }
}

public sealed record TemplateShortcodes(PrizeTemplate template, List<string> shortcodes);

public sealed record OfferLocalization(string lang, LanguageTranslation[] texts);

public sealed record LanguageTranslation(string key, string value);
