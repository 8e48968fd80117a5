using System.Globalization;
using Harbinet.Home;

namespace Harbinet.Events;

/// <summary>Tells a player who still has coupons of the season that it ends soon, once in each of a few spans before its end.</summary>
public sealed class SeasonEndingAuthority : Authority, IEntryPointHandler<EnterPanel>
{
    static readonly string[] fallbackDurationBefore = ["-3d", "-7d", "-15d"];
    const string fallbackIntervalDuration = "3d";

    /// <summary>The reminder of the present span has been seen.</summary>
    static PersistentBool popupShownPPKey => new("SeasonEnding Shown_" + ServiceLocator.UserId, false);

    /// <summary>The last span that was entered, and the end of its season.</summary>
    static PersistentString dateBeforePPKey => new("SeasonEnding Duration_" + ServiceLocator.UserId, "");

    public LoadBundleSceneButton loadBundleSceneButton = null!;

    DateTime seasonEnd;

    public override float Priority => AuthorityPriority.SeasonEnding;

    static SeasonEndingConfig? Config => ServiceLocator.MainConfig.seasonEndingConfig;

    public AuthorityDirective Execute(EnterPanel entryPoint)
    {
        seasonEnd = DateTimeUtils.ParseStringToDate(Services.Get<ISorvelUserdata>().GetDataValue<string>("couponNextResetDate"), "O");
        if (seasonEnd == default)
            return AuthorityDirective.Continue;
        var now = ServiceLocator.NowProvider.UtcNow;
        if (Config is not { enabled: false } && ServiceLocator.RuzuraDeze?.SeasonalCoupons > 0
            && ShouldDateBeforeShow(now) && !popupShownPPKey.Value)
        {
            loadBundleSceneButton.Context = new SeasonEndingContext(popupShownPPKey, seasonEnd);
            loadBundleSceneButton.EnqueueLoadScene();
            return AuthorityDirective.Break;
        }

        if (popupShownPPKey.Value && !ShouldDateBeforeShow(now))
            popupShownPPKey.Value = false;
        return AuthorityDirective.Continue;
    }

    /// <summary>
    /// Whether the moment lies in a span that the player enters for the first time. That is remembered, and the former reminder forgotten.
    /// </summary>
    bool ShouldDateBeforeShow(DateTime moment)
    {
        var spans = Config?.durationBefore is { Length: > 0 } own ? own : fallbackDurationBefore;
        var length = Config?.intervalDuration is { Length: > 0 } text ? text : fallbackIntervalDuration;
        foreach (var before in spans)
        {
            var from = Duration.AddDuration(seasonEnd, before);
            if (moment <= from || moment >= Duration.AddDuration(from, length))
                continue;
            // Without the season's end, the same span of the next season would count as entered already.
            var entered = string.Create(CultureInfo.InvariantCulture, $"{before} {seasonEnd:yyyy-MM-dd}");
            if (dateBeforePPKey.Value == entered)
                return false;
            (dateBeforePPKey.Value, popupShownPPKey.Value) = (entered, false);
            return true;
        }

        return false;
    }
}

/// <param name="ppKey">Set when the reminder has been seen.</param>
public sealed record SeasonEndingContext(PersistentBool ppKey, DateTime seasonEnd) : ISceneContext;
