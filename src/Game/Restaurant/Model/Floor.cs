using System.Text.Json;

namespace Harbinet.Restaurant;

/// <summary>
/// One floor of the tower: what the configuration says of it, and what the player has made of it. Every rebuild makes new ones.
/// </summary>
public class Floor
{
    const string IdStart = "conversionSystemSlot.";

    /// <summary>"conversionSystemSlot.", followed by the floor's name.</summary>
    public string id = "";

    public string nameKey = "";

    /// <summary>0 for the lowest.</summary>
    public int orderInBuilding;

    /// <summary>The purchasable that begins the building.</summary>
    public string vgToUnlockShortCode = "";

    public string changeRecipePurchasable = "";
    public Recipe? currentRecipe;
    public DateTime maxPreparationDate, maxBuildDate;
    public FloorState floorState;
    public RecepyState recepyState;

    /// <summary>Seconds.</summary>
    public int buildTime;

    public int dishesPrepared;

    /// <summary>What the floor below must have made, without any event.</summary>
    public int dishesToUnlockConfig;

    public bool hasChef;
    public SerializedDateTimeInterval eventInterval;
    public float eventDishMultiplier = 1;

    /// <summary>What the floor below must have made, as of now.</summary>
    public int DishesToUnlock => eventInterval.IsInTimeWindow(ServiceLocator.NowProvider.UtcNow)
        ? (int)MathF.Round(eventDishMultiplier * dishesToUnlockConfig, MidpointRounding.ToEven)
        : dishesToUnlockConfig;

    public string AnalyticsId => string.IsNullOrWhiteSpace(id) ? "" : id[Math.Min(id.Length, IdStart.Length)..];

    public override string ToString() =>
        $"[Floor] {JsonSerializer.Serialize(new { id, orderInBuilding, floorState, recepyState, dishesPrepared, hasChef })}";

    /// <summary>Leaves out the name and the event.</summary>
    public bool Equals(Floor? other) => other is not null
        && (id, orderInBuilding, vgToUnlockShortCode, maxPreparationDate, maxBuildDate, floorState, recepyState)
            == (other.id, other.orderInBuilding, other.vgToUnlockShortCode, other.maxPreparationDate,
                other.maxBuildDate, other.floorState, other.recepyState)
        && (buildTime, dishesPrepared, dishesToUnlockConfig, hasChef)
            == (other.buildTime, other.dishesPrepared, other.dishesToUnlockConfig, other.hasChef)
        && ReferenceEquals(currentRecipe, other.currentRecipe);
}

/// <summary>The dish that a floor is set to make, with the costs and rewards of all its portions.</summary>
public sealed class Recipe
{
    const string IdStart = "conversionSystemRecipe.foodPalace.";

    public string id = "", nameKey = "";

    /// <summary>The key of its picture.</summary>
    public string imageId = "";

    public string vgShortCode { get; set; } = "";

    /// <summary>Portions.</summary>
    public int quantity;

    /// <summary>Seconds for all portions.</summary>
    public int duration;

    public DateTime completionDate;
    public PaymentAmount[] costs = [];
    public RewardAmount[] rewards = [];

    public string AnalyticsId => id.StartsWith(IdStart, StringComparison.Ordinal) ? id[IdStart.Length..] : id;
}

/// <summary>The player's tower: as the server keeps it, and as the screens see it.</summary>
public sealed class FoodPalaceData
{
    public ServerData_FoodPalace serverPalace = new();
    public List<Floor> floors = [];
}
