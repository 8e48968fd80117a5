namespace Harbinet.Account;

/// <summary>Whether the game may tell this server how it is played.</summary>
public static class UsageStatistics
{
    public const string ServiceId = "usageStatistics";

    /// <summary>The player has refused: whoever keeps events lets go of them.</summary>
    public static event Action? Forbidden;

    /// <summary>Nothing until the player has chosen. At home the events stay on the player's own machine.</summary>
    public static bool? IsAllowed => Preferences.HasKey(Key) ? Preferences.GetInt(Key) != 0 : ChosenServer.Address is null ? true : null;

    static string Key => Preferences.Everywhere(ChosenServer.PreferenceKey("UsageStatistics"));

    public static void Allow(bool isAllowed)
    {
        Preferences.SetInt(Key, isAllowed ? 1 : 0);
        if (!isAllowed)
            Forbidden?.Invoke();
    }
}
