using Harbinet.Sorvel.Purchasing;
using Harbinet.Store.Backend;

namespace Harbinet.Restaurant;

/// <summary>A floor that may be bought, now or after some more dishes.</summary>
public abstract class FloorSale : FloorPart
{
    const float ToastSeconds = 3.5f;

    public TextLabel floorNumberAndTitleText = null!;

    /// <summary>The room and its name, for the question before it is paid.</summary>
    public (Sprite? Picture, string Words) Asked() =>
        (FloorData is { } floor ? Palace.GetFloorTemplate(floor.id)?.picture : null, floorNumberAndTitleText.Text);

    /// <summary>"Floor 3: Pizzeria".</summary>
    public static string TitleOf(Floor floor) => TitleOf(floor.orderInBuilding, floor.nameKey);

    public static string TitleOf(int order, string nameKey) =>
        "name_and_value".GetLocalization(
            $"{"food_palace_floor".GetLocalization().FirstCharToUpper()} {order + 1}", nameKey.GetLocalization().FirstCharToUpper());

    /// <summary>By the configured order, which the tower follows.</summary>
    protected static bool IsFloorBelowActive(Floor floor) =>
        ServiceLocator.MainConfig.fp_floors.FirstOrDefault(entry => entry.sort_order + 1 == floor.orderInBuilding) is { } below
        && Palace.GetFloor(below.ConfigId) is { floorState: FloorState.Active };

    protected static string? FloorAbove(Floor floor) => Palace.GetFloor(floor.orderInBuilding + 1)?.id;

    protected static void TellOfPurchase(Floor floor) =>
        ToastManager.Show("food_palace_floor_bought".GetLocalization(floor.nameKey.GetLocalization() ?? ""), ToastType.Info, ToastSeconds);

    /// <summary>After a purchase that opened the floor at once: the purchase's answer brings no tower, but the market's does.</summary>
    protected static void ShowOpened(FloorPartData floor, Action? then = null) => Palace.GetMarket(_ =>
    {
        floor.Reload(refreshOthers: true, [FloorAbove(floor)],
            new TypeMessage(FloorPartType.Background, new FloorBackground.FloorUnlockedMessage()));
        then?.Invoke();
    });
}

/// <summary>The next floor, for which the one below has still to make some dishes.</summary>
public class FloorUpperInfo : FloorSale
{
    public TextLabel missingDishesNumberText = null!;
    public SceneObject inAppPurchaseContainer = null!;

    /// <summary>Opens the floor at once.</summary>
    public PurchaseButtonV2 purchaseButton = null!;

    /// <summary>What building will cost when the dishes are made.</summary>
    public PurchaseButtonV2 tokensUnlockCost = null!;

    public int GetMissingDishes() => FloorData is { } floor
        ? Math.Max(0, floor.DishesToUnlock - (Palace.GetFloor(floor.orderInBuilding - 1)?.dishesPrepared ?? 0))
        : 0;

    public override void ConfigureData(Floor floorData)
    {
        var missing = GetMissingDishes();
        if (missing == 0)
        {
            ReloadFloor();
            return;
        }

        purchaseButton.PurchasableId = Palace.GetUnlockFloorVG(floorData.orderInBuilding);
        tokensUnlockCost.PurchasableId = floorData.vgToUnlockShortCode;
        missingDishesNumberText.Text = "food_palace_dishes_missing".GetLocalization(missing);
        ExceptionHandler.Guard(() => inAppPurchaseContainer.SetActive(floorData.orderInBuilding != 0 && IsFloorBelowActive(floorData)));
        floorNumberAndTitleText.Text = TitleOf(floorData);
    }

    public void FloorBuyCompletedSuccess(TransactionResult result)
    {
        if (FloorData is { } floor)
            ShowOpened(floor, () => ServiceLocator.AnalyticsWrapper.UnlockedAchievement("buy_floor_" + floor.id));
    }
}

/// <summary>The same while the dishes event runs: its flag shows the old and the new number of dishes.</summary>
public sealed class FloorUpperInfoEvent : FloorUpperInfo
{
    public TextLabel timerText = null!, previousDishNumber = null!, currentDishNumber = null!;
    public TimerController timer = null!;
    public SceneObject flag = null!;

    public override void ConfigureData(Floor floorData)
    {
        base.ConfigureData(floorData);
        var interval = FoodPalaceManager.EventInterval;
        var isOn = interval.IsInTimeWindow(Now);
        flag.SetActive(isOn);
        if (!isOn)
            return;
        previousDishNumber.Text = $"{floorData.dishesToUnlockConfig}";
        currentDishNumber.Text = $"{floorData.DishesToUnlock}";
        timer.Initialize(interval.To, reset: true);
        timer.StartTimer(timerText);
    }

