namespace Zivazo;

/// <summary>So many of an item, whatever the player has.</summary>
public sealed class CouponFactoryInstantiableItemQuantity : CouponFactoryItemQuantity
{
    readonly long quantity;

    public CouponFactoryInstantiableItemQuantity(CouponFactoryItemQuantity item, long quantity)
    {
        (id, analyticsId, localizationKey, imageId) = (item.id, item.analyticsId, item.localizationKey, item.imageId);
        this.quantity = quantity;
    }

    public override long Quantity => quantity;
}

/// <summary>An item with how many of it a match may bring.</summary>
public sealed class CouponFactoryItem
{
    public string id = "";
    public string imageId = "";
    public string localizationKey = "";
    public string analyticsId = "";
    public ExtractionProperties extractionProperties = new();

    public int BaseValueForMatch => extractionProperties.baseValue;

    public CouponFactoryItemQuantity? UserData =>
        Array.Find(ServiceLocator.CouponsFactoryDataGetter.Configuration.ingredients, item => item.id == id);

    public sealed class ExtractionProperties
    {
        public int baseValue;
        public int variance;
        public float varianceChance;
    }
}
