using Harbinet.CloudOps;
using Harbinet.IAP;

namespace Zivazo.StoreV2;

/// <param name="FinallyCallback">Runs after either of the others.</param>
public sealed record StoreCallbacks(
    Action<PurchaseOutcome>? Callback = null, Action<Exception>? ErrorCallback = null, Action? FinallyCallback = null);

/// <summary>The three ways in which the store of sections buys.</summary>
public sealed class StoreCloudOps
{
    const string NoIngredient = "-";

    public void PurchaseWithCurrency(string storeElementId, string? preferredIngredient, StoreCallbacks callbacks) =>
        Send<Store_PurchaseWithCurrencyEventDataInput, Store_PurchaseWithCurrencyEventDataOutput>(
            new() { storeElementId = storeElementId, preferred_ingredient = preferredIngredient }, callbacks);

    public void PurchaseIAP(
        string storeElementId, string platform, string receipt, string currCode, string? preferredIngredient, float price,
        StoreCallbacks callbacks) =>
        Send<Store_PurchaseIAPEventDataInput, Store_PurchaseIAPEventDataOutput>(new()
        {
            storeElementId = storeElementId,
            receipt = receipt,
            preferred_ingredient = preferredIngredient ?? NoIngredient,
            platform = platform,
            price = price,
            currCode = currCode,
        }, callbacks);

    public void ConsumeChest(string chestShortCode, string? preferredIngredient, StoreCallbacks callbacks) =>
        Send<Store_ConsumeChestEventDataInput, Store_ConsumeChestEventDataOutput>(
            new() { chestShortCode = chestShortCode, preferred_ingredient = preferredIngredient ?? NoIngredient }, callbacks);

    public static PurchasedGameItems ProcessResult(StorePurchaseOutput answer)
    {
        var bought = new PurchasedGameItems();
        foreach (var ingredient in answer.newIngredients ?? [])
            bought.AddBoughtItem("ingredients", new(ingredient.id, ingredient.qty, reason: ingredient.reason));
        foreach (var floor in answer.newFloors ?? [])
            bought.AddBoughtItem("floors", new(floor, 1, reason: "bought floor"));
        if (answer.changedPantrySize != 0)
            bought.AddBoughtItem("pantrySize", new("pantrySize", 1, reason: "bought pantry powerup"));
        if (!string.IsNullOrEmpty(answer.emoji_pack_random))
            bought.AddBoughtItem("emoji_pack_random", new(answer.emoji_pack_random, 1));
        return bought;
    }

    static void Send<TRequest, TAnswer>(TRequest request, StoreCallbacks callbacks)
        where TRequest : BaseDataInput where TAnswer : StorePurchaseOutput, new() =>
        ServerEventHandler.GetEvent<TRequest, TAnswer>()
            .Then(answer =>
                callbacks.Callback?.Invoke(new() { PurchasedGameItems = ProcessResult(answer), TransactionCtx = answer.TransactionDelta }))
            .Catch(error => callbacks.ErrorCallback?.Invoke(error))
            .Always(() => callbacks.FinallyCallback?.Invoke())
            .Send(request);
}
