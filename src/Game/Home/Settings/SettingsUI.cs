using ZivazoV2;

namespace Harbinet.Home;

/// <summary>The settings as plain switches, and the backs of the cards. The settings panel shows the backs alone.</summary>
public static class SettingsUI
{
    /// <param name="layer">Where the rules open.</param>
    public static SettingsPage TablePage(Transform layer) => new("settings_card_back",
        (12, 380, Well(CardBackList())),
        (26, 116, TealButton("pause_rules".GetLocalization(), () => ShowRules(layer), "glyphs/info").Named("rules")));

    public static Element Switches() => Column(12,
        SettingsLook.Setting("pause_music", MusicController.Instance.GetMusicState(), SettingsV2UI.OnMusicToggled),
        SettingsLook.Setting("pause_sound", FXController.FXEnabled.Value, SettingsV2UI.OnSoundEffectsToggled),
        SettingsLook.Setting("settings_vibration", SettingsController.Vibration.Value, OnVibrationChanged),
        SettingsLook.Setting("settings_notifications", SettingsController.Notifications.Value, OnNotificationsChanged));

    public static void OnVibrationChanged(bool isOn)
    {
        Log.Info($"[Settings] Vibrations: {isOn}");
        SettingsController.Vibration.Value = isOn;
    }

    public static void OnNotificationsChanged(bool isOn) => SettingsController.Notifications.Value = isOn;

    public static void OnDeckBackgroundChanged(string id) => SettingsController.DeckBack = id;

    static Element CardBackList() => Area(Row(40, [.. CardBacks.All.Select(CardBack)])).With<SettingsScrollController>(static list =>
    {
        list.container = list.RectTransform;
        list.content = (RectTransform)list.Transform.GetChild(0);
        list.selectOnEnable = SettingsController.DeckBack;
        list.scrollItems = [.. list.GetComponentsInChildren<SettingsScrollItem>(includeInactive: true)];
        list.ItemSelected.AddListener(OnDeckBackgroundChanged);
        list.SetListeners();
    });

    static Element CardBack((string Id, string Picture) back) => Area(
            Area(Around("ui/glow-card", 0.88f)).Named("chosen"),
            Around("ui/shadow-card", 0.88f),
            Picture(back.Picture).Fill())
        .Layout(220, 308).Named(back.Id).Pressable()
        .With<SettingsScrollItem>(item => (item.itemID, item.highlight) = (back.Id, item.SceneObject.Find("chosen")));

    static void ShowRules(Transform layer) =>
        RulesPopup.Open(layer, SettingsController.Mode, ServiceLocator.GameTableCollection.GetMaxUnlockedTable()?.TargetScore ?? 501);
}

/// <summary>Which local notifications the player allows.</summary>
public static class SettingsNotificationUI
{
    public static SettingsPage Page() => new("reminders_title",
        (27, 92, SettingsLook.Setting("settings_notifications_generic", SettingsController.NotificationsGeneric)),
        (12, 92, SettingsLook.Setting("settings_notifications_chest", SettingsController.NotificationsChest)),
        (12, 92, SettingsLook.Setting("settings_notifications_food_palace", SettingsController.NotificationsFoodPalace)),
        (53, 94, Area(Text("reminders_hint".GetLocalization(), 28, Theme.Muted, wrap: true).Fill(22, 0, 22, 0))));
}
