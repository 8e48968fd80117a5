using R3;

namespace Harbinet.Restaurant;

/// <summary>On a table's card: a few of the ingredients that a victory there brings, while the player has a restaurant.</summary>
public sealed class TableIngredients : Component
{
    const int Shown = 3;
    const float Size = 62, Step = 42;

    IDisposable? subscription;
    int shown;

    public static Element Build() =>
        Area(Picture("ui/pill-dark").Fill()).Named("ingredients").Size(0, 84).Layout(height: 84).With<TableIngredients>();

    protected override void OnEnable() =>
        subscription = ServiceLocator.FeatureBlockModel.ObserveFeatureEnabled("foodPalace").Subscribe(Show);

    protected override void OnDisable() => subscription?.Dispose();

    /// <summary>The newest are the reason to play here.</summary>
    void Show(bool hasRestaurant)
    {
        var code = GetComponentInParent<ChooseTableButtonController>(includeInactive: true)?.CurrentTable?.ShortCode ?? "";
        var palace = ServiceLocator.FoodPalaceManager;
        string[] ingredients = hasRestaurant
            ? [.. palace.NewTableIngredients(code).Concat(palace.AllTableIngredients(code)).Distinct().Take(Shown)]
            : [];
        for (; shown < ingredients.Length; shown++)
            IngredientIcon.Of(ingredients[shown], Size).At(new Vector2(0, 0.5f), 44 + Step * shown, 2)(Transform);
        Transform.LocalScale = new Vector3(ingredients.Length > 0 ? 1 : 0);
        SceneObject.Adjust(it => it.Layout(width: ingredients.Length > 0 ? 88 + Step * (ingredients.Length - 1) : 0));
    }
}
