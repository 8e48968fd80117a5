using Harbinet.Home;
using Harbinet.Notifications;

namespace Harbinet.DailyMissionsV2;

sealed class MissionsHome : IHomeFeature
{
    public void AddTo(HomeParts home) =>
        home.AddSideButton(HomeSide.Right, 40, HomeLook.SideButton("icons/scroll", "missions_title".GetLocalization(), Open)
            .Named("missions").With<MissionsWaiting>().WithBadge(Vector2.One, -24, -16)
            .Do(static button => button.AddComponent<MissionButtonCOntroller>(missions =>
            {
                missions.missionManager = ServiceLocator.MissionsManager;
                missions.buttonColorSwitch = button.GetComponentsInChildren<Image>(includeInactive: true)
                    .First(static image => image.Sprite == Sprites.Get("ui/round-dark"))
                    .SceneObject.AddComponent<ButtonColorSwitch>(static it =>
                        it.config = new ButtonConfig { blue = Sprites.Get("ui/round-dark"), orange = Sprites.Get("ui/round-teal") });
            })));

    static void Open() => ServiceLocator.NavigationSystem.NavigateImmediate(MissionsScene.SceneName);
}

/// <summary>Counts what the player can collect, and keeps the button away until there are missions.</summary>
sealed class MissionsWaiting : Component, INotificationSource
{
    public event NotificationChanged? OnNotificationChanged;

    public NotificationType NotificationType => NotificationType.Count;

    public long NotificationCount => ServiceLocator.MissionsManager.Collectable;

    protected override void OnEnable()
    {
        SceneManager.ActiveSceneChanged += OnActiveSceneChanged;
        Refresh();
    }

    protected override void OnDisable() => SceneManager.ActiveSceneChanged -= OnActiveSceneChanged;

    void OnActiveSceneChanged(Scene? before, Scene now) => Refresh();

    void Refresh()
    {
        // The record may have come while another screen showed.
        ServiceLocator.MissionsManager.Initialize();
        GetComponent<HomeSlot>()!.IsShown = MissionsManager.IsOpen;
        OnNotificationChanged?.Invoke(NotificationType, NotificationCount);
    }
}
