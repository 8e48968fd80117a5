using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Restaurant;
using Harbinet.Sorvel.Purchasing;

namespace Zivazo;

// What the player does. The answer's tower is in place before any callback.
public sealed partial class FoodPalaceManager
{
    const string Metagame = "food_palace";

    static IAnalytics Analytics => ServiceLocator.Analytics;

    static ISorvelPurchasing Purchasing => Services.Get<ISorvelPurchasing>();

    public void LoadData(Action<ServerData_Error?>? callback, Action<Exception>? errorCallback, Action? finallyCallback) =>
        Send<FP_GetInfoEventDataInput, FP_GetInfoEventDataOutput>(new(), answer =>
        {
            if (answer.FoodPalaceError is { Id: not 0 } error)
                ExceptionHandler.HandleException(new InvalidOperationException(error.Message));
            else
                callback?.Invoke(answer.FoodPalaceError);
            // It runs in the background of the start, where an overlay would cover the offer to try again.
        }, errorCallback, finallyCallback, showOverlay: false);

    public void StartProduction2(int position, Action? callback)
    {
        var floor = GetFloors()[position];
        Send<FP_StartProduction2EventDataInput, FP_StartProduction2EventDataOutput>(
            new() { FloorId = floor.id, RecipeId = floor.currentRecipe!.id }, answer =>
            {
                Play(ProduceAnalyticsSubtype(floor), answer.TransactionDelta);
                ServiceLocator.AnalyticsWrapper.MetaGamePlay(Metagame);
                if (floor.orderInBuilding <= 3)
                    ServiceLocator.AnalyticsWrapper.FoodPalaceRecipeStart(floor.orderInBuilding + 1);
                callback?.Invoke();
            });
    }

    /// <param name="taken">Another device was faster, and may have changed every floor. The manager knows them by then.</param>
    public void RedeemProduct(int position, Action? callback, bool isAdvWatched, Action? taken = null)
    {
        var floor = GetFloors()[position];
        Send<FP_RedeemProductEventDataInput, FP_RedeemProductEventDataOutput>(
            new() { FloorId = floor.id, RecipeId = floor.currentRecipe!.id, IsAdvWatched = isAdvWatched }, answer =>
            {
                canReduceTimeCache.Remove(floor.id);
                Analytics.SendEvent(PrizeRedeem.GetWith($"redeem_{floor.AnalyticsId}_{floor.currentRecipe.AnalyticsId}", Metagame),
                    Feature.FoodPalace, answer.TransactionDelta);
                callback?.Invoke();
            }, error =>
            {
                if (error is ServerErrorException { Error.id: "recipeNotThere" })
                {
                    ToastManager.ShowLocalized("prize_not_waiting", ToastType.Error);
                    LoadData(_ => taken?.Invoke(), null, null);
                }
                else if (error is not TimeoutException)
                    CallFailures.Tell(error);
            });
    }

    public void ActivateFloor(int position, Action<ServerData_Error?>? callback, Action<Exception>? errorCallback, Action? finallyCallback)
    {
        var floor = GetFloors()[position];
        Send<FP_ActivateFloor2EventDataInput, FP_ActivateFloor2EventDataOutput>(new() { FloorId = floor.id }, answer =>
        {
            ThrowIfRefused(answer);
            Play("activate_floor_" + floor.AnalyticsId);
            callback?.Invoke(answer.FoodPalaceError);
        }, errorCallback, finallyCallback);
    }

    public void MoveCook(string startingFloorId, string endingFloorId, Action? callback)
    {
        var (from, to) = (GetFloor(startingFloorId), GetFloor(endingFloorId));
        Send<FP_MoveCookEventDataInput, FP_MoveCookEventDataOutput>(new() { FloorId = endingFloorId, OriginId = startingFloorId }, answer =>
        {
            if (to is not null)
                Play(ProduceAnalyticsSubtype(to), answer.TransactionDelta);
            Play($"move_cook_from_{from?.AnalyticsId}_to_{to?.AnalyticsId}");
            callback?.Invoke();
        });
    }

    public void ReduceProductionTime(
        int position, Action<ServerData_Error?>? callback, Action<Exception>? errorCallback, Action? finallyCallback)
    {
        var floor = GetFloors()[position];
        Send<FP_ReduceProductionTimeEventDataInput, FP_ReduceProductionTimeEventDataOutput>(
            new() { FloorId = floor.id, RecipeId = floor.currentRecipe!.id }, answer =>
            {
                ThrowIfRefused(answer);
                canReduceTimeCache[floor.id] = false;
                Analytics.SendEvent(VirtualgoodGet.GetWith("rewardedVideo", "FPReduceProductionTime"), Feature.FoodPalace);
                callback?.Invoke(answer.FoodPalaceError);
            }, errorCallback, finallyCallback);
    }

    /// <summary>The server chooses the new dish.</summary>
    public Task ChangeRecipe(int position, Action<ServerData_Error?>? callback, Action<Exception>? errorCallback, Action? finallyCallback)
    {
        var floor = GetFloors()[position];
        return Send<FP_ChangeRecipeEventDataInput, FP_ChangeRecipeEventDataOutput>(
            new() { FloorId = floor.id, RecipeId = floor.currentRecipe!.id }, answer =>
            {
                ThrowIfRefused(answer);
                Analytics.SendEvent(VirtualgoodGet.GetWith("rewardedVideo", "FPChangeRecipe"), Feature.FoodPalace);
                callback?.Invoke(answer.FoodPalaceError);
            }, errorCallback, finallyCallback);
    }

