namespace Zivazo;

/// <summary>What videos pay, and how often the player meets an advertisement.</summary>
[ConfigType("videoRewards")]
public sealed class Serialization_VideoRewardsConfig : ConfigObject
{
    public Serialization_VR_ChooseTable chooseTable = new();

    /// <summary>Seconds from one interstitial until a match may end with the next.</summary>
    public int interstitialDelay;

    public bool canShowLobbyBanner;
}

/// <summary>The offer to double the coins of a match.</summary>
public sealed class Serialization_VR_ChooseTable
{
    public int showEveryXMatches;
    public float coinsMultiplier = 2;

    public int ShowEveryXMatches => Math.Max(1, Math.Abs(showEveryXMatches));
}
