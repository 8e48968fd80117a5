using System.Globalization;
using Harbinet.Home;

namespace Harbinet.Account;

/// <summary>
/// Says what the device may remind of while the player is elsewhere. It schedules everything anew each time the window goes out of sight or
/// loses the keyboard.
/// </summary>
public sealed class LocalNotificationManager : Component
{
    /// <param name="date">In local time, by the clock of the game, which the device's needn't agree with.</param>
    public sealed record TimedNotificationData(NotificationData notificationData, DateTime date);

    const float ToastSeconds = 5;

    readonly Dictionary<string, TimedNotificationData> _floorRecipeNotifications = [];
    readonly Dictionary<string, TimedNotificationData> _floorReadyNotifications = [];
    TimedNotificationData? _chestNotification;
    bool isTelling;

    static INotificationManager Hub => ServiceLocator.NotificationManager;

    public void AddChestNotification(DateTime notificationTime) => _chestNotification = new(
        new(Text("notification_chest_title"), Text("ntoification_chest_message"), "", "daily_chest", "DAILY_CHEST", "DAILY_CHEST"),
        notificationTime);

    public void AddFloorRecipeNotification(string floor, DateTime notificationTime) =>
        _floorRecipeNotifications[floor] = OfFloor("recipeready", "food_palace_recipe", "RECIPE_", floor, notificationTime);

    public void AddFloorConstructionNotification(string floor, DateTime notificationTime) =>
        _floorReadyNotifications[floor] = OfFloor("floorready", "food_palace_floor", "FLOOR_", floor, notificationTime);

    public void RemoveFloorRecipeNotification(string floor) => _floorRecipeNotifications.Remove(floor);

    public void RemoveFloorReadyNotification(string floor) => _floorReadyNotifications.Remove(floor);

    public void ScheduleLocalNotifications()
    {
        Hub.ClearLocalNotifications();
        if (SettingsController.NotificationsGeneric.Value)
            foreach (var alternatives in ServiceLocator.MainConfig.localNotifications.GroupBy(static config => config.campaign))
                ExceptionHandler.Guard(() => ScheduleOneOf([.. alternatives]));
        if (SettingsController.NotificationsChest.Value && _chestNotification is { } chest)
            Schedule(chest);
        if (SettingsController.NotificationsFoodPalace.Value)
            foreach (var dated in (IEnumerable<TimedNotificationData>)
                [.. _floorRecipeNotifications.Values, .. _floorReadyNotifications.Values])
                Schedule(dated);
    }

    /// <summary>Says within the game what the system couldn't show.</summary>
    public void ShowMissed()
    {
        if (Reminders.HasMissed && !isTelling)
            TellMissed().Forget();
    }

    public static void ScheduleNotification(NotificationData data, DateTime when) => Hub.ScheduleLocalNotifications(data, when);

    public static NotificationData CreateGenericsDataFromConfig(LocalNotificationConfig config) => new(
        FormatGenericsNotificationString(config.title), FormatGenericsNotificationString(config.message),
        config.data, config.type, config.notificationID, config.campaign);

    /// <returns>The phrase with the player's data in it; nothing while there is no player.</returns>
    public static string FormatGenericsNotificationString(string key)
    {
        if (ServiceLocator.UserManager?.CurrentUser is not { Username.Length: > 0 } player)
            return "";
        var phrase = PhraseLocalization.GetTranslationText(key);
        return string.IsNullOrEmpty(phrase) ? "" : phrase.FillIn("", Values(player));
    }

    protected override void OnEnable()
    {
        Reminders.LeftFront += ScheduleLocalNotifications;
        Reminders.CameBack += ShowMissed;
        // Whoever comes back after a while finds the game starting anew.
        ShowMissed();
    }

    protected override void OnDisable()
    {
        Reminders.LeftFront -= ScheduleLocalNotifications;
        Reminders.CameBack -= ShowMissed;
    }