    /// <summary>Puts the cook who was just hired on a floor.</summary>
    public Task AddCook(string floorId, bool withoutFloor, Action<ServerData_Error?>? callback, Action<Exception>? errorCallback,
        Action? finallyCallback) =>
        Send<FP_AddCookEventDataInput, FP_AddCookEventDataOutput>(
            new() { FloorId = floorId, WithoutFloor = withoutFloor ? 1 : 0 }, answer =>
            {
                ThrowIfRefused(answer);
                if (answer.TransactionDelta is { } delta)
                    Play($"buy_cook_{OwnedCooks - 1}", delta);
                callback?.Invoke(answer.FoodPalaceError);
            }, errorCallback, finallyCallback);

    /// <param name="executePurchase">Without it the floor was paid already, and is only fetched.</param>
    public async Task BuyFloor(int position, Action? callback, bool executePurchase)
    {
        var floor = GetFloors()[position];
        if (executePurchase)
            ThrowIfFailed(await Purchasing.Purchase(Purchasing.GetPurchasableCached(floor.vgToUnlockShortCode)));
        var answer = await ServerEventHandler.CallEventAsync<FP_GetInfoEventDataInput, FP_GetInfoEventDataOutput>(new());
        if (answer.FoodPalace is null)
            PrepareData();
        ServiceLocator.AnalyticsWrapper.UnlockedAchievement("buy_floor_" + floor.AnalyticsId);
        callback?.Invoke();
    }

    public void DeleteIngredient(string ingredientId, int quantity, Action? callback, Action? finallyCallback) =>
        Send<FP_RemoveFromPantryEventDataInput, FP_RemoveFromPantryEventDataOutput>(
            new() { IngredientId = ingredientId, Amount = quantity }, answer =>
            {
                Analytics.SendEvent(
                    MetagameTransaction.GetWith(ingredientId, -quantity, "remove_ingredient", Metagame, $"{Guid.NewGuid()}"),
                    Feature.FoodPalace, answer.TransactionDelta);
                callback?.Invoke();
            }, null, finallyCallback);

    public void GetMarket(Action<ServerData_Market>? callback, Action<Exception>? failCallback = null) =>
        Send<FP_Market_GetInfoEventDataInput, FP_Market_GetInfoEventDataOutput>(
            new(), _ => callback?.Invoke(ServerDataFoodPalace.market), failCallback, showOverlay: false);

    /// <param name="box">As it was shown.</param>
    public void BuyMarketIngredient(IngredientBoxData box, Action? callback, Action<Exception>? failCallback, Action? finallyCallback) =>
        Send<FP_Market_BuyIngredientEventDataInput, FP_Market_BuyIngredientEventDataOutput>(
            new() { MarketSlotIndex = box.SlotIndex, Ingredient = box.ID, Quantity = box.Quantity, Price = box.Price }, answer =>
            {
                var name = box.ID["currency.ingredient.".Length..];
                Analytics.SendEvent(
                    VirtualgoodGet.GetWith(name, "mkt_ingredient").WithItemQty(box.Quantity), Feature.FoodMarket, answer.TransactionDelta);
                callback?.Invoke();
            }, failCallback, finallyCallback, showOverlay: false);

    /// <summary>With a purchasable the store sells the place, and tells those who listen to it.</summary>
    public async Task BuyMarketSlot(BuyableMarketSlotData slot, Action? callback, Action<Exception>? failCallback, Action? finallyCallback)
    {
        if (!string.IsNullOrWhiteSpace(slot.VgShortCode))
        {
            ThrowIfFailed(await Purchasing.Purchase(slot.VgShortCode));
            return;
        }

        await Send<FP_Market_BuySlotEventDataInput, FP_Market_BuySlotEventDataOutput>(new(), answer =>
        {
            Analytics.SendEvent(
                VirtualgoodGet.GetWith($"box_{CountMarketSlots()}", "mkt_box"), Feature.FoodMarket, answer.TransactionDelta);
            callback?.Invoke();
        }, failCallback, finallyCallback);
    }

    public void MarketReload(Action? callback, Action<Exception>? failCallback = null) =>
        Send<FP_Market_ReloadEventDataInput, FP_Market_ReloadEventDataOutput>(new(), answer =>
        {
            Analytics.SendEvent(
                VirtualgoodGet.GetWith($"box_{CountMarketSlots()}", "mkt_reload"), Feature.FoodMarket, answer.TransactionDelta);
            callback?.Invoke();
        }, failCallback);

    static void Play(string subtype, TransactionCtx? delta = null) =>
        Analytics.SendEvent(MetagamePlay.GetWith(subtype, Metagame), Feature.FoodPalace, delta);

    static void ThrowIfRefused(FoodPalaceAnswer answer)
    {
        if (answer.FoodPalaceError is { Id: not 0 } error)
            throw new InvalidOperationException(error.Message);
    }

    static void ThrowIfFailed(CompletePurchaseResponse response)
    {
        if (!response.transactionResult.success)
            throw new InvalidOperationException("The purchase was refused.");
    }

    /// <summary>The task ends with the call, whatever became of it.</summary>
    static Task Send<TInput, TOutput>(
        TInput input, Action<TOutput> then, Action<Exception>? failed = null, Action? ended = null, bool showOverlay = true)
        where TInput : BaseDataInput where TOutput : BaseDataOutput
    {
        var end = new TaskCompletionSource();
        ServerEventHandler.GetEvent<TInput, TOutput>().Then(then)
            .Catch(error =>
            {
                if (failed is not null)
                    failed(error);
                else if (error is not TimeoutException)
                    CallFailures.Tell(error);
                End();
            })
            .Finally(End).ShowBlackOverlay(showOverlay).Send(input);
        return end.Task;

        // A call that runs out of time has no final callback, and one that fails has both.
        void End()
        {
            if (end.TrySetResult())
                ended?.Invoke();
        }
    }
}
