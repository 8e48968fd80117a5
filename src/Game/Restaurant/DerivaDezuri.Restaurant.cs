using Harbinet.Restaurant;

namespace Zivazo;

public sealed partial class DerivaDezuri
{
    public Serialization_FoodPalaceConfig foodPalace = new();
    public Serialization_FoodPalaceMarketConfig foodPalaceMarket = new();
    public FPFloorsConfig[] fp_floors = [];
    public FpRecipeConfig[] fp_recipes = [];
    public FPIngredientsConfig[] fp_ingredients = [];
    public FPTableIngredientsConfig[] fp_tableIngredients = [];
}
