using Harbinet.Economy;

namespace Harbinet.Restaurant;

/// <summary>
/// December at the market: the stall has lights and snow, beside the grocer hangs what a kitchen still lacks for its dish, and
/// whatever is bought sends baubles up to the garland.
/// </summary>
sealed class DecemberMarket : Component
{
    const int Month = 12;

    /// <summary>In a row under the greeting; in a wide window at both sides of the grocer.</summary>
    static readonly (Spot Upright, Spot Wide)[] Places =
    [
        (new(0, 1, 486, -706, 0.72f), new(0, 1, 126, -540, 0.86f)), (new(0, 1, 608, -706, 0.72f), new(0, 1, 566, -540, 0.86f)),
        (new(0, 1, 730, -706, 0.72f), new(0, 1, 126, -700, 0.86f)), (new(0, 1, 852, -706, 0.72f), new(0, 1, 566, -700, 0.86f)),
    ];

    ChristmasIngredientTemplate[] wishes = [];
    ChristmasCurrencyCGA baubles = null!;
    long held;

    /// <summary>The dish that lacks something. It stays, so that the player sees it completed.</summary>
    Recipe? dish;

    public static bool IsNow => ServiceLocator.NowProvider.UtcNow.Month == Month;

    static FoodPalaceManager Palace => ServiceLocator.FoodPalaceManager;

    /// <summary>Over the stall's roof.</summary>
    public static Element Lights() => IsNow ? MarketChristmasLights.Build() : Area();

    /// <summary>Over the whole popup.</summary>
    public static Element Build() => IsNow
        ? Driven<DecemberMarket>(static it => Area(
            [
                .. Places.Select(static (place, index) =>
                    ChristmasIngredientTemplate.Build().In(place.Upright, place.Wide).Named($"wish {index + 1}")),
                ChristmasCurrencyCGA.Build().Out<ChristmasCurrencyCGA>(flights => it.baubles = flights)
            ]).Do(built => it.wishes = built.GetComponentsInChildren<ChristmasIngredientTemplate>(includeInactive: true)))
            .Named("December's wishes")
        : Area();

    protected override void OnEnable()
    {
        ListenWhileEnabled(ServiceLocator.InterFloorStateChanged, OnBought);
        held = Palace.TotalIngredients();
        ShowWishes();
    }

    void OnBought(int change)
    {
        var bought = Palace.TotalIngredients() - held;
        held += bought;
        if (ServiceLocator.CgaController.GetCurrentSource(CurrencyType.Ingredients) is { } box
            && GetComponentInParent<MarketPopupController>()?.SceneObject.Find("garland")?.RectTransform is { } garland)
            baubles.StartCGA(bought, box, garland, 0);
        ShowWishes();
    }

    /// <summary>Shows what the lowest waiting floor wishes for.</summary>
    void ShowWishes()
    {
        dish ??= Palace.GetFloors().Find(static floor =>
            floor is { floorState: FloorState.Active, recepyState: RecepyState.WaitingIngredients, currentRecipe: not null }
            && !Palace.IsRecipeProducible(floor.currentRecipe))?.currentRecipe;
        var parts = dish?.costs ?? [];
        foreach (var (place, wish) in wishes.Index())
        {
            wish.SceneObject.SetActive(place < parts.Length);
            if (place < parts.Length)
                wish.Fill(
                    Palace.GetIngredientSprite(parts[place].id), parts[place].id, parts[place].amount, 0.6f, place, forceRefill: false);
        }
    }
}
