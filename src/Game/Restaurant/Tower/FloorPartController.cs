using Harbinet.Foundation;

namespace Harbinet.Restaurant;

/// <summary>Keeps one place of a floor in step with the floor's state.</summary>
interface IFloorPartControllerType
{
    FloorPartType PartType { get; }

    void SetData(FloorPartData data, bool shouldAnimate);
    void ForceGet(FloorPartData data, bool shouldAnimate);
    void Refresh();
    void Release();
    void SetMessage(FloorPartMessage message);
}

/// <param name="socket">The floor that the part fills.</param>
sealed class FloorPartController<T>(Transform socket, FloorPartPoolers pools, FloorReload reload, T? initial)
    : IFloorPartControllerType where T : FloorPart
{
    readonly FoodPalaceManager palace = ServiceLocator.FoodPalaceManager;
    readonly INowProvider clock = ServiceLocator.NowProvider;
    T? current = initial;

    public FloorPartType PartType { get; } = FloorParts.TypeOf(typeof(T));

    public void SetData(FloorPartData data, bool shouldAnimate)
    {
        if (CanInstantiate(data))
            ForceGet(data, shouldAnimate);
        else
            Release();
    }

    public void ForceGet(FloorPartData data, bool shouldAnimate)
    {
        var part = current = current.OrNull() ?? pools.Get<T>();
        part.SceneObject.SetActive(true);
        part.Transform.SetParent(socket, worldPositionStays: false);
        FloorParts.PutInOrder(part.Transform, PartType);
        part.RectTransform.Stretch();
        part.Transform.LocalScale = Vector3.One;
        part.SetData(data, reload, shouldAnimate);
    }

    public void Release()
    {
        // Letting go first: what the part does on leaving may show the floor anew.
        var former = current;
        current = null;
        if (former.IsPresent())
            pools.Release(former);
    }

    public void Refresh() => current.OrNull()?.Refresh();

    public void SetMessage(FloorPartMessage message) => current.OrNull()?.MessageReceived(message);

    /// <summary>The manager's states don't change by themselves when a time is over, so the dates count too.</summary>
    bool CanInstantiate(FloorPartData? data)
    {
        if (data is null || palace.GetFloor(data.id) is not { } floor)
            return false;
        var (state, recipe, now) = (floor.floorState, floor.currentRecipe, clock.UtcNow);
        var below = palace.GetFloor(floor.orderInBuilding - 1);
        var missingDishes = floor.DishesToUnlock - (below?.dishesPrepared ?? 0);
        var isActive = state == FloorState.Active;
        var isCooking = floor.recepyState == RecepyState.InProduction && recipe is not null && recipe.completionDate > now;
        return PartType switch
        {
            FloorPartType.ChefAnimation => floor.hasChef,
            FloorPartType.Background => true,
            FloorPartType.UpperInfo => below is { floorState: FloorState.Active }
                && state is FloorState.Locked or FloorState.Unlocked && missingDishes > 0,
            FloorPartType.RecipeInfo or FloorPartType.VideoReward => false,
            FloorPartType.RecipeReady => isActive && recipe is not null && floor.recepyState == RecepyState.ProductionReady,
            FloorPartType.RecipeNotReady => isActive && recipe is not null && floor.recepyState == RecepyState.WaitingIngredients,
            FloorPartType.Redeem => isActive && floor.recepyState == RecepyState.WaitingRedeem
                || floor.recepyState == RecepyState.InProduction && recipe is not null && !isCooking,
            FloorPartType.ReduceTime => isActive && isCooking && palace.CanReduceTime(floor.orderInBuilding),
            FloorPartType.Timer => state == FloorState.UnderConstruction && floor.maxBuildDate > now
                || isActive && (isCooking || floor.recepyState == RecepyState.WaitingIngredients && recipe is not null),
            FloorPartType.UnderConstruction => state is FloorState.UnderConstruction or FloorState.ReadyToBeActivated,
            FloorPartType.UnlockedAndBuyable => below is not null && state == FloorState.Unlocked && missingDishes <= 0,
            _ => throw new ArgumentOutOfRangeException(nameof(data), PartType, "No such part of a floor."),
        };
    }
}

/// <summary>Which part has which place, and which lie in front of others.</summary>
static class FloorParts
{
    static readonly Dictionary<Type, FloorPartType> Types = new()
    {
        [typeof(FloorAnimator)] = FloorPartType.ChefAnimation,
        [typeof(FloorBackground)] = FloorPartType.Background,
        [typeof(FloorUpperInfo)] = FloorPartType.UpperInfo,
        [typeof(FloorRecipeInfo)] = FloorPartType.RecipeInfo,
        [typeof(FloorRecipeReady)] = FloorPartType.RecipeReady,
        [typeof(FloorRecipeNotReady)] = FloorPartType.RecipeNotReady,
        [typeof(FloorRedeemProduct)] = FloorPartType.Redeem,
        [typeof(FloorReduceTime)] = FloorPartType.ReduceTime,
        [typeof(FloorTimer)] = FloorPartType.Timer,
        [typeof(FloorUnderConstruction)] = FloorPartType.UnderConstruction,
        [typeof(FloorVideoReward)] = FloorPartType.VideoReward,
        [typeof(FloorUnlockedAndBuyable)] = FloorPartType.UnlockedAndBuyable,
    };

    /// <summary>Back to front: the cook stands before a finished dish's veil, and behind every card.</summary>
    static readonly FloorPartType[] Order =
    [
        FloorPartType.Background, FloorPartType.UnderConstruction, FloorPartType.Redeem, FloorPartType.ChefAnimation,
        FloorPartType.RecipeNotReady, FloorPartType.RecipeReady, FloorPartType.RecipeInfo, FloorPartType.Timer, FloorPartType.ReduceTime,
        FloorPartType.VideoReward, FloorPartType.UpperInfo, FloorPartType.UnlockedAndBuyable,
    ];

    public static FloorPartType TypeOf(Type part) => Types[part];

    /// <summary>The parts come and go in any order.</summary>
    public static void PutInOrder(Transform part, FloorPartType type)
    {
        var (place, own) = (0, Array.IndexOf(Order, type));
        foreach (var other in part.Parent!.Children)
            if (other != part && (other.SceneObject.GetComponent<FloorPart>() is not { } neighbour || RankOf(neighbour) < own))
                place++;
        part.SiblingIndex = place;
    }

    static int RankOf(FloorPart part) => Array.IndexOf(Order, Types[part is FloorUpperInfo ? typeof(FloorUpperInfo) : part.GetType()]);
}
