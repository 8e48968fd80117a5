namespace Harbinet.Support;

/// <summary>Whether and how the game may ask for a rating. The server decides when.</summary>
[ConfigType("rating")]
public sealed class RateUsV2Config : ConfigObject
{
    public bool enabled;

    /// <summary>The first time, the popup asks whether the player likes the game before it asks for stars.</summary>
    public bool buttonsPopupEnabled;

    public bool Enabled => enabled;

    public bool ButtonsPopupEnabled => buttonsPopupEnabled;
}

/// <summary>When the older prompt shows, which keeps its own calendar on the device.</summary>
[ConfigType("rateUs")]
public sealed class RateUsConfig : ConfigObject
{
    public bool enabled;

    /// <summary>The days before each showing; the last counts for all later ones.</summary>
    public int[] showDays = [];

    public string[] targetPlatforms = [];

    public bool Enabled => enabled;

    public int[] ShowDays => showDays;

    /// <summary>Names that this version doesn't know are left out.</summary>
    public IEnumerable<DevicePlatform> TargetPlatforms =>
        targetPlatforms.Select(static name =>
            Enum.TryParse<DevicePlatform>(name, ignoreCase: true, out var platform) ? platform : (DevicePlatform)(-1))
            .Where(Enum.IsDefined);
}
