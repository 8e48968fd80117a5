using Harbinet.Economy;
using Harbinet.Sorvel.Purchasing;

namespace Zivazo;

/// <summary>The factory's items and what it makes of them.</summary>
[ConfigType("couponFactory")]
public sealed class CouponFactoryConfig : ConfigObject
{
    /// <summary>In the order of the screen's presses.</summary>
    public CouponFactoryRecipe[] recipes = [];

    public string seasonId = "";

    /// <summary>Travels with every call about a press.</summary>
    public string featureId = "";

    // Short codes.
    public string tableZivazo = "";
    public string tableCoinche = "";

    /// <summary>A <see cref="NextEventType"/>: what is announced to come after the factory.</summary>
    public string nextEventType = "";

    /// <summary>In the order in which they are shown.</summary>
    public CouponFactoryItemQuantity[] ingredients = [];

    public ContainerInstance.ContainerOfferLocalization[] localizationsOverride = [];
    public bool canBuyCoupon;

    static readonly Dictionary<NextEventType, string> EventNameMap = new()
    {
        [NextEventType.ClubWar] = "fun_section_war_title",
        [NextEventType.Tournament] = "coupon_factory_tournament",
        [NextEventType.Adventure] = "",
    };

    public CouponFactoryRecipe[] Recipes => recipes;
    public string SeasonId => seasonId;
    public string FeatureId => featureId;
    public CouponFactoryItemQuantity[] Ingredients => ingredients;
    public ContainerInstance.ContainerOfferLocalization[] Localizations => localizationsOverride;
    public bool CanBuyCoupon => canBuyCoupon;

    public NextEventType NextEvent =>
        Enum.TryParse<NextEventType>(nextEventType, ignoreCase: true, out var known) ? known : NextEventType.ClubWar;

    public string NextEventNameLocKey => EventNameMap[NextEvent];

    public GameTable? GetTableShortCode(bool coinche) => ServiceLocator.GameTableCollection.Get(coinche ? tableCoinche : tableZivazo);
}

public enum NextEventType
{
    ClubWar = 0,
    Tournament = 1,
    Adventure = 2,
}

/// <summary>Its id is also that of its <see cref="Harbinet.Restaurant.ConversionRecipeConfig"/>.</summary>
public sealed class CouponFactoryRecipe
{
    public string id = "";

    /// <summary>What a watched video applies.</summary>
    public string videoTimeBonusId = "";
}

/// <summary>One of the factory's items, and how many the player has.</summary>
public class CouponFactoryItemQuantity
{
    /// <summary>The type of the inventory's item.</summary>
    public string id = "";

    public string analyticsId = "";

    /// <summary>The key of its name.</summary>
    public string localizationKey = "";

    /// <summary>The name of its picture.</summary>
    public string imageId = "";

    public virtual long Quantity =>
        Services.GetIfExists<ISorvelInventory>()?.GetItemsOfType(id).FirstOrDefault()?.Properties<ItemQuantityProperty>()?.amount ?? 0;
}
