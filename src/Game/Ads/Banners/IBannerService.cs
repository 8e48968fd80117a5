namespace Harbinet.Ads;

/// <summary>Shows at most one banner, at the foot of the window.</summary>
public interface IBannerService : IDisposable
{
    /// <summary>With its height in the device's own units.</summary>
    event Action<float>? OnBannerDisplayed;

    event Action? OnBannerHidden;

    void ShowBanner(BannerExtension.BannerType type);

    void HideBanner();
}

public static class BannerExtension
{
    public enum BannerType { LOBBY, MATCH, HIDE }

    /// <summary>Not while the player has paid to be spared.</summary>
    public static bool ShouldShowBanner => ServiceLocator.RuzuraDeze?.NoAdsExpireDate < ServiceLocator.NowProvider.UtcNow;

    public static bool IsMatchScene(string sceneName) => ServiceLocator.MainConfig.videoRewards.matchSceneList.Contains(sceneName);

    public static bool IsHideScene(string sceneName) => ServiceLocator.MainConfig.videoRewards.noBannerSceneList.Contains(sceneName);

    public static BannerType GetBehaviourFromSceneName(string sceneName) =>
        IsMatchScene(sceneName) ? BannerType.MATCH : IsHideScene(sceneName) ? BannerType.HIDE : BannerType.LOBBY;

    /// <summary>To the log and the analytics, where such steps explain wrong pictures on rare devices.</summary>
    internal static void Diagnose(string message)
    {
        Engine.Log.Info(message);
        ServiceLocator.Analytics.SendEvent(Analytics.Events.LogIssue.GetWith(message, "banner"));
    }
}
