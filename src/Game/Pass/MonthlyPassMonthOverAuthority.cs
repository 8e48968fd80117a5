using System.Globalization;
using Harbinet.Events;

namespace Zivazo;

/// <summary>
/// Tells once that a month of the pass is over and the next has begun, unless the player has seen that in the pass itself.
/// </summary>
public sealed class MonthlyPassMonthOverAuthority : Authority, IEntryPointHandler<EnterPanel>
{
    public override float Priority => AuthorityPriority.MonthlyPassMonthOver;

    public override bool CanWait => true;

    static string Key => "[MonthlyPassMonthOverAuthority]MonthOverDate_" + ServiceLocator.UserId;

    static MonthlyPassDataGetter Pass => ServiceLocator.MonthlyPassDataGetter;

    public AuthorityDirective Execute(EnterPanel entryPoint)
    {
        var switches = ServiceLocator.FeatureBlockModel;
        if (!switches.IsFeatureEnabled("events") || !switches.IsFeatureEnabled("monthlyPass") || !Pass.Initialized)
            return AuthorityDirective.Continue;
        var now = ServiceLocator.NowProvider.UtcNow;
        if (!Preferences.HasKey(Key))
        {
            RememberMonth();
            return AuthorityDirective.Continue;
        }

        if (DateTimeUtils.ParseStringToDate(Preferences.GetString(Key), "O") > now)
            return AuthorityDirective.Continue;
        Preferences.Delete(Key);
        ServiceLocator.NavigationSystem.EnqueueNavigation(SpecialEventPopupController.SceneName, new SpecialEventPopupContext(
            "mp_end_popup_description", HeaderOf(now),
            static () => ServiceLocator.NavigationSystem.NavigateImmediate(MonthlyPassSceneController.SceneName),
            "pass_title", "play", isNavigableBack: true));
        return AuthorityDirective.Break;
    }

    protected override void OnWakeUp() => ServiceLocator.NavigationSystem.OnActiveSceneChanged += NoteVisit;

    protected override void OnDestroy() => ServiceLocator.NavigationSystem.OnActiveSceneChanged -= NoteVisit;

    static void NoteVisit(string from, string to)
    {
        if (from == MonthlyPassSceneController.SceneName && Pass.Initialized)
            RememberMonth();
    }

    /// <summary>A month that has ended but waits for its chests would bring the same news again.</summary>
    static void RememberMonth()
    {
        if (Pass.MonthEndDate > ServiceLocator.NowProvider.UtcNow)
            Preferences.SetString(Key, Pass.MonthEndDate.ToString("O", CultureInfo.InvariantCulture));
    }

    static Sprite HeaderOf(DateTime now)
    {
        var config = ServiceLocator.MainConfig.monthlyPass;
        var own = config?.overrideHeaders.FirstOrDefault(header =>
            DateTimeUtils.ParseStringToDate(header.windowStart, "O").Month == now.Month)?.header.imageId;
        return own is { Length: > 0 } ? MonthlyPassAssets.Of(own) : MonthlyPassAssets.Of(ServiceLocator.SeasonBundle.CurrentSeasonString);
    }
}
