using System.Collections;
using Harbinet.Home;
using Harbinet.Notifications;
using Harbinet.Sorvel.Purchasing;

namespace Harbinet.Restaurant;

/// <summary>The way to the restaurant in the bottom menu. Its badge counts the floors that need the player.</summary>
public sealed class FoodPalaceButtonController : MenuButton
{
    /// <summary>Shown while a video could shorten a dish.</summary>
    public SceneObject? videoContainer;

    public override event NotificationChanged? OnNotificationChanged;

    public override string SceneName => FoodPalacePanelScene.SceneName;

    public override NotificationType NotificationType => NotificationType.Count;

    public override long NotificationCount
    {
        get
        {
            if (!Palace.Initialized)
                return 0;
            SetVideo();
            return Palace.GetFloorsState().Count(static floor => floor.floorState == FloorState.ReadyToBeActivated
                || floor is { floorState: FloorState.Active, recepyState: RecepyState.ProductionReady, affordable: true }
                    or { floorState: FloorState.Active, recepyState: RecepyState.WaitingRedeem });
        }
    }

    static FoodPalaceManager Palace => ServiceLocator.FoodPalaceManager;

    public void SetVideo()
    {
        // Every cooking floor is asked, since each draws its own offer.
        var offers = Enumerable.Range(0, Palace.ActiveFloors)
            .Count(static floor => Palace.CanReduceTime(floor) && Palace.GetFloor(floor) is { recepyState: RecepyState.InProduction });
        videoContainer?.SetActive(offers > 0);
    }

    public void SetBadge() => OnNotificationChanged?.Invoke(NotificationType.Count, NotificationCount);

    public void SetBadge(int unused) => SetBadge();

    public void SetBadge(object? sender, EventArgs change) => SetBadge();

    /// <summary>Finished dishes are only noticed when the tower's state is worked out anew. If that fails, the menu still comes.</summary>
    public override void OnShow() => ExceptionHandler.Guard(static () => Palace.PrepareData());

    public override void Open() => OnButtonClick();

    public void OnButtonClick()
    {
        // Until the server has answered, every floor looks as if nobody had been there.
        if (!Palace.Initialized || Palace.GetFloor(0) is not { } first)
        {
            ToastManager.ShowLocalized("food_palace_load_error", ToastType.Info);
            // The start has given up by now.
            Palace.StartLoadFoodPalace();
        }
        else if (SceneManager.ActiveScene.Name != FoodPalacePanelScene.SceneName)
            ServiceLocator.NavigationSystem.NavigateImmediate(
                first.floorState == FloorState.Unlocked ? FoodPalaceTutorialScene.SceneName : FoodPalacePanelScene.SceneName);
    }

    protected override void OnEnable()
    {
        SetVideo();
        Palace.DataUpdated += PalaceDataChanged;
        StartRoutine(SubscribeToUser());
    }

    protected override void OnDisable()
    {
        Palace.DataUpdated -= PalaceDataChanged;
        ServiceLocator.RuzuraDeze?.OnUserDeserialized -= SetBadge;
    }

    void PalaceDataChanged(object? sender, EventArgs change)
    {
        SetBadge();
        SetVideo();
    }

    IEnumerator SubscribeToUser()
    {
        yield return new WaitUntil(static () => ServiceLocator.RuzuraDeze is not null);
        ServiceLocator.RuzuraDeze!.OnUserDeserialized += SetBadge;
    }
}

/// <summary>The start-up step that asks for the player's tower. The first screen doesn't wait for the answer.</summary>
public sealed class FoodPalaceInitializerAppLoadingOp : AppLoadingOperation
{
    public override void Run()
    {
        var palace = ServiceLocator.FoodPalaceManager;
        palace.StartLoadFoodPalace();
        // What was asked for before the line broke may have happened all the same.
        Services.GetIfExists<ISorvelPurchasing>()?.Reconnected += palace.StartLoadFoodPalace;
        Completed = true;
    }
}

sealed class RestaurantHome : IHomeFeature
{
    public void AddTo(HomeParts home) =>
        home.AddMenuButton<FoodPalaceButtonController>(50, "home/menu-cloche", "restaurant_menu",
            static button => button.videoContainer = Icon("icons/video", 52)
                .Named("dish video").In(new(0.5f, 1, -58, -34), new(0.5f, 1, -54, -26, 0.8f)).Hidden()(button.Transform),
            feature: "foodPalace");
}
