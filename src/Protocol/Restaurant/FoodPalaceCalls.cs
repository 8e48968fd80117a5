using Harbinet.Foundation;
using Zivazo;

namespace Harbinet.Restaurant;

public sealed class ServerData_Error
{
    [Stored("id")] public int Id { get; set; }
    [Stored("message")] public string Message { get; set; } = "";
}

/// <summary>
/// The tower's error has a number for an id, and lies under the same key as the common one. The server refuses with the common one
/// alone, whose id is a text and is left out here.
/// </summary>
public abstract class FoodPalaceAnswer : BaseDataOutput
{
    [Stored("error")] public ServerData_Error? FoodPalaceError { get; set; }
}

public sealed class FP_GetInfoEventDataInput : BaseDataInput
{
    public override string EventName => "FP_GetInfo";
}

public sealed class FP_GetInfoEventDataOutput : FoodPalaceAnswer;

public sealed class FP_ActivateFloor2EventDataInput : BaseDataInput
{
    [Stored("floorId")] public string FloorId { get; set; } = "";

    public override string EventName => "FP_ActivateFloor2";
}

public sealed class FP_ActivateFloor2EventDataOutput : FoodPalaceAnswer;

public sealed class FP_AddCookEventDataInput : BaseDataInput
{
    [Stored("floorId")] public string FloorId { get; set; } = "";

    /// <summary>1 or 0.</summary>
    [Stored("withoutFloor")] public int WithoutFloor { get; set; }

    public override string EventName => "FP_AddCook";
}

public sealed class FP_AddCookEventDataOutput : FoodPalaceAnswer;

public sealed class FP_MoveCookEventDataInput : BaseDataInput
{
    [Stored("floorId")] public string FloorId { get; set; } = "";
    [Stored("originId")] public string OriginId { get; set; } = "";

    public override string EventName => "FP_MoveCook";
}

public sealed class FP_MoveCookEventDataOutput : BaseDataOutput;

public sealed class FP_ChangeRecipeEventDataInput : BaseDataInput
{
    [Stored("floorId")] public string FloorId { get; set; } = "";
    [Stored("recipeId")] public string RecipeId { get; set; } = "";

    public override string EventName => "FP_ChangeRecipe";
}

public sealed class FP_ChangeRecipeEventDataOutput : FoodPalaceAnswer;

public sealed class FP_StartProduction2EventDataInput : BaseDataInput
{
    [Stored("floorId")] public string FloorId { get; set; } = "";
    [Stored("recipeId")] public string RecipeId { get; set; } = "";

    public override string EventName => "FP_StartProduction2";
}

public sealed class FP_StartProduction2EventDataOutput : BaseDataOutput;

public sealed class FP_ReduceProductionTimeEventDataInput : BaseDataInput
{
    [Stored("floorId")] public string FloorId { get; set; } = "";
    [Stored("recipeId")] public string RecipeId { get; set; } = "";

    public override string EventName => "FP_ReduceProductionTime";
}

public sealed class FP_ReduceProductionTimeEventDataOutput : FoodPalaceAnswer;

public sealed class FP_RedeemProductEventDataInput : BaseDataInput
{
    [Stored("recipeId")] public string RecipeId { get; set; } = "";
    [Stored("floorId")] public string FloorId { get; set; } = "";
    [Stored("isAdvWatched")] public bool IsAdvWatched { get; set; }

    public override string EventName => "FP_RedeemProduct";
}

public sealed class FP_RedeemProductEventDataOutput : BaseDataOutput;

public sealed class FP_RemoveFromPantryEventDataInput : BaseDataInput
{
    [Stored("amount")] public long Amount { get; set; }
    [Stored("ingredientId")] public string IngredientId { get; set; } = "";

    public override string EventName => "FP_RemoveFromPantry";
}

public sealed class FP_RemoveFromPantryEventDataOutput : BaseDataOutput;

public sealed class FP_Market_GetInfoEventDataInput : BaseDataInput
{
    public override string EventName => "FP_Market_GetInfo";
}

public sealed class FP_Market_GetInfoEventDataOutput : BaseDataOutput;

public sealed class FP_Market_BuyIngredientEventDataInput : BaseDataInput
{
    [Stored("marketSlotIndex")] public int MarketSlotIndex { get; set; }

    /// <summary>What the player has seen at that place, where something else may stand by now. Older games don't say.</summary>
    [Stored("ingredient")] public string? Ingredient { get; set; }

    [Stored("quantity")] public int Quantity { get; set; }

    [Stored("price")] public PaymentAmount? Price { get; set; }

    public override string EventName => "FP_Market_BuyIngredient";
}

public sealed class FP_Market_BuyIngredientEventDataOutput : BaseDataOutput;

public sealed class FP_Market_BuySlotEventDataInput : BaseDataInput
{
    public override string EventName => "FP_Market_BuySlot";
}

public sealed class FP_Market_BuySlotEventDataOutput : BaseDataOutput;

public sealed class FP_Market_ReloadEventDataInput : BaseDataInput
{
    public override string EventName => "FP_Market_Reload";
}

public sealed class FP_Market_ReloadEventDataOutput : BaseDataOutput;
