using Harbinet.Sorvel.Purchasing;

namespace Harbinet.Store.Backend;

/// <summary>Shows a kind of reward for which a picture and a number aren't enough.</summary>
public abstract class PrizeTemplate : Component
{
    public float scaleModifer = 1;
    public Vector2 offsetModifer;
    public bool canDisplayQuantity;

    /// <summary>Builds the one that is shown. The one in a list only tells what it can show.</summary>
    public Element view = null!;

    public virtual float ScaleModifer => scaleModifer;

    public virtual Vector2 OffsetModifer => offsetModifer;

    /// <summary>The visualizer then hides its own.</summary>
    public virtual bool CanDisplayQuantity => canDisplayQuantity;

    public abstract bool IsVisualizable(string id);

    public abstract void SetData(PurchasableInstance? purchasable, BaseAmount amount);
}

/// <summary>The first that can show a reward gets it.</summary>
public sealed class GenericTemplateConfig : GenericDataConfig<PrizeTemplate>;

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
        id == RaceIngredient || id.Split('.') is ["currency", "ingredient", var name, ..] && ServiceLocator.FoodPalaceManager.HasIngredientSprite(name);

    public override void SetData(PurchasableInstance? purchasable, BaseAmount amount)
    {
        if (amount.id != RaceIngredient)
        {
            Show(purchasable, amount);
            return;
        }

        var race = ServiceLocator.RaceManager;
        race.GetRaceIngredient(wanted => Show(
            purchasable, BaseAmountExtension.GetBaseAmount<BaseAmount>(string.IsNullOrEmpty(wanted) ? race.KnownIngredient : wanted, amount.amount)));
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
