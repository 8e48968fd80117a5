/*
 * Turns platform notifications into analytics events and sends them through
 * ServiceLocator.Analytics. AdMediationService hands each notification it hears to Report, which
 * sends one event per call and leaves paid impressions to Revenue. Diagnose sends free text
 * instead, and only while a config flag is on.
 */
using Harbinet.Ads.Events;
using Harbinet.Analytics;

namespace Harbinet.Ads;

static class AdAnalytics
{
    /// <summary>Tells the collector of one notification of the platform.</summary>
    public static void Report(AdNotification notification, string placement)
    {
        // A Banner unit is reported as interstitial here. Only Revenue can yield banner, since it
        // goes by the impression's own format text.
        var format = notification.Unit == AdMediationAdUnit.RewardedVideo ? AdvFormat.rewarded : AdvFormat.interstitial;
        var (source, reason) = (notification.Info?.adNetwork, notification.Error?.ToString());
        // The caller's placement serves only when the notification names none.
        placement = notification.Placement?.placementName ?? placement;
        ServiceLocator.Analytics.SendEvent<AnalyticsEvent>(notification.Event switch
        {
            AdEvent.Available => new AdvAvailable(format, source),
            AdEvent.Unavailable => new AdvUnavailable(format),
            AdEvent.Ready => new AdvReady(format, source),
            AdEvent.LoadFailed => new AdvLoadFailed(format, reason),
            AdEvent.Opened => new AdvOpened(format, source, placement),
            AdEvent.Clicked => new AdvClicked(format, source, placement),
            AdEvent.Rewarded => new AdvRewarded(format, source, placement),
            AdEvent.ShowFailed => new AdvShowFailed(format, source, placement, reason),
            AdEvent.Closed => new AdvClosed(format, source, placement),
            _ => Revenue(notification.Impression
                ?? throw new ArgumentException("An impression needs its impressionData.", nameof(notification))),
        });
    }

    /// <summary>A remark on the way of a video, while the developers ask for them.</summary>
    public static void Diagnose(string message)
    {
        if (ServiceLocator.MainConfig.abTestConfig.IsAdMediationLoggingActive)
            ServiceLocator.Analytics.SendEvent(Analytics.Events.LogIssue.GetWith(message, "is_show_adv"));
    }

    static EconomyAdv Revenue(AdMediationImpressionData impression)
    {
        var name = impression.adFormat.ToLowerInvariant();
        // Rewarded is tested first, so a name such as "rewarded_interstitial" counts as rewarded.
        // An empty name counts as interstitial.
        var format = name.Contains("rewarded") ? AdvFormat.rewarded
            : name == "" || name.Contains("interstitial") ? AdvFormat.interstitial
            : AdvFormat.banner;
        // Null or negative revenue becomes 0. Fractions of a millionth are cut off, not rounded:
        // 0.01234567 dollars gives 12345.
        return new(format, impression.adNetwork, "USD", impression.precision,
            Math.Truncate(Math.Max(0, impression.revenue ?? 0) * 1_000_000), impression.placement);
    }
}