    protected override void OnPause(bool paused)
    {
        if (paused)
            ScheduleLocalNotifications();
    }

    static void Schedule(TimedNotificationData dated) =>
        ScheduleNotification(dated.notificationData, DateTime.Now + (dated.date - ServiceLocator.NowProvider.LocalNow));

    static TimedNotificationData OfFloor(string what, string type, string id, string floor, DateTime time) => new(new(
        Text($"notification_{what}_title"),
        Text($"notification_{what}_message").FillIn("", Text("fp_floor_" + floor.Split('.')[^1])),
        "", type, id + floor, "FOODPALACE"), time);

    static string Text(string key) => PhraseLocalization.GetTranslationText(key) is { Length: > 0 } text ? text : key;

    static void ScheduleOneOf(LocalNotificationConfig[] alternatives)
    {
        var drawn = alternatives[Chance.Shared.Next(alternatives.Length)];
        var data = CreateGenericsDataFromConfig(drawn);
        if (drawn.delayHours > 0 && data is { Title.Length: > 0, Message.Length: > 0 })
            ScheduleNotification(data, DateTime.Now.AddHours(drawn.delayHours));
    }

    /// <summary>One after the other, since a toast that comes while another shows is dropped.</summary>
    async Task TellMissed()
    {
        isTelling = true;
        await Frames.Until(
            static () => ServiceLocator.NavigationSystem is NavigationSystem { IsScenePreloaded: true, IsUserNavigationOpen: true }, this);
        var toast = SceneManager.FindComponent<ToastV2>();
        while (Reminders.IsInFront && Reminders.HasMissed)
        {
            // Whoever was away for long finds the game starting anew in the next frame, and only then has time to read.
            await Frames.Delay(1, this);
            if (!Reminders.IsInFront || toast.OrNull()?.Reach is > 0)
                continue;
            var missed = Reminders.TakeMissed();
            ToastManager.Show($"<color=#{Theme.Candle.ToHex()}>{missed.Title.EscapeMarkup()}</color>\n{missed.Message.EscapeMarkup()}",
                ToastType.Info, ToastSeconds);
        }

        isTelling = false;
    }

    static object[] Values(RuzuraDeze player)
    {
        var isGuest = player.Username.Contains("$GUEST$", StringComparison.Ordinal);
        var name = TitleCase(RuzuraDeze.FormatUserName(player.Username));
        var division = 0;
        ExceptionHandler.Guard(() => division = ServiceLocator.IRankingsConfig.GetRank(player.Division).ID);
        (int From, int To)[] draws = [(0, 100), (20, 100), (40, 100), (60, 100), (80, 100), (0, 80), (20, 80), (40, 80), (60, 80)];
        return
        [
            player.UserId, name, isGuest ? name : name.Split(' ', StringSplitOptions.RemoveEmptyEntries).FirstOrDefault(""),
            isGuest ? TitleCase(RuzuraDeze.FormatUserName("$GUEST$")) : name, CountryHelper.GetCountry(), player.Coins, player.Tokens, 0, 0,
            player.Level, division, player.Experience, player.ExperienceRange.Max - player.Experience, player.MoneySpent,
            .. draws.Select(static draw => (object)Chance.Shared.Next(draw.From, draw.To + 1)),
        ];
    }

    static string TitleCase(string name) => CultureInfo.InvariantCulture.TextInfo.ToTitleCase(name.ToLowerInvariant());
}

/// <summary>A reminder of the configuration. Those of one campaign are alternatives.</summary>
[ConfigType("localNotification")]
public sealed class LocalNotificationConfig : ConfigObject
{
    public string notificationID = "";

    // Keys of phrases.
    public string title = "";
    public string message = "";

    /// <summary>Travels as the notification's link.</summary>
    public string data = "";

    /// <summary>The name of a <see cref="NotificationDataType"/>.</summary>
    public string type = "";

    public string campaign = "";

    /// <summary>From the player's leaving to the notification; at 0 there is none.</summary>
    public double delayHours;
}
