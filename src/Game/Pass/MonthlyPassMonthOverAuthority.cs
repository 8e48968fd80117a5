using System.Globalization;
using Harbinet.App;
using Harbinet.Engine;
using Harbinet.Events;

namespace Zivazo;

/// <summary>Tells once that a month of the pass is over and the next has begun.</summary>
public sealed class MonthlyPassMonthOverAuthority : Authority, IEntryPointHandler<EnterPanel>
{
    public override float Priority => AuthorityPriority.MonthlyPassMonthOver;

    static MonthlyPassDataGetter Pass => ServiceLocator.MonthlyPassDataGetter;

    public AuthorityDirective Execute(EnterPanel entryPoint)
    {
        var switches = ServiceLocator.FeatureBlockModel;
        if (!switches.IsFeatureEnabled("events") || !switches.IsFeatureEnabled("monthlyPass") || !Pass.Initialized)
            return AuthorityDirective.Continue;
        var (key, now) = ("[MonthlyPassMonthOverAuthority]MonthOverDate_" + ServiceLocator.UserId, ServiceLocator.NowProvider.UtcNow);
        if (!Preferences.HasKey(key))
        {
            // A month that has ended but waits for its chests would bring the same news again.
            if (Pass.MonthEndDate > now)
                Preferences.SetString(key, Pass.MonthEndDate.ToString("O", CultureInfo.InvariantCulture));
            return AuthorityDirective.Continue;
        }

        if (DateTimeUtils.ParseStringToDate(Preferences.GetString(key), "O") > now)
            return AuthorityDirective.Continue;
        Preferences.Delete(key);
        ServiceLocator.NavigationSystem.EnqueueNavigation(SpecialEventPopupController.SceneName, new SpecialEventPopupContext(
            "mp_end_popup_description", HeaderOf(now), static () => ServiceLocator.NavigationSystem.NavigateImmediate(MonthlyPassSceneController.SceneName),
            "new_event_popup_title", "play", isNavigableBack: false));
        return AuthorityDirective.Break;
    }

    static Sprite HeaderOf(DateTime now)
    {
        var config = ServiceLocator.MainConfig.monthlyPass;
        var own = config?.overrideHeaders.FirstOrDefault(header => DateTimeUtils.ParseStringToDate(header.windowStart, "O").Month == now.Month)?.header.imageId;
        return own is { Length: > 0 } ? MonthlyPassAssets.Of(own) : MonthlyPassAssets.Of(ServiceLocator.SeasonBundle.CurrentSeasonString);
    }
}
