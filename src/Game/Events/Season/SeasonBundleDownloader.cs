namespace Harbinet.App;

/// <summary>What a season brings: its sign, and its name among the texts.</summary>
public sealed class SeasonBundleConfig : BaseBundleConfig
{
    public Sprite? icon;
    public SeasonBundlePopup? seasonBundlePopup;
    public MonthlyPassAssets? monthlyPassAssets;
    public CouponFactory? couponFactory;
}

/// <summary>How the season dresses the popup that sells its coupons.</summary>
public sealed class SeasonBundlePopup
{
    public Sprite? background;
    public Sprite? ribbon;
    public Sprite? dateBox;
    public SceneTemplate? topTemplate;
    public Color topTextColor = Color.White;
    public Color bottomTextColor = Color.White;
}

public sealed class SeasonBundleDownloader : BaseBundleDownloader<SeasonBundleConfig>
{
    /// <summary>December to February are winter, and so on by threes.</summary>
    public Season CurrentSeason => (Season)(ServiceLocator.NowProvider.UtcNow.Month % 12 / 3);

    public string CurrentSeasonString => CurrentSeason.ToString().ToLowerInvariant();

    public override string BundleAssetName => "season_config_" + CurrentSeasonString;
}
