namespace Harbinet.Ads;

/// <summary>Says that a banner shows, and shows none.</summary>
public sealed class FakeBannerService : IBannerService
{
    bool _bannerShown;

    public event Action<float>? OnBannerDisplayed;

    public event Action? OnBannerHidden;

    public void ShowBanner(BannerExtension.BannerType type)
    {
        if (_bannerShown || type == BannerExtension.BannerType.HIDE || !BannerExtension.ShouldShowBanner)
            return;
        _bannerShown = true;
        OnBannerDisplayed?.Invoke(NativeUtils.SmartBannerHeight);
    }

    public void HideBanner()
    {
        _bannerShown = false;
        OnBannerHidden?.Invoke();
    }

    public void Dispose() { }
}
