using Harbinet.Restaurant;
using Harbinet.Server.Tables;
using Harbinet.Sorvel;

namespace Harbinet.Server.Coupons;

/// <summary>What the designer writes in factory.json.</summary>
/// <param name="recipes">By their names, the smallest first.</param>
sealed record FactoryFile(
    string tableZivazo, string tableCoinche, string[] items, int itemsForVictory, long coinsForItem,
    Dictionary<string, FactoryFile.Recipe> recipes, string nextEvent, bool sellsCoupons)
{
    public const string Name = "factory";
    public const string ItemType = "couponFactory";
    public const string ItemPrefix = Goods.ItemPrefix + ItemType + ".";

    const string RecipeType = "conversionSystemRecipe.couponFactory";
    const string SlotType = "conversionSystemSlot.couponFactory";

    public static string RecipeId(string recipe) => $"{RecipeType}.{recipe}";

    public static string BonusId(string recipe) => $"halfTime.{recipe}";

    /// <summary>The recipe that a press works by.</summary>
    public string? RecipeOf(string slotId) => recipes.Keys.FirstOrDefault(recipe => slotId == $"{SlotType}.{recipe}");

    public bool IsTable(TableConfig table) => table.shortCode == tableZivazo || table.shortCode == tableCoinche;

    public void Deliver(Setup setup)
    {
        setup.Config("couponFactory", "default", new
        {
            recipes = recipes.Keys.Select(static recipe => new { id = RecipeId(recipe), videoTimeBonusId = BonusId(recipe) }),
            seasonId = Name,
            featureId = ItemType,
            tableZivazo,
            tableCoinche,
            nextEventType = nextEvent,
            ingredients = items.Select(static item => new
            {
                id = $"{ItemType}.{item}", analyticsId = item, localizationKey = $"factory_{item}", imageId = $"factory/{item}",
            }),
            canBuyCoupon = sellsCoupons,
        });
        foreach (var (name, recipe) in recipes)
            setup.Config(
                RecipeType, name, new ConversionRecipeConfig { cost = recipe.Costs, rewards = recipe.Prize, baseDuration = recipe.lasts });
    }

    public void Check(GameServer server)
    {
        var tables = server.Feature<TableCatalogue>();
        foreach (var table in (string[])[tableZivazo, tableCoinche])
            if (tables.Find(table) is null)
                throw Catalogue.Fault(Name, table, "there is no such table");
        foreach (var (name, recipe) in recipes)
            if (recipe.items.Keys.Except(items).Any() || recipe.Time <= TimeSpan.Zero || recipe.Time >= TimeSpan.FromDays(1))
                throw Catalogue.Fault(Name, name, "it takes the factory's items, and less than a day");
        if (items is [] || itemsForVictory < items.Length)
            throw Catalogue.Fault(Name, nameof(itemsForVictory), "a victory brings each item once at least");
    }

    public sealed record Recipe(Dictionary<string, long> items, string lasts, long coupons)
    {
        public TimeSpan Time => Duration.Parse(lasts);

        public PaymentAmount[] Costs => [.. items.Select(static item => Amounts.Cost(ItemPrefix + item.Key, item.Value))];

        public RewardAmount[] Prize => [Amounts.Reward(Goods.CurrencyPrefix + "seasonCoupons", coupons)];
    }
}
