using Harbinet.Economy;
using Harbinet.Events;
using Harbinet.Home;
using Harbinet.Restaurant;

namespace Zivazo;

public enum CouponFactoryState
{
    Visible = 0,
    Running = 1,

    /// <summary>Play is over, and items are left that are worth something.</summary>
    Redeemable = 2,

    Closed = 3,
}

/// <summary>
/// The factory that makes coupons of what its matches bring. The server keeps the items and decides what each press has made; this asks
/// and remembers.
/// </summary>
public sealed partial class CouponFactoryDataGetter()
    : BaseRunTimeTypedDataGetter<CouponFactoryDataContainer>(CouponFactoryDataContainer.Module)
{
    public const string analytics_type = "coupon_factory";

    List<ConversionRecipeConfig> configRecipes = [];

    /// <summary>What the items that are left are worth comes only with the data, so they are fetched again when play is over.</summary>
    DateTime received;

    public CouponFactoryConfig Configuration => ServiceLocator.MainConfig.couponFactory;

    /// <summary>Keeps it up with the calendar.</summary>
    public DataRenewal<CouponFactoryDataContainer> Renewal =>
        field ??= new(this, _ => received < PlayabilityInterval.To ? PlayabilityInterval.To : Phases.Get(TimeWindowPhaseType.Redeem).To);

    public CouponFactoryState EventState
    {
        get
        {
            var now = ServiceLocator.NowProvider.UtcNow;
            return Phases.Get(TimeWindowPhaseType.Play).Contains(now) ? CouponFactoryState.Running
                : Phases.Get(TimeWindowPhaseType.Visibility).Contains(now) ? CouponFactoryState.Visible
                : Phases.Get(TimeWindowPhaseType.Redeem).Contains(now) && CoinValueOfItems >= 1 ? CouponFactoryState.Redeemable
                : CouponFactoryState.Closed;
        }
    }

    public long CoinValueOfItems =>
        Array.Find(Data?.itemConversionRewards ?? [], static reward => reward.id == "currency.coins")?.amount ?? 0;

    public DateTimeInterval VisibilityRangeInterval => First(TimeWindowPhaseType.Visibility);

    public DateTimeInterval PlayabilityInterval => First(TimeWindowPhaseType.Play);

    /// <summary>What each press is doing.</summary>
    public IReadOnlyList<ConversionSystemRecipe> ActiveRecipes => Data?.slots ?? [];

    /// <summary>What each recipe takes and makes.</summary>
    public IReadOnlyList<ConversionRecipeConfig> ConfigRecipes
    {
        get
        {
            if (configRecipes.Count == 0)
                configRecipes = [.. ServiceLocator.MainConfig.conversionRecipes.Where(made =>
                    Configuration.recipes.Any(recipe => recipe.id == made.ConfigId))];
            return configRecipes;
        }
    }

    public IReadOnlyList<CouponFactoryItemQuantity> ItemInventory => Configuration.ingredients;

    public bool HasDoneTutorial => Data?.tutorialDone == true;

    public bool CanBuyCoupon => Configuration.canBuyCoupon;

    public NextEventType NextEventType => Configuration.NextEvent;

    public string NextEventNameLocKey => Configuration.NextEventNameLocKey;

    SerializedDateTimeInterval[] Phases =>
        [.. (Data?.phases ?? [])
            .Select(static phase => new SerializedDateTimeInterval { id = phase.id, start = phase.start, end = phase.end })];

    /// <param name="itemId">With or without "items.".</param>
    public CouponFactoryItemQuantity? GetItemInventory(string itemId)
    {
        const string Prefix = "items.";
        var id = itemId.StartsWith(Prefix, StringComparison.Ordinal) ? itemId.Replace(Prefix, "", StringComparison.Ordinal) : itemId;
        return Array.Find(Configuration.ingredients, item => item.id == id);
    }

    public ConversionRecipeConfig? ConfigOf(string recipeId) => ConfigRecipes.FirstOrDefault(made => made.ConfigId == recipeId);

    /// <summary>Whether the player has all that the recipe takes.</summary>
    /// <param name="ifUnknown">What holds for an item that the factory doesn't know.</param>
    public bool HasItemsFor(ConversionRecipeConfig recipe, bool ifUnknown) =>
        recipe.Cost.All(cost => GetItemInventory(cost.id) is { } item ? item.Quantity >= cost.amount : ifUnknown);

    /// <summary>The event's own table, in the mode that was played last.</summary>
    public GameTable? GetTable() => Configuration.GetTableShortCode(coinche: !SettingsController.ZivazoGameMode.Value);

    /// <param name="callback">Not after a failure.</param>
    public void Reload(Action callback) => ReloadData(_ => callback());

    public override void Initialize(GenericRunTimeDataGetter generic)
    {
        base.Initialize(generic);
        if (Services.GetIfExists<ISorvelInventory>() is { } inventory)
            inventory.InventoryUpdated += OnInventoryUpdated;
        if (Configuration.Localizations is not { Length: > 0 } localizations)
            return;
        foreach (var localization in localizations)
            foreach (var text in localization.Texts.Where(static text => text is { type.Length: > 0, text.Length: > 0 }))
                if (ServiceLocator.PhraseLocalization?.AddTranslationWithCulture(localization.lang, text.type) is { } translation)
                    translation.Text = text.text;
        PhraseLocalization.UpdateTranslations();
    }

    /// <summary>Lets new items fly to their counter.</summary>
    public void OnInventoryUpdated(InventoryService.InventoryUpdate update)
    {
        CouponFactoryItemQuantity[] changed = [.. update.items.Keys
            .Select(type => Array.Find(Configuration.ingredients, item => item.id == type)).OfType<CouponFactoryItemQuantity>()];
        if (changed.Sum(item => AmountIn(update.items, item.id) - AmountIn(update.oldItems, item.id)) > 0)
            ServiceLocator.CgaController.AddCouponIngredients(
                [.. changed.Select(static item => new ReceivedIngredients(item.imageId, item.Quantity))]);

        static long AmountIn(Dictionary<string, List<Item>> items, string type) =>
            items.GetValueOrDefault(type, []).LastOrDefault()?.Properties<ItemQuantityProperty>()?.amount ?? 0;
    }

    protected override void OnDataReceived(CouponFactoryDataContainer data) => received = ServiceLocator.NowProvider.UtcNow;

    DateTimeInterval First(TimeWindowPhaseType type) => Array.Find(Phases, phase => phase.PhaseType == type);
}
