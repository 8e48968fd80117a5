namespace Zivazo;

/// <summary>What videos pay, and how often the player meets an advertisement.</summary>
[ConfigType("videoRewards")]
public sealed class Serialization_VideoRewardsConfig : ConfigObject
{
    public Serialization_VR_ChooseTable chooseTable = new();

    /// <summary>Seconds from one interstitial until a match may end with the next; below 0 none ever does.</summary>
    public int interstitialDelay;

    /// <summary>Whether the next rewarded video is loaded as soon as one has been shown.</summary>
    public bool rvAutoLoad;

    /// <summary>When on, a load starts only after one that went wrong or still runs, and so never a first one.</summary>
    public bool rvLoadingCheck;
    public bool rvDisableVideoButton;

    public bool canShowLobbyBanner;
    public bool canShowMatchBanner;
    public string[] matchSceneList = [];
    public string[] noBannerSceneList = [];

    /// <summary>The share of a banner's height by which the screens make room for it.</summary>
    public float bannerGapTolerance;
    public bool forceBannerCustomSize;

    public int noAdsAccumulationDays;
}

/// <summary>The offer to double the coins of a match.</summary>
public sealed class Serialization_VR_ChooseTable
{
    public int showEveryXMatches;
    public float coinsMultiplier = 2;

    public int ShowEveryXMatches => Math.Max(1, Math.Abs(showEveryXMatches));
}

/// <summary>When enabled, the server says what follows a match.</summary>
[ConfigType("monetization")]
public sealed class AggressiveMonetizationConfig : ConfigObject
{
    public bool enabled;
}
