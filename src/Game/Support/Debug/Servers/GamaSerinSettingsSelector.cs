namespace Harbinet.Support;

public enum GamaSerinSettingMode
{
    Live = 0,
    Preview = 1,
    Dev = 2,
}

/// <summary>The kind of server that the game plays on, by the name of its connection set.</summary>
public sealed class GamaSerinSettingsSelector : Component
{
    public static GamaSerinSettingMode CurrentMode
    {
        get => Services.Get<ISorvelConnectionDatabase>().CurrentSetName switch
        {
            null or "" or SorvelConnectionDatabase.Live => GamaSerinSettingMode.Live,
            SorvelConnectionDatabase.Qa => GamaSerinSettingMode.Preview,
            _ => GamaSerinSettingMode.Dev,
        };
        set => Log.Warning($"Gamaserin setting is managed by sorvel, and isn't set to {value}");
    }

    public static GamaSerinSettingMode StaticGetPlayerPrefMode() => CurrentMode;

    public GamaSerinSettingMode GetPlayerPrefMode() => CurrentMode;
}
