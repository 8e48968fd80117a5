/*
 * Declares the analytics events for advertisements as records that pass fixed names, such as "adv"
 * and "opened", to their base class. AdAnalytics.Report picks the record that fits a notification
 * and fills it in, while EconomyAdv is built by AdAnalytics.Revenue from a paid impression.
 * Nullable members stay null when the notification brought no such detail.
 */
using Harbinet.Analytics;

namespace Harbinet.Ads.Events;

// In all of these the source is the network that served the advertisement, and the type its placement.

public enum AdvFormat { interstitial, banner, rewarded }

public sealed record AdvAvailable(AdvFormat adv_format, string? adv_source) : AnalyticsEvent("adv", "available");

public sealed record AdvUnavailable(AdvFormat adv_format) : AnalyticsEvent("adv", "unavailable");

public sealed record AdvReady(AdvFormat adv_format, string? adv_source) : AnalyticsEvent("adv", "ready");

/// <summary>
/// The reason is the text of the notification's error, or null when it brought none.
/// </summary>
public sealed record AdvLoadFailed(AdvFormat adv_format, string? reason) : AnalyticsEvent("adv", "load failed");

public sealed record AdvOpened(AdvFormat adv_format, string? adv_source, string? adv_type) : AnalyticsEvent("adv", "opened");

public sealed record AdvClicked(AdvFormat adv_format, string? adv_source, string? adv_type) : AnalyticsEvent("adv", "clicked");

public sealed record AdvRewarded(AdvFormat adv_format, string? adv_source, string? adv_type) : AnalyticsEvent("adv", "rewarded");

public sealed record AdvShowFailed(AdvFormat adv_format, string? adv_source, string? adv_type, string? reason)
    : AnalyticsEvent("adv", "show failed");

public sealed record AdvClosed(AdvFormat adv_format, string? adv_source, string? adv_type) : AnalyticsEvent("adv", "closed");

/// <param name="admob_value">Whole millionths of a dollar.</param>
public sealed record EconomyAdv(
    AdvFormat adv_format, string adv_source, string admob_currency, string admob_precision, double admob_value, string adv_type)
    : AnalyticsEvent("economy", "adv", "1-1-0");

public sealed record EconomySkipAdv(string adv_type) : AnalyticsEvent("economy", "skip adv")
{
    /// <summary>
    /// Replaces the base class's name with a fixed one, which lacks the space that the action "skip
    /// adv" has.
    /// </summary>
    protected override string SchemaName => "economy_skipadv";
}
