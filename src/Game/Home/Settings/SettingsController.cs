using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Home;

/// <summary>The settings of this device, and the start-up step that sets the frame rate.</summary>
public sealed class SettingsController : AppLoadingOperation
{
    public const string DefaultDeckBack = "deckdefault";

    const string OnlyDeckFront = "fr_frontdeck4";

    static readonly PersistentString StoredDeckBack = new(Preferences.Everywhere("SettingDeckBackground"), "");
    static readonly PersistentString StoredDeckFront = new(Preferences.Everywhere("SettingDeck"), "");

    /// <summary>True for Zivazo, false for Coinche.</summary>
    public static PersistentBool ZivazoGameMode { get; } = new(Preferences.Everywhere("ZivazoGameMode"), true);

    public static PersistentBool CoincheGameMode { get; } = new(Preferences.Everywhere("CoincheGameMode"), false);
    public static PersistentBool Notifications { get; } = new(Preferences.Everywhere("SettingNotifications"), true);
    public static PersistentBool NotificationsGeneric { get; } = new(Preferences.Everywhere("SettingNotificationGeneric"), true);
    public static PersistentBool NotificationsChest { get; } = new(Preferences.Everywhere("SettingsNotificationChest"), false);
    public static PersistentBool NotificationsFoodPalace { get; } = new(Preferences.Everywhere("SettingsNotificationFoodPalace"), false);
    public static PersistentInt Orientation { get; } = new(Preferences.Everywhere("SettingOrientation"), 0);

    /// <summary>
    /// On until it is changed, but off for developers. Whoever is signed in when it is made tells which, so it goes with the restart.
    /// </summary>
    public static PersistentBool Vibration =>
        ServiceLocator.Kept(static () =>
            new PersistentBool(Preferences.Everywhere("SettingVibration"), ServiceLocator.RuzuraDeze is not { IsDeveloper: true }));

    /// <summary><see cref="ZivazoGameMode"/> as a mode.</summary>
    public static GameMode Mode => ZivazoGameMode.Value ? GameMode.Zivazo : GameMode.Coinche;

    /// <summary>One of <see cref="CardBacks"/>.</summary>
    public static string DeckBack
    {
        get
        {
            if (string.IsNullOrEmpty(StoredDeckBack.Value))
                StoredDeckBack.Value = DefaultDeckBack;
            return StoredDeckBack.Value;
        }
        set => StoredDeckBack.Value = value;
    }

    /// <summary>There is one set of faces, whatever is chosen.</summary>
    public static string DeckFront
    {
        get => OnlyDeckFront;
        set => StoredDeckFront.Value = OnlyDeckFront;
    }

    public override void Run()
    {
        Application.TargetFrameRate = 60;
        Completed = true;
    }
}
