using Harbinet.Sorvel.Purchasing;

namespace Harbinet.Store.Backend;

/// <summary>Shows one cost or one reward of a purchasable.</summary>
public abstract class PurchasableVisualizer : Component
{
    const int MostElements = 3;

    public TextLabel? text;
    public SceneObject? quantityContainer;

    /// <summary>The key of a text before the amount.</summary>
    public string preLocKey = "";

    public bool showIcon;

    /// <summary>Takes what there is of the text before, the amount and the icon.</summary>
    public string textFormat = "{0} {1}";

    public bool reverseElementsOnFormat;

    public abstract void Visualize(PurchasableInstance? purchasable, BaseAmount? amount);

    public void SetText(string id, string amountText)
    {
        if (!text.IsPresent())
            return;
        List<object> elements = [amountText];
        if (preLocKey.GetLocalization() is { Length: > 0 } before)
            elements.Insert(0, before);
        if (showIcon && IconOf(id, text) is { } icon)
            elements.Add(icon);
        if (reverseElementsOnFormat)
            elements.Reverse();
        text.Text = string.Format(FormatFor(elements.Count), [.. elements]).Trim();
    }

    string FormatFor(int count)
    {
        var places = Enumerable.Range(0, MostElements).Select(place => $"{{{place}}}").ToArray();
        return places[..count].All(textFormat.Contains)
            ? places[count..].Aggregate(textFormat, (format, unused) => format.Replace(unused, ""))
            : string.Join(' ', places[..count]);
    }

    static string? IconOf(string id, TextLabel label)
    {
        if (Consts.CurrencyToIconMap.TryGetValue(id, out var icon))
            return icon;
        var palace = ServiceLocator.FoodPalaceManager;
        return palace.HasIngredientSprite(id) && palace.SetIngredientSprite(label, id, iconOnly: true) ? label.Text : null;
    }
}
