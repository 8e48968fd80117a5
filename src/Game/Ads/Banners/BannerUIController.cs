using static Harbinet.Ads.BannerExtension;

namespace Harbinet.Ads;

/// <summary>Gives each scene its banner, and has all screens make room for it.</summary>
public sealed class BannerUIController : IDisposable
{
    readonly IBannerService service;
    readonly INavigationSystem navigation = ServiceLocator.NavigationSystem;

    public BannerUIController(IBannerService service)
    {
        this.service = service;
        navigation.OnActiveSceneChanged += OnSceneChange;
        service.OnBannerDisplayed += OnBannerDisplayed;
        service.OnBannerHidden += OnBannerHidden;
    }

    static Serialization_VideoRewardsConfig Config => ServiceLocator.MainConfig.videoRewards;

    public void Dispose()
    {
        navigation.OnActiveSceneChanged -= OnSceneChange;
        service.OnBannerDisplayed -= OnBannerDisplayed;
        service.OnBannerHidden -= OnBannerHidden;
        OnBannerHidden();
    }

    static void OnBannerDisplayed(float nativeHeight)
    {
        Screen.CoveredAtBottom = NativeUtils.ConvertFromNativeToPixels(nativeHeight) * Config.bannerGapTolerance;
        Diagnose($"[SAFEAREA][OnBannerDisplayed] NativeHeight: {nativeHeight:F2}, WithTolerance: {Screen.CoveredAtBottom:F2}");
    }

    static void OnBannerHidden() => Screen.CoveredAtBottom = 0;

    static bool TableAllowsBanner(string scene) =>
        ScenesOmnibus.GetSceneContext(scene) is not MatchSceneContext { table: { } table }
        || !table.HasGameFeature(TableGameFeature.HideBanner);

    void OnSceneChange(string former, string active)
    {
        var (before, now) = (GetBehaviourFromSceneName(former), GetBehaviourFromSceneName(active));
        if (before == now)
            return;
        Diagnose($"[BANNERUI][SceneChange] From '{former}' ({before}) to '{active}' ({now})");
        if (before != BannerType.HIDE)
            service.HideBanner();
        var isAllowed = now switch
        {
            BannerType.LOBBY => Config.canShowLobbyBanner,
            BannerType.MATCH => Config.canShowMatchBanner && TableAllowsBanner(active),
            _ => false,
        };
        if (isAllowed)
            service.ShowBanner(now);
    }
}
