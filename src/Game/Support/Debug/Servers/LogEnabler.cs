namespace Harbinet.Support;

/// <summary>Whether this device writes its log. Without a developer's word it always does.</summary>
public static class LogEnabler
{
    public const string PpKey = "ZivazoLogState";

    public static event Action<bool>? LogStateChanged;

    public static bool IsEnabled() => Developers.IsOne || Preferences.GetInt(PpKey) == 1;

    public static void SetLog(bool isOn)
    {
        Preferences.SetInt(PpKey, isOn ? 1 : 0);
        Preferences.Save();
        LogStateChanged?.Invoke(isOn);
    }
}

/// <summary>Switches the log. It stands in the developers' panel only: elsewhere it would silence every player's.</summary>
public sealed class LogDisabler : Component
{
    public void SetLogEnabled(bool isOn) => LogEnabler.SetLog(isOn);

    public static void OnLogStateChanged(bool isOn)
    {
        // Both lines reach the log.
        if (isOn)
            Log.IsOn = true;
        Log.Info(isOn ? "Log enabled" : "Log disabled");
        Log.IsOn = isOn;
    }

    protected override void OnStart()
    {
        LogEnabler.LogStateChanged += OnLogStateChanged;
        LogEnabler.SetLog(LogEnabler.IsEnabled());
    }

    protected override void OnDestroy() => LogEnabler.LogStateChanged -= OnLogStateChanged;
}
