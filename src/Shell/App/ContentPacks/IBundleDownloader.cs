namespace Harbinet.App;

/// <summary>The packs of one feature share a group, which has a folder and a manifest of its own.</summary>
public enum BundleGroup
{
    Cards, Info, Offers, ClubsIcons, Tournaments, FoodPalace, DeliveryVehicles,
    ClubRace, StoreConfig, FTUEInfo, Emoji, ChestsConfig, ClubWar,
    Home, Banquet, Collectables, Season, Medals, Avatars, Adventure, HelpdeskPopup, NewChestsConfig, TimeTable, LuckyWheel, Table,
}

/// <summary>A pack's display name and how far it is, from 0 to 1.</summary>
public sealed class ProgressEvent : SceneEvent<string, float>;

/// <summary>A downloader as the loading screen, the retries and the screens that need its pack see it.</summary>
public interface IBundleDownloader
{
    ProgressEvent OnBundleLoadProgress { get; }
    StringEvent OnBundleLoadStart { get; }
    StringEvent OnBundleLoadEnd { get; }

    /// <summary>The configuration in use came from the server.</summary>
    bool IsServerBundle { get; }

    bool HasConfig { get; }
    int MaxDownloadRetry { get; }
    BundleGroup Group { get; }
    bool IsBundleDownloadNecessary { get; }

    /// <summary>It is needed, was asked for and hasn't come.</summary>
    bool HasFailed { get; }

    string LocalizedName { get; }

    void RetryBundleDownload(int secondsToWait);
}
