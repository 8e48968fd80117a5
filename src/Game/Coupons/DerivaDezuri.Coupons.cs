using Harbinet.Restaurant;

namespace Zivazo;

public sealed partial class DerivaDezuri
{
    public CouponFactoryConfig couponFactory = new();

    /// <summary>Of all features that make something of something else.</summary>
    public ConversionRecipeConfig[] conversionRecipes = [];
}
