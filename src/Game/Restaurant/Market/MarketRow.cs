namespace Harbinet.Restaurant;

/// <summary>A shelf with up to three places, filled from the left.</summary>
public sealed class MarketRow : Component
{
    public const float Height = 264;

    const int Places = 3;

    readonly List<GenericMarketElement> elements = [];

    public int ElementCount => elements.Count;

    public bool HasFreeSpace => ElementCount < Places;

    public BoxPosition NextBoxPosition => (BoxPosition)Math.Min(ElementCount, Places);

    public static Element Build() => Area(Picture("market/shelf").Top(60, 222)).Layout(height: Height).With<MarketRow>();

    public void CreateElement(GenericMarketElementData data, SlotType slotType, Action? onClick)
    {
        if (!HasFreeSpace)
        {
            Log.Exception(new InvalidOperationException("No Free space"));
            return;
        }

        var template = slotType == SlotType.Ingredient ? IngredientBox.Build() : BuyableMarketSlot.Build();
        var element = template.Pressable<GenericMarketElement>(static pressed => pressed.OnClick())
            .At(new Vector2(0.5f, 1), 0, -126)(Transform).GetComponent<GenericMarketElement>()!;
        element.Initialize(data, NextBoxPosition, onClick);
        elements.Add(element);
    }

    public void SetIngredientPurchased(int slotIndex)
    {
        foreach (var box in elements.OfType<IngredientBox>().Where(box => box.SlotIndex == slotIndex))
            box.SetPurchased();
    }

    /// <param name="gone">Called once, by the first of them.</param>
    public void ClearAll(Action? gone)
    {
        foreach (var (index, element) in elements.Index())
            element.AnimateExit(index == 0 ? gone : null);
        elements.Clear();
    }

    /// <summary>Does nothing, and calls nobody, when the row has no such place.</summary>
    public void ClearOne(int slotIndex, Action? gone)
    {
        if (elements.Find(element => element.SlotIndex == slotIndex) is not { } element)
            return;
        elements.Remove(element);
        element.AnimateExit(gone);
    }
}
