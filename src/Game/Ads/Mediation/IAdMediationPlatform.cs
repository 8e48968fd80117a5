namespace Harbinet.Ads;

public enum AdMediationAdUnit { RewardedVideo, Interstitial, Banner }

public enum AdEvent { Available, Unavailable, Ready, LoadFailed, Opened, Clicked, Impression, Rewarded, ShowFailed, Closed }

/// <summary>Where the advertisements come from. It answers by notifications, never within the frame in which it was asked.</summary>
public interface IAdMediationPlatform
{
    event Action<AdNotification>? Notified;

    /// <summary>Completes when it can be asked for advertisements; a second call changes nothing.</summary>
    Task Initialize();

    bool IsReady(AdMediationAdUnit unit);

    void Load(AdMediationAdUnit unit);

    void Show(AdMediationAdUnit unit, string placement);

    /// <summary>Shown at the foot of the window until it is disposed.</summary>
    /// <param name="displayed">Gets its height in the device's own units.</param>
    IDisposable LoadBanner(string adUnitId, Action<float> displayed);

    /// <summary>Settings and bids, each under a key that the platform knows.</summary>
    void SetMetadata(string key, string value);

    /// <summary>Lists what it has in the log, and plays one.</summary>
    void ShowTestSuite();

    void SetUser(string userId, AdMediationSegment segment);
}

/// <summary>Something has happened to an advertisement. Each kind brings the records that concern it.</summary>
public sealed record AdNotification(AdMediationAdUnit Unit, AdEvent Event)
{
    public AdMediationAdInfo? Info { get; init; }
    public AdMediationError? Error { get; init; }
    public AdMediationPlacement? Placement { get; init; }
    public AdMediationImpressionData? Impression { get; init; }
}

public sealed record AdMediationError(int code, string description)
{
    /// <summary>The placement has been watched often enough for today. No fault.</summary>
    public const int Capped = 1;
    public const int NoConnection = 2;
    public const int AlreadyShowing = 3;
}

public sealed record AdMediationAdInfo(string adUnit, string adNetwork);

public sealed record AdMediationPlacement(string rewardName, int rewardAmount, string placementName);

/// <param name="revenue">In US dollars.</param>
public sealed record AdMediationImpressionData(
    string adFormat, string adNetwork, string placement, string precision = "", double? revenue = null);

public sealed record AdMediationMetadata(string key, string value);

/// <param name="userCreationDate">Seconds since 1970.</param>
public sealed record AdMediationSegment(string? gender, int level, int isPaying, long userCreationDate, double inAppTotal,
    Dictionary<string, string> customKeys);
