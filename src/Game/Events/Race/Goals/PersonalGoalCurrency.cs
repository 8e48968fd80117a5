namespace Harbinet.Events;

/// <summary>A prize as a small sign with its quantity.</summary>
public sealed class PersonalGoalCurrency : Component
{
    const string SingleIngredient = "food_bag_single_ingredient", SomeIngredients = "food_bag_multiple_ingredients";

    /// <summary>What a prize's id is or, with a star, begins with; the first that fits counts.</summary>
    static readonly (string Id, string Sign)[] Signs =
    [
        ("currency.coins", "coins"), ("currency.tokens", "tokens"),
        ("collectibles.*", "book_ICON"), ("randomCollectible*", "book_ICON"),
        ("ingredient.random*", SomeIngredients), ("randomIngredient*", SomeIngredients), ("raceIngredient*", SomeIngredients),
        ("currency.PlayBlackOrRed", "BorBig"), ("currency.seasonCoupons", "coupon"),
        ("currency.ScratchTicketLow", "ScratchTicketLow"), ("currency.ScratchTicketMedium", "ScratchTicketMedium"),
        ("currency.ScratchTicketHigh", "ScratchTicketHigh"),
        ("currency.couponFactory.*", "firework_icon"), ("currency.ingredient.*", SingleIngredient),
        ("currency.monthlyCoins", "Monthly_Pass_Stars_Step"),
    ];

    static readonly Dictionary<string, string> Pictures = new()
    {
        ["coins"] = "icons/coin", ["tokens"] = "icons/token",
        ["book_ICON"] = "albums/sticker-random", [SomeIngredients] = "icons/ingredients",
        ["BorBig"] = "icons/red-or-black", ["coupon"] = "icons/coupon-season", ["ScratchTicketLow"] = "icons/scratch-low",
        ["ScratchTicketMedium"] = "icons/scratch-medium", ["ScratchTicketHigh"] = "icons/scratch-high",
        ["firework_icon"] = "icons/coupon-ingredients", [SingleIngredient] = "icons/sachet",
        ["Monthly_Pass_Stars_Step"] = "icons/monthly-coin",
    };

    public Dictionary<string, Sprite> giftCurrenciesSprites = [];
    public Image currency = null!;
    public TextLabel ingredient = null!;
    public TextLabel? quantityField;

    public static Element Build() => Driven<PersonalGoalCurrency>(static it =>
    {
        it.giftCurrenciesSprites = Pictures.ToDictionary(static picture => picture.Key, static picture => Sprites.Get(picture.Value));
        return Area(
            Area().Fill(0, 44, 0, 0).With<Image>(image => (it.currency, image.PreserveAspect, image.RaycastTarget) = (image, true, false)),
            Text("", 84).Fill(0, 44, 0, 0).Out<TextLabel>(text => it.ingredient = text),
            Text("", 32).Bottom(40).Out<TextLabel>(text => it.quantityField = text));
    }).Size(110, 130).Layout(width: 110, height: 130);

    /// <summary>Hides the sign for a prize that has none.</summary>
    public void Fill(string vgId, long quantity)
    {
        var sign = Array.Find(
            Signs, known => known.Id[^1] == '*' ? vgId.StartsWith(known.Id[..^1], StringComparison.Ordinal) : vgId == known.Id).Sign;
        SceneObject.SetActive(sign is not null);
        if (sign is null)
            return;
        currency.Sprite = giftCurrenciesSprites.GetValueOrDefault(sign);
        ingredient.SceneObject.SetActive(sign == SingleIngredient);
        if (sign == SingleIngredient)
            (ingredient.SpriteAsset, ingredient.Text) =
                (ServiceLocator.FoodPalaceManager.Ingredients, $"<sprite name={vgId.Split('.')[2]}>");
        if (!quantityField.IsPresent())
            return;
        quantityField.SceneObject.SetActive(quantity > 0);
        quantityField.Text = CoreEngineFormatter.FormatNumber(quantity);
    }
}
