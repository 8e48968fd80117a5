using Harbinet.Economy;
using R3;

namespace Zivazo;

// Hay, which matches bring for some days every second week, and its booster.
public sealed partial class RaceManager
{
    static ISorvelInventory? Inventory => Services.GetIfExists<ISorvelInventory>();

    static ItemOptions Valid => new() { includeExpired = false, now = Now };

    /// <summary>Whether matches bring hay, which a booster multiplies.</summary>
    public bool IsIngredientEventActive => IngredientEventData is { } special && special.From <= Now && Now <= special.To;

    public float HayBoosterMultiplier => hrConfig.haySpecialIngredientProperties?.boosterMultiplier ?? 1;

    public bool HasHayBoosterActive => GetHayBoosterEndDate() > Now;

    /// <summary>The earliest date of all without a booster.</summary>
    public DateTime GetHayBoosterEndDate() =>
        Inventory?.GetItemsOfType(Consts.HorseRaceIngredientBooster, Valid).FirstOrDefault()?.ExpirationDate ?? DateTime.MinValue;

    public long GetHayBoosterIncreasePercentage() => hrConfig.haySpecialIngredientProperties?.BoosterPercentage ?? 0;

    /// <summary>The hay that the player has.</summary>
    public int GetHorseRaceSpecialIngredientAmount() =>
        (int)(Inventory?.GetItemsOfType(Consts.HorseRaceIngredient, Valid)
            .FirstOrDefault()?.Properties<ItemQuantityProperty>().amount ?? 0);

    /// <summary>The hay that the player has, now and whenever it changes.</summary>
    public Observable<int> ObserveSpecialIngredientAmount() =>
        Services.Get<ISorvelInventory>().ObserveItemUpdate(Consts.HorseRaceIngredient, Valid, emitCurrentValue: true)
            .Select(_ => GetHorseRaceSpecialIngredientAmount());
}
