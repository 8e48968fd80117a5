using static Zivazo.StoreV2.StoreGraphicGenericFiller;

namespace Zivazo.StoreV2;

public record StoreGraphicGenericQuantityData(long quantity) : StoreGraphicGenericData;

/// <param name="richTextSpriteName">The ingredient.</param>
public sealed record StoreGraphicBagSingleData(long quantity, string richTextSpriteName) : StoreGraphicGenericQuantityData(quantity);

public sealed record StoreGraphicCollectibleData(long quantity) : StoreGraphicGenericQuantityData(quantity);

public sealed record StoreGraphicChestData(ChestType chestType) : StoreGraphicGenericData;

public sealed record StoreGraphicSingleCurrencyData(string currency, long? amount) : StoreGraphicGenericData;

public sealed record StoreGraphicMultipleCurrencyData(List<CurrencyGraphic> currencyList) : StoreGraphicGenericData;

public sealed record CurrencyGraphic(string shortcode, long? quantity, bool isIngredient = false);

/// <summary>Draws one kind of reward, and passes over data of any other.</summary>
public abstract class StoreGraphicGenericFiller : Component
{
    /// <param name="quantityLabel">Takes the quantity in place of the filler's own label.</param>
    public abstract void SetData(StoreGraphicGenericData data, TextLabel? quantityLabel = null);

    protected static void Prefer(ref TextLabel? own, TextLabel? given)
    {
        if (given is null)
            return;
        own?.Text = "";
        own = given;
    }

    public abstract record StoreGraphicGenericData;
}

public class StoreGraphicBagRandomFiller : StoreGraphicGenericFiller
{
    public TextLabel? quantityText;
    public string format = "x{0}";

    public override void SetData(StoreGraphicGenericData data, TextLabel? quantityLabel = null)
    {
        Prefer(ref quantityText, quantityLabel);
        if (data is StoreGraphicGenericQuantityData bag)
            quantityText?.Text = string.Format(format.Contains("{0}") ? format : "{0}", bag.quantity);
    }
}

public sealed class StoreGraphicBagSingleFiller : StoreGraphicBagRandomFiller
{
    public TextLabel? iconText;
    public SceneObject? tagObj;

    public override void SetData(StoreGraphicGenericData data, TextLabel? quantityLabel = null)
    {
        base.SetData(data, quantityLabel);
        tagObj?.SetActive(quantityLabel is null);
        if (data is StoreGraphicBagSingleData bag && iconText is not null)
            SceneObject.SetActive(ServiceLocator.FoodPalaceManager.SetIngredientSprite(iconText, bag.richTextSpriteName, iconOnly: false));
    }
}

/// <summary>The chest is its template's own picture.</summary>
public sealed class StoreGraphicChestFiller : StoreGraphicGenericFiller
{
    public override void SetData(StoreGraphicGenericData data, TextLabel? quantityLabel = null) { }
}

public sealed class StoreGraphicCollectiblePackFiller : StoreGraphicGenericFiller
{
    public TextLabel? smallText, mediumText, largeText;

    public override void SetData(StoreGraphicGenericData data, TextLabel? quantityLabel = null)
    {
        if (data is StoreGraphicCollectibleData pack)
            foreach (var label in new[] { smallText, mediumText, largeText })
                label?.Text = $"x{pack.quantity}";
    }
}

public sealed class StoreGraphicSingleCurrencyFiller : StoreGraphicGenericFiller
{
    /// <summary>By short code.</summary>
    public Func<string, Sprite?> currencySprites = static _ => null;

    public Image? currencyImg;
    public TextLabel? quantityText;
    public bool useIcon;

    public override void SetData(StoreGraphicGenericData data, TextLabel? quantityLabel = null)
    {
        Prefer(ref quantityText, quantityLabel);
        if (data is not StoreGraphicSingleCurrencyData { amount: { } amount, currency: var code })
            return;
        currencyImg?.Sprite = currencySprites(code);
        quantityText?.Text = (useIcon ? $"<sprite name=\"{code}\"> " : "") + CoreEngineFormatter.FormatNumber(amount);
    }
}

public sealed class StoreGraphicMultipleCurrencyFiller : StoreGraphicGenericFiller
{
    const string defaultFormat = "<size=130%><sprite name=\"{0}\"></size> <voffset=0.1em>{1}</voffset>";
    const string ingredientDefaultFormat = "<size=130%>{0}</size> <voffset=0.1em>{1}</voffset>";

    public TextLabel[] curreciesText = [];
    public string customFormat = defaultFormat;

    public override void SetData(StoreGraphicGenericData data, TextLabel? quantityLabel = null)
    {
        if (data is not StoreGraphicMultipleCurrencyData all)
            return;
        var format = customFormat.Contains("{0}") && customFormat.Contains("{1}") ? customFormat : defaultFormat;
        var shown = all.currencyList.Where(entry => entry.quantity > 0).Zip(curreciesText).ToArray();
        foreach (var (entry, label) in shown)
        {
            var quantity = CoreEngineFormatter.FormatNumber(entry.quantity!.Value);
            var aroundIcon = string.Format(ingredientDefaultFormat, "{0}", quantity);
            if (!entry.isIngredient)
                label.Text = string.Format(format, entry.shortcode, quantity);
            else if (!ServiceLocator.FoodPalaceManager.SetIngredientSprite(label, entry.shortcode, iconOnly: false, aroundIcon))
                SceneObject.SetActive(false);
        }

        foreach (var unused in curreciesText[shown.Length..])
            unused.SetActiveIfNot(false);
        LayoutRebuilder.ForceRebuildImmediate(RectTransform);
    }
}
