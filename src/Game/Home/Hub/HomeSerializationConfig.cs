namespace Harbinet.Home;

/// <summary>Which content pack dresses the home, and when.</summary>
[ConfigType("homeCustomization")]
public sealed class HomeSerializationConfig : ConfigObject
{
    public class TimedConfigId
    {
        public string id = "";
        public SerializedDateTimeInterval interval;

        public string ID => id;
        public SerializedDateTimeInterval Interval => interval;
    }

    public TimedConfigId[]? timedConfigIds;
    public string? coinsFeverConfigId;

    /// <summary>The first entry whose time it is.</summary>
    public new string? ConfigId =>
        timedConfigIds?.FirstOrDefault(static entry => entry.Interval.IsInTimeWindow(ServiceLocator.NowProvider.UtcNow))?.ID;

    public bool HasConfigId => !string.IsNullOrEmpty(ConfigId);
    public string? CoinsFeverConfigId => coinsFeverConfigId;
    public bool HasCoinsFeverConfigId => !string.IsNullOrEmpty(coinsFeverConfigId);
}

public sealed class ChooseTableCustomizationTimedConfigId : HomeSerializationConfig.TimedConfigId;

[ConfigType("chooseTableCustomization")]
public sealed class ChooseTableCustomizationConfig : ConfigObject
{
    public bool enableMPShortCut;
    public bool enableSafeShortCut;
    public ChooseTableCustomizationTimedConfigId[] timedConfigIds = [];
}
