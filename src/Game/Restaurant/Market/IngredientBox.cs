using Harbinet.Economy;

namespace Harbinet.Restaurant;

/// <summary>A crate of one ingredient, with its price. Sold, it stands empty under a stamp.</summary>
public sealed class IngredientBox : GenericMarketElement
{
    const double SoldDelay = 0.65;

    Image[] goods = [];
    TextLabel valueText = null!, priceText = null!;
    SceneObject purchasedObj = null!, priceObj = null!, tagObj = null!;
    RectTransform ingredientRect = null!;
    CurrencySource currencySource = null!;
    bool purchased;

    static FoodPalaceManager Palace => ServiceLocator.FoodPalaceManager;

    public static Element Build() => Area().Size(280, 240).With<IngredientBox>(static box => box.Transform.Build(
        Picture("market/crate-back").Fill(),
        Area(Good(78, 116, 104, 14), Good(202, 116, 104, -14), Good(140, 100, 140, 0)).Named("goods").Do(built =>
        {
            (box.ingredientRect, box.goods) = (built.RectTransform!, built.GetComponentsInChildren<Image>(includeInactive: true));
            built.AddComponent<CurrencySource>(source => (box.currencySource = source).type = CurrencyType.Ingredients);
        }),
        Picture("market/crate-front").Fill(),
        Picture("store/price-tag").Size(196, 76).At(new Vector2(0, 1), 140, -198).Containing(
            Text("", 33, Theme.OnSun, FontWeight.ExtraBold).Fill(52, 6, 14, 0).Out<TextLabel>(label => box.priceText = label))
            .Do(built => box.priceObj = built),
        Picture("ui/pill-dark").Size(76, 56).Containing(WhiteText("", 29).Fill(6, 0, 6, 0).Out<TextLabel>(label => box.valueText = label))
            .At(new Vector2(0, 1), 232, -54).Do(built => box.tagObj = built),
        Picture("market/sold").Fill().Containing(WhiteText("market_sold".GetLocalization(), 40).Fill(56, 0, 56, 0).Turned(12))
            .Do(built => box.purchasedObj = built).Hidden()));

    public override void Initialize(GenericMarketElementData data, BoxPosition boxPosition, Action? onClick)
    {
        base.Initialize(data, boxPosition, onClick);
        var box = data as IngredientBoxData;
        purchased = box is { Purchased: true };
        // What has no price is no offer.
        SceneObject.SetActive(purchased || box?.CurrencyCost is not null);
        SceneObject.Name = purchased ? "sold" : $"box {data.SlotIndex}";
        foreach (var sellable in new[] { ingredientRect.SceneObject, priceObj, tagObj })
            sellable.SetActive(!purchased);
        purchasedObj.SetActive(purchased);
        if (purchased || box?.CurrencyCost is not { } price)
            return;
        Array.ForEach(goods, good => IngredientIcon.Show(good, box.ID));
        valueText.Text = $"x{box.Quantity}";
        priceText.Text =
            $"<sprite name=\"{(price.type == CurrencyType.Coins ? "coins" : "tokens")}\"> {CoreEngineFormatter.FormatNumber(price.value)}";
    }

    /// <summary>The goods fly off, and the stamp comes down on the crate.</summary>
    public void SetPurchased()
    {
        purchased = true;
        tagObj.SetActive(false);
        priceObj.Transform.TweenScale(Vector3.Zero, 0.15).SetDelay(SoldDelay);
        ingredientRect.TweenScale(Vector3.Zero, 0.15).SetDelay(SoldDelay).OnComplete(() => ingredientRect.SceneObject.SetActive(false));
        Tweens.Call(SoldDelay, () =>
        {
            purchasedObj.SetActive(true);
            purchasedObj.Transform.LocalScale = new Vector3(1.6f, 1.6f, 1);
            purchasedObj.Transform.TweenScale(Vector3.One, 0.35).SetEase(Ease.OutBounce);
        }).SetTarget(purchasedObj.Transform);
    }

    protected override void InternalOnClick()
    {
        // The next gain starts from the box that was pressed last.
        currencySource.Enabled = false;
        currencySource.Enabled = true;
        if (Palace.TotalIngredients() >= Palace.MarketLimit)
            ToastManager.Show("fp_market_ingredient_hard_limit_toast".GetLocalization(Palace.MarketLimit), ToastType.Error);
        else if (purchased)
            ToastManager.ShowLocalized("market_ingredient_already_bought", ToastType.Error);
        else
            InvokeOnClick();
    }

    static Element Good(float x, float y, float size, float angle) =>
        Icon("icons/ingredients", size).At(new Vector2(0, 1), x, -y).Turned(angle);
}
