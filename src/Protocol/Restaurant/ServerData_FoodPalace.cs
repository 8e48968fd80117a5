using System.Globalization;
using Zivazo;

namespace Harbinet.Restaurant;

/// <summary>
/// A player's restaurant tower: what the server keeps of it, and what answers carry as a common part. Its fields are the keys.
/// </summary>
public sealed class ServerData_FoodPalace
{
    public string _id = "";
    public int FP_VERSION = 2;
    public ServerData_Pantry pantry = new();

    /// <summary>Only those that were bought, the lowest first.</summary>
    public List<ServerData_Floor> floors = [];

    public List<ServerData_Cook> cooks = [];
    public ServerData_Market market = new();
    public Enhance_Data rewardEnhance = new();

    public Enhance_Data Enhance_Data => rewardEnhance;
}

/// <summary>What it holds are the player's currencies "ingredient.…", not a part of the record.</summary>
public sealed class ServerData_Pantry
{
    public int size;
    public ServerData_PantryPowerup powerup = new();
}

/// <summary>The doubled pantry. It is an item of the player's, so nothing of it travels here.</summary>
public sealed class ServerData_PantryPowerup
{
    public const string Item = "foodPalace.pantryExpansion";
}

public sealed class ServerData_Floor
{
    public const string Building = "in_construction";
    public const string Active = "active";

    /// <summary>The id of its configuration.</summary>
    public string id = "";

    public string state = "";
    public int dishes_done;

    /// <summary>Only the first counts, and an active floor always has one.</summary>
    public List<ServerData_Recipe> recipes = [];

    /// <summary>When the building is done. It stays when the floor has opened.</summary>
    public string build_date = "";

    public DateTime BuildDate { get => PalaceDate.Read(build_date); set => build_date = PalaceDate.Write(value); }
}

public sealed class ServerData_Recipe
{
    public const string Idle = "idle";
    public const string Cooking = "in_production";

    /// <summary>The id of its configuration.</summary>
    public string id = "";

    public string state = "";
    public int qty;

    /// <summary>When the dish is ready.</summary>
    public string redeem_date = "";

    // For all portions together.
    public PaymentAmount[] costs = [];
    public RewardAmount[] rewards = [];

    public DateTime RedeemDate { get => PalaceDate.Read(redeem_date); set => redeem_date = PalaceDate.Write(value); }
}

public sealed class ServerData_Cook
{
    /// <summary>The floor on which the cook works.</summary>
    public string id = "";
}

public sealed class ServerData_Market
{
    public int boughtSlots;
    public List<ServerData_Slot> slots = [];

    /// <summary>When all boxes were last filled anew.</summary>
    public string lastChanged = "";

    /// <summary>The price of filling them anew now.</summary>
    public int reloadTokenCost;

    /// <summary>How often that was paid today.</summary>
    public int reloadIndex;

    public DateTime LastChanged { get => PalaceDate.Read(lastChanged); set => lastChanged = PalaceDate.Write(value); }
}

/// <summary>One box of the market.</summary>
public sealed class ServerData_Slot
{
    /// <summary>"currency.ingredient.…"</summary>
    public string id = "";

    public int qty;
    public bool purchased;
    public PaymentAmount[] slotCosts = [];

    /// <summary>
    /// What is really paid: coins as they stand, else tokens, which an ingredient can raise. None for a box that can't be sold.
    /// </summary>
    public PaymentAmount? PriceWith(float tokenMultiplier)
    {
        if (CostIn("coins") is { amount: > 0 } coins)
            return coins;
        return CostIn("tokens") is { amount: > 0 } tokens
            ? new() { id = tokens.id, amount = (int)MathF.Ceiling(tokens.amount * tokenMultiplier) }
            : null;
    }

    PaymentAmount? CostIn(string currency) => Array.Find(slotCosts, cost => cost.id.Contains(currency, StringComparison.Ordinal));
}

/// <summary>The dishes that were collected with the bonus of a video, on one day.</summary>
public sealed class Enhance_Data
{
    public string lastEnhance = "";
    public int timesPerDay;

    public DateTime LastEnhance { get => PalaceDate.Read(lastEnhance); set => lastEnhance = PalaceDate.Write(value); }
    public int TimesPerDay => timesPerDay;
}

static class PalaceDate
{
    /// <summary>Universal time. What names no zone is the device's own time, and what is no date the earliest there is.</summary>
    public static DateTime Read(string text)
    {
        var date = DateRange.ParseStringToDate(text);
        return date == DateTime.MinValue ? date : date.ToUniversalTime();
    }

    public static string Write(DateTime date) => date.ToString("O", CultureInfo.InvariantCulture);
}
