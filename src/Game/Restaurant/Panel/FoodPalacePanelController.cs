using System.Collections;
using Harbinet.Analytics.Events;
using Harbinet.Economy;

namespace Harbinet.Restaurant;

/// <summary>Tells the tower that a cook has come.</summary>
public sealed class FoodPalacePanelContext : ISceneContext
{
    /// <summary>Just hired, so the cook comes in from the street.</summary>
    public bool newChef;

    /// <summary>The floor that the cook has left.</summary>
    public string? fromFloor;

    public string toFloor = "";

    /// <summary>The tower gets it once more whenever a way back leads there.</summary>
    public bool isShown;
}

/// <summary>The tower: its floors from the roof down to the street, and the parts that they share.</summary>
public sealed class FoodPalacePanelController : PanelSceneController
{
    /// <summary>By then the cook who leaves one floor has gone into the lift.</summary>
    const double RideSeconds = 5;

    public ScrollRect scroll = null!;

    /// <summary>An inactive place for the parts that no floor uses.</summary>
    public Transform restPlace = null!;

    readonly BoolEvent chefChosenEvent = new();
    readonly SceneEvent refreshEvent = new();

    List<FloorManager> floorList = [];
    BasementCell? basementInstance;
    FloorPartPoolers? partPoolers;
    float cachedHeight;
    bool navigatedToChefPopup;

    /// <summary>Came before there was a tower.</summary>
    FoodPalacePanelContext? waitingArrival;

    static FoodPalaceManager Palace => ServiceLocator.FoodPalaceManager;

    Transform Storeys => scroll.Content!;

    public void LoadData()
    {
        var isEventOn = FoodPalaceManager.EventInterval.IsInTimeWindow(ServiceLocator.NowProvider.UtcNow);
        foreach (var floor in floorList)
            refreshEvent.RemoveListener(floor.Refresh);
        Storeys.Clear();
        restPlace.Clear();
        partPoolers = new(FloorLook.Cook(), DishCards.RecipeReady(), FloorLook.Background(),
            isEventOn ? FloorOffers.UpperInfoOfEvent() : FloorOffers.UpperInfo(),
            FloorLook.Redeem(), FloorLook.ReduceTime(), FloorLook.Timer(),
            FloorLook.UnderConstruction(), FloorOffers.UnlockedAndBuyable(), DishCards.RecipeNotReady(),
            DishCards.RecipeInfo(), FloorLook.VideoReward(), restPlace);
        floorList = [];

        TowerLook.Roof()(Storeys);
        foreach (var floor in FloorsInOrder().Reverse())
        {
            var view = TowerLook.Storey()(Storeys).GetComponentInChildren<FloorManager>(includeInactive: true)!;
            view.Name = "Floor: " + floor.nameKey.GetLocalization();
            view.SetData(floor, partPoolers, Reload, refreshEvent, chefChosenEvent);
            floorList.Add(view);
            TowerLook.Beam()(Storeys).Name = "===== Divider =====";
        }

        basementInstance = TowerLook.Street()(Storeys).GetComponentInChildren<BasementCell>(includeInactive: true);
        ScrollToHighestOpen();
        foreach (var view in floorList)
            view.Initialize();
        StartRoutine(SetScrollPosition());
    }

    public override void SetContext(ISceneContext? sceneContext)
    {
        base.SetContext(sceneContext);
        if (sceneContext is not FoodPalacePanelContext { isShown: false } arrival)
            return;
        arrival.isShown = true;
        if (floorList is [])
            waitingArrival = arrival;
        else
            ShowArrival(arrival);
    }

    /// <summary>What the floors call when something on them has changed.</summary>
    public Floor? Reload(string floorId, bool refreshOthers, string[]? reloadOthers)
    {
        if (refreshOthers)
            refreshEvent.Invoke();
        foreach (var id in reloadOthers ?? [])
            if (GetFloorCell(id) is { } view)
            {
                view.UpdateData(Palace.GetFloor(id));
                view.Initialize();
            }

        return Palace.GetFloor(floorId);
    }

    public FloorManager? GetFloorCell(string? floorId) => floorList.Find(view => view.FloorId == floorId);

    public FloorManager? SendMessageToFloor(string? floorId, TypeMessage message)
    {
        var view = GetFloorCell(floorId);
        view?.SendMessage(message);
        return view;
    }

    public FloorManager? SendChefEnterFloorMessage(string floorId) =>
        SendMessageToFloor(floorId, new(FloorPartType.Background, new FloorBackground.ChefMovedToHere()));

    public FloorManager? SendChefExitFloorMessage(string floorId) =>
        SendMessageToFloor(floorId, new(FloorPartType.Background, new FloorBackground.ChefMovedFromHere()));

    public void ScrollToLastOwned() => StartRoutine(SetScrollPosition());

    protected override void OnEnable()
    {
        base.OnEnable();
        Palace.PrepareData();
        LoadData();
        ListenWhileEnabled(scroll.OnValueChanged, OnScrollValueChanged);
        OrientationManager.OrientationChanged += OnOrientationChanged;
        Screen.Resized += GiveViewport;
        Balances.Inventory?.InventoryUpdated += ShowGift;
        Balances.Inventory?.InventoryInitialized += ShowPantry;
        if (waitingArrival is not { } arrival)
            return;
        waitingArrival = null;
        ShowArrival(arrival);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        OrientationManager.OrientationChanged -= OnOrientationChanged;
        Screen.Resized -= GiveViewport;
        Balances.Inventory?.InventoryUpdated -= ShowGift;
        Balances.Inventory?.InventoryInitialized -= ShowPantry;
    }

