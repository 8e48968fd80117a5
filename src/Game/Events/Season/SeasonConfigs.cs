namespace Harbinet.App;

[ConfigType("seasonalTrophy")]
public sealed class SeasonalTrophyConfig : ConfigObject
{
    public string[] trophies = [];

    public string[] Trophies => trophies;
}

/// <summary>When players are told that the season ends.</summary>
[ConfigType("seasonEnding")]
public sealed class SeasonEndingConfig : ConfigObject
{
    public bool enabled;
    public string[] durationBefore = [];
    public string intervalDuration = "";

    public bool Enabled => enabled;
    public string[] DurationBefore => durationBefore;
    public string IntervalDuration => intervalDuration;
}
