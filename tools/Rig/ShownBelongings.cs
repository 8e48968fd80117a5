using Harbinet.Account;
using Harbinet.Backend;
using Harbinet.FoundationEngine;
using Harbinet.Home;
using Harbinet.Players;
using Harbinet.Robots;
using Zivazo;

namespace Harbinet.Tools;

/// <summary>What the running game shows of its player, and the settings that the player has chosen on the device.</summary>
public static class ShownBelongings
{
    /// <summary>Each is chosen otherwise than a new device has it.</summary>
    static (string Name, object Chosen, Func<object> Now, Action Choose)[] Settings =>
    [
        Setting("sound", FXController.FXEnabled, false),
        Setting("sound's volume", FXController.FXVolume, 0.25f),
        ("music", false, static () => MusicController.Instance.GetMusicState(), static () => MusicController.Instance.SetMusicState(false)),
        Setting("music's volume", MusicController.Instance.Volume, 0.5f),
        Setting("track", MusicController.Instance.SelectedTrack, 2),
        Setting("vibration", SettingsController.Vibration, false),
        Setting("notifications", SettingsController.Notifications, false),
        Setting("reminders", SettingsController.NotificationsGeneric, false),
        Setting("reminders of chests", SettingsController.NotificationsChest, true),
        Setting("reminders of the restaurant", SettingsController.NotificationsFoodPalace, true),
        ("card back", "deckruby", static () => SettingsController.DeckBack, static () => SettingsController.DeckBack = "deckruby"),
        ("usage statistics", false, static () => UsageStatistics.IsAllowed ?? true, static () => UsageStatistics.Allow(false)),
    ];

    public static Belongings Now
    {
        get
        {
            var inventory = Services.Get<ISorvelInventory>();
            var data = Services.Get<ISorvelUserdata>().GetData();
            var me = ServiceLocator.RuzuraDeze!;
            var shown = new Belongings(
                inventory.GetCurrencies(),
                inventory.GetItemsOfType("", new() { includeExpired = true }).GroupBy(static item => item.type)
                    .ToDictionary(static type => type.Key, static type => type.ToArray()),
                data);
            // Screens read these from the player's record.
            foreach (var (name, amount) in new[] { (PlayerKeys.Coins, me.Coins), (PlayerKeys.Tokens, me.Tokens), (PlayerKeys.MonthlyCoins, me.MonthlyCoins) })
                if (amount != inventory.GetCurrency(name))
                    shown.Currencies[name] = amount;
            (data[PlayerKeys.Name], data[PlayerKeys.Avatar]) = (me.Username, me.AvatarId ?? "");
            (data[PlayerKeys.League], data[PlayerKeys.TableUnlockPoints]) = ($"{me.Grade}", $"{me.TableUnlockPoints}");
            (data["club.id"], data["club.name"]) = (me.MyClub.id ?? "", me.MyClub.name ?? "");
            return shown;
        }
    }

    public static void ChooseSettings()
    {
        foreach (var setting in Settings)
            setting.Choose();
    }

    /// <returns>A line for each of them that is no longer as chosen.</returns>
    public static IEnumerable<string> LostSettings() =>
        Settings.Where(static setting => !setting.Now().Equals(setting.Chosen))
            .Select(static setting => $"The setting of {setting.Name} is {setting.Now()}, and was chosen as {setting.Chosen}.");

    static (string, object, Func<object>, Action) Setting<T>(string name, PersistentProperty<T> setting, T chosen) where T : notnull =>
        (name, chosen, () => setting.Value, () => setting.Value = chosen);
}
