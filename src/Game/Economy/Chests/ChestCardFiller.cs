namespace Harbinet.Economy;

/// <summary>The card on a chest model. A picture that its configuration has for the prize goes before the one that is handed in.</summary>
public sealed class ChestCardFiller : Component
{
    const float IngredientScale = 0.4f;

    static readonly string[] SingleIngredients = ["missing_ingredient", "race_ingredient"];

    static readonly string[] MixedIngredients = ["random_ingredient", "random_ingredient_floor", "single_random_ingredient",
        "single_random_ingredient_floor", "daily_race_ingredient"];

    public TextLabel quantityText = null!;
    public Image spriteRenderer = null!;
    public ChestCardSpriteConfig spriteConfig = new();

    public static Element Card => Picture("chests/prize-card-front").Size(300, 420).With<ChestCardFiller>().Do(card =>
    {
        var filler = card.GetComponent<ChestCardFiller>()!;
        card.Transform.Build(
            Picture("icons/coin").Size(200, 200).At(new Vector2(0.5f, 1), 0, -164)
                .Out<Image>(it => (filler.spriteRenderer = it).PreserveAspect = true),
            Text("", 44, weight: FontWeight.ExtraBold).Bottom(64, 33, 46).Out<TextLabel>(it => filler.quantityText = it));
    });

    public void FillCard(string shortCode, string quantity, float scale, Sprite? sprite)
    {
        var isSingle = shortCode.StartsWith(Consts.IngredientShortCode, StringComparison.Ordinal)
            || SingleIngredients.Contains(shortCode, StringComparer.OrdinalIgnoreCase);
        var isMixed = MixedIngredients.Contains(shortCode, StringComparer.OrdinalIgnoreCase);
        quantityText.Text = quantity;
        spriteRenderer.Sprite =
            isSingle ? ServiceLocator.FoodPalaceManager.Ingredients.GetSprite(shortCode.Replace(Consts.IngredientShortCode, ""))
                ?? spriteConfig.ingredientSingleSprite
            : isMixed ? spriteConfig.ingredientMultipleSprite
            : spriteConfig.GetSprite(shortCode) ?? sprite;
        spriteRenderer.Transform.LocalScale = new Vector3(isSingle || isMixed ? IngredientScale : scale);
    }
}

public sealed class ChestCardSpriteConfig
{
    public Dictionary<string, Sprite> sprites =
        new() { ["coins"] = Sprites.Get("store/coins-2"), ["tokens"] = Sprites.Get("store/tokens-1") };
    public Sprite? defaultSprite;
    public Sprite ingredientSingleSprite = Sprites.Get("icons/carrot");
    public Sprite ingredientMultipleSprite = Sprites.Get("icons/ingredients");

    public Sprite? GetSprite(string spriteID) => sprites.GetValueOrDefault(spriteID) ?? defaultSprite;
}
