using Harbinet.Sorvel.Purchasing;
using static Harbinet.Ads.BannerExtension;

namespace Harbinet.Ads;

public sealed class BannerService : IBannerService
{
    const string LobbyAdUnit = "lobby", MatchAdUnit = "match";

    readonly IAdMediationPlatform platform;
    readonly ISorvelPurchasing purchasing;
    readonly Task started;
    IDisposable? _bannerAd;
    BannerType _currentBannerType = BannerType.HIDE;
    bool _bannerShown, _isShowRequested;
    int _showCallCount, _hideEventCount;

    public BannerService(IAdMediationPlatform platform, ISorvelPurchasing purchasing)
    {
        (this.platform, this.purchasing, started) = (platform, purchasing, platform.Initialize());
        purchasing.OnPurchaseComplete += HideAfterPurchase;
    }

    public event Action<float>? OnBannerDisplayed;

    public event Action? OnBannerHidden;

    public void Dispose()
    {
        purchasing.OnPurchaseComplete -= HideAfterPurchase;
        _bannerAd?.Dispose();
    }

    public void ShowBanner(BannerType type)
    {
        Diagnose($"[BANNERSERVICE][ShowBanner] Call #{++_showCallCount} - Type: {type}, Current: {_currentBannerType}, IsShowRequested: {_isShowRequested}, "
            + $"BannerShown: {_bannerShown}, SDKInitialized: {started.IsCompletedSuccessfully}, ShouldShowBanner: {ShouldShowBanner}");
        if (!_isShowRequested && !_bannerShown && type != _currentBannerType && ShouldShowBanner)
            InitBanner(type).Forget();
    }

    public void HideBanner()
    {
        Diagnose($"[BANNERSERVICE][DestroyBanner] Event #{++_hideEventCount} - BannerAd exists: {_bannerAd is not null}, WasShown: {_bannerShown}");
        var wasShown = _bannerShown;
        _bannerAd?.Dispose();
        _bannerAd = null;
        _bannerShown = _isShowRequested = false;
        _currentBannerType = BannerType.HIDE;
        if (wasShown)
            OnBannerHidden?.Invoke();
    }

    async Task InitBanner(BannerType type)
    {
        var hidesSoFar = _hideEventCount;
        _isShowRequested = true;
        await started;
        if (hidesSoFar != _hideEventCount)
            return;
        _currentBannerType = type;
        if (type != BannerType.HIDE)
            _bannerAd = platform.LoadBanner(type == BannerType.LOBBY ? LobbyAdUnit : MatchAdUnit, OnBannerAdDisplayed);
    }

    void OnBannerAdDisplayed(float height)
    {
        Diagnose($"[BANNERSERVICE][OnBannerAdDisplayed] BannerHeight(native): {height}, Previous _bannerShown state: {_bannerShown}");
        if (_bannerShown)
            return;
        (_bannerShown, _isShowRequested) = (true, false);
        OnBannerDisplayed?.Invoke(height);
    }

    void HideAfterPurchase(OnPurchaseCompleteArgs purchase) => HideBanner();
}

/// <summary>There is a banner service only where the configuration allows a banner.</summary>
public sealed class ZivazoBannerServiceProvider : LazyScriptableService<IBannerService>
{
    BannerUIController? bannerUIController;

    public override bool CanGet() =>
        ServiceLocator.HasInstance
        && ServiceLocator.MainConfig.videoRewards is { canShowLobbyBanner: true } or { canShowMatchBanner: true };

    public override void TearDown()
    {
        bannerUIController?.Dispose();
        instance?.Dispose();
        base.TearDown();
    }

    protected override IBannerService CreateInstance()
    {
        var service = new BannerService(ServiceLocator.AdPlatform, Services.Get<ISorvelPurchasing>());
        bannerUIController = new(service);
        return service;
    }
}
