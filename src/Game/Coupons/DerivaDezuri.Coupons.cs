using Harbinet.Restaurant;

namespace Zivazo;

public sealed partial class DerivaDezuri
{
    public CouponFactoryConfig couponFactory = new();

    /// <summary>What players can make of what, in all features.</summary>
    public ConversionRecipeConfig[] conversionRecipes = [];
}