    public void OnTimerEnded()
    {
        Palace.PrepareData();
        ReloadFloor(refreshOthers: true);
    }

    protected internal override void OnRelease() => timer.ResetTimer();
}

/// <summary>The next floor, ready to be built.</summary>
public sealed class FloorUnlockedAndBuyable : FloorSale
{
    public TextLabel? timeForBuildingFloorText;
    public TextLabel timerText = null!;

    /// <summary>Opens the floor at once.</summary>
    public PurchaseButtonV2? purchaseWithIapp;

    /// <summary>Begins the building.</summary>
    public PurchaseButtonV2? purchaseWithoutIapp;

    /// <summary>Without the dishes event the floor would still be locked.</summary>
    public SceneObject flag = null!;

    public TextLabel previousDishNumber = null!, currentDishNumber = null!;
    public TimerController timerController = null!;

    public override void ConfigureData(Floor floorData)
    {
        var below = Palace.GetFloor(floorData.orderInBuilding - 1);
        var isOwedToEvent = floorData.eventInterval.IsInTimeWindow(Now)
            && floorData.dishesToUnlockConfig - (below?.dishesPrepared ?? 0) > 0;
        flag.SetActive(isOwedToEvent);
        timerController.ResetTimer();
        if (isOwedToEvent)
        {
            previousDishNumber.Text = $"{floorData.dishesToUnlockConfig}";
            currentDishNumber.Text = $"{floorData.DishesToUnlock}";
            timerController.Initialize(floorData.eventInterval.To, reset: true);
            timerController.StartTimer(timerText);
        }

        var canBeBuilt = true;
        ExceptionHandler.Guard(() => canBeBuilt = IsFloorBelowActive(floorData));
        if (!canBeBuilt)
        {
            SceneObject.SetActive(false);
            return;
        }

        purchaseWithIapp?.PurchasableId = Palace.GetUnlockFloorVG(floorData.orderInBuilding);
        purchaseWithoutIapp?.PurchasableId = floorData.vgToUnlockShortCode;
        timeForBuildingFloorText?.Text = "food_palace_build_time".GetLocalization(BuildTimeText(floorData.buildTime));
        floorNumberAndTitleText.Text = TitleOf(floorData);
    }

    /// <summary>1:30:00.</summary>
    public static string BuildTimeText(int seconds) => $"{seconds / 3600}:{seconds / 60 % 60:00}:{seconds % 60:00}";

    public void OnTimerEnded()
    {
        Palace.PrepareData();
        ReloadFloor();
    }

    public void BuyFloorWithCurrency(TransactionResult result)
    {
        if (FloorData is { } floor)
            Palace.BuyFloor(floor.orderInBuilding, () =>
            {
                TellOfPurchase(floor);
                floor.Reload();
            }, executePurchase: false).Forget();
    }

    public void FloorBuyCompletedSuccess(TransactionResult result)
    {
        if (FloorData is not { } floor)
            return;
        TellOfPurchase(floor);
        ShowOpened(floor);
    }

    protected internal override void OnRelease() => timerController.ResetTimer();
}

/// <summary>The building site, and the door to the finished floor.</summary>
public sealed class FloorUnderConstruction : FloorPart
{
    const float TitleOnPlate = 176, TitleOverDoor = 146;

    public SceneObject activateFloorButton = null!, effect = null!;
    public TextLabel floorNumberAndTitleText = null!;

    /// <summary>The server has been asked to open the floor, and hasn't answered yet.</summary>
    public bool IsOpening { get; private set; }

    public override void ConfigureData(Floor floorData)
    {
        var isFinished = floorData.maxBuildDate <= Now;
        activateFloorButton.SetActive(isFinished);
        effect.SetActive(!isFinished);
        floorNumberAndTitleText.Text = FloorSale.TitleOf(floorData);
        var title = floorNumberAndTitleText.RectTransform;
        title.AnchoredPosition = title.AnchoredPosition with { Y = -(isFinished ? TitleOverDoor : TitleOnPlate) - title.Height / 2 };
    }

    public void ActivateFloor()
    {
        if (FloorData is not { } floor)
            return;
        var above = Palace.GetFloor(floor.orderInBuilding + 1)?.id;
        IsOpening = true;
        Palace.ActivateFloor(floor.orderInBuilding,
            _ => floor.Reload(
                reloadOthersId: [above], messages: new TypeMessage(FloorPartType.Background, new FloorBackground.FloorUnlockedMessage())),
            null, () => IsOpening = false);
    }
}
