using System.Collections;

namespace Harbinet.Home;

/// <summary>The way to Dize Ziruzu. Its badge counts the floors that need the player, and its cloche shows what the kitchens do.</summary>
public sealed class PalaceButtonController : Component, IMenuComponentButton
{
    const double NearlyFull = 0.9;

    static readonly (string Open, string Video, string Smoke) ClocheAnimatorTriggers = ("Open", "Video", "Smoke");

    public ButtonColorSwitch colorSwitch = null!;
    public NotificationIconController notificationIconController = null!;
    public bool autoShow;

    /// <summary>Knows the <see cref="ClocheAnimatorTriggers"/>.</summary>
    public Animator? clocheAnim;

    public string SceneName => Palace.GetFloorsState() is [{ floorState: FloorState.Unlocked }, ..]
        ? "FoodPalaceV2TutorialPanel"
        : "FoodPalaceV2DefaultPanel";

    static FoodPalaceManager Palace => ServiceLocator.FoodPalaceManager;

    public void OnShow()
    {
        StopAllRoutines();
        if (Palace.Initialized)
            Refresh();
        else
            StartRoutine(RefreshWhenLoaded());
    }

    public void OnHide() { }

    public void Refresh()
    {
        var floors = Palace.GetFloorsState();
        var needy = floors.Count(static floor => floor is { floorState: FloorState.ReadyToBeActivated }
            or { floorState: FloorState.Active, recepyState: RecepyState.WaitingRedeem }
            or { floorState: FloorState.Active, recepyState: RecepyState.ProductionReady, affordable: true });
        colorSwitch.SwitchTo(needy > 0 ? SwitchOption.Hightlighted : SwitchOption.Normal);
        var isNearlyFull = (double)Palace.TotalIngredients() / Palace.ConfigPantrySize > NearlyFull;
        notificationIconController.SetBadge(needy > 0 ? $"{needy}" : isNearlyFull ? "!" : null);

        if (floors.Any(static floor => floor.recepyState == RecepyState.WaitingRedeem))
            clocheAnim?.SetTrigger(ClocheAnimatorTriggers.Open);
        else if (CanReduceTimeInAnyFloor())
            clocheAnim?.SetTrigger(ClocheAnimatorTriggers.Video);
        else if (floors.Any(static floor => floor.recepyState == RecepyState.InProduction))
            clocheAnim?.SetTrigger(ClocheAnimatorTriggers.Smoke);
    }

    public static bool CanReduceTimeInAnyFloor() => Palace.GetFloors().Exists(static floor =>
        floor.recepyState == RecepyState.InProduction && floor.currentRecipe?.completionDate > ServiceLocator.NowProvider.UtcNow
            && Palace.CanReduceTime(floor.orderInBuilding));

    public void OnButtonClick()
    {
        if (Palace.Initialized)
            ServiceLocator.NavigationSystem.NavigateImmediate(SceneName);
        else
            ToastManager.ShowLocalized("food_palace_load_error", ToastType.Info);
    }

    protected override void OnEnable()
    {
        if (autoShow)
            OnShow();
    }

    IEnumerator RefreshWhenLoaded()
    {
        yield return new WaitUntil(static () => Palace.Initialized);
        Refresh();
    }
}