    protected override void OnActiveSceneChanged(Scene? oldScene, Scene newScene)
    {
        base.OnActiveSceneChanged(oldScene, newScene);
        navigatedToChefPopup |= newScene.Name == ChefChoosePopupScene.SceneName;
        Log.Info($"OldScene: {oldScene?.Name}, NewScene: {newScene.Name}");
        if (IsDestroyed || newScene != SceneObject.Scene)
            return;
        if (navigatedToChefPopup)
            navigatedToChefPopup = false;
        else
            refreshEvent.Invoke();
    }

    void OnOrientationChanged(object? sender, OrientationChangedEventArgs change) => ScrollToLastOwned();

    /// <summary>A club mate may give what a dish still lacks.</summary>
    void ShowGift(InventoryService.InventoryUpdate update)
    {
        if (update.currencies.Any(held =>
            held.Key.StartsWith("ingredient.", StringComparison.Ordinal) && held.Value > update.oldCurrencies[held.Key]))
            ShowPantry();
    }

    /// <summary>What was given while the line was down comes with the whole inventory.</summary>
    void ShowPantry()
    {
        if (SceneManager.ActiveScene != SceneObject.Scene)
            return;
        Palace.PrepareData();
        // The cooks go on with what they do.
        foreach (var card in Storeys.GetComponentsInChildren<FloorBaseRecipe>())
            card.Refresh();
    }

    void OnScrollValueChanged(Vector2 position)
    {
        if (position.Y == cachedHeight)
            return;
        cachedHeight = position.Y;
        foreach (var view in floorList)
            view.UpdateActivation();
        basementInstance?.UpdateActivation();
    }

    void GiveViewport()
    {
        foreach (var view in floorList)
            view.ViewPortRectTransform = scroll.RectTransform;
        basementInstance?.ViewPortRectTransform = scroll.RectTransform;
    }

    /// <summary>From the lowest up, as configured. What the manager holds in another order is reported.</summary>
    static IEnumerable<Floor> FloorsInOrder()
    {
        var floors = Enumerable.Range(0, Palace.GetFloorCount()).Select(Palace.GetFloor).OfType<Floor>().ToList();
        var (isBelowActive, holes) = (true, 0);
        foreach (var floor in floors)
        {
            var order = ServiceLocator.MainConfig.fp_floors.FirstOrDefault(entry => entry.ConfigId == floor.id)?.sort_order ?? -1;
            var isActive = floor.floorState == FloorState.Active;
            if (isActive && !isBelowActive)
                holes++;
            if (floor.orderInBuilding != order)
            {
                Report("PalaceOrder", order < 0
                    ? $"Floor {floor.id} not found in config. Has order {floor.orderInBuilding}"
                    : $"Floor {floor.id} had client order {floor.orderInBuilding}, fixed with {order}");
                if (order >= 0)
                    floor.orderInBuilding = order;
            }

            isBelowActive = isActive;
        }

        if (holes > 0)
            Report("PalaceOrderHoleSize", $"{holes}");
        return floors.OrderBy(static floor => floor.orderInBuilding);

        static void Report(string type, string message) => ServiceLocator.Analytics.SendEvent(LogIssue.GetWith(message, type));
    }

    IEnumerator SetScrollPosition()
    {
        yield return new WaitForSeconds(0.1);
        ScrollToHighestOpen();
    }

    void ScrollToHighestOpen()
    {
        var content = scroll.Content!;
        LayoutRebuilder.ForceRebuildImmediate(content);
        var floors = Palace.GetFloors().OrderBy(static floor => floor.orderInBuilding).ToList();
        var target = floors.FindLast(static floor => floor.floorState == FloorState.Active) ?? floors.FirstOrDefault();
        if (GetFloorCell(target?.id) is { } view)
        {
            // In the middle of the window, as far as the tower's ends allow.
            var (height, window) = (content.InverseTransformPoint(view.RectTransform.TransformPoint(view.RectTransform.Rect.Center)).Y,
                scroll.RectTransform.Height);
            scroll.VerticalNormalizedPosition = Math.Clamp((height - content.Rect.YMin - window / 2) / (content.Height - window), 0, 1);
        }

        GiveViewport();
    }

    void ShowArrival(FoodPalacePanelContext arrival)
    {
        Reload(arrival.fromFloor ?? "", false,
            [.. floorList.Select(static view => view.FloorId).Where(id => id != arrival.fromFloor && id != arrival.toFloor)]);
        SendMessageToFloor(arrival.toFloor, new(FloorPartType.RecipeReady, new FloorRecipeReadyMessage()));
        if (arrival.newChef)
        {
            if (basementInstance is { IsActive: true } street)
                street.DoNewChefAnimation(Enter);
            else
                Enter();
            return;
        }

        var left = arrival.fromFloor is { } from ? SendChefExitFloorMessage(from) : null;
        left?.UpdateData(Palace.GetFloor(arrival.fromFloor!));
        if (left is { IsActive: true })
            StartRoutine(EnterAfterRide());
        else
            Enter();

        void Enter() => SendChefEnterFloorMessage(arrival.toFloor)?.UpdateData(Palace.GetFloor(arrival.toFloor));

        IEnumerator EnterAfterRide()
        {
            yield return new WaitForSeconds(RideSeconds);
            Enter();
        }
    }
}
