using System.Globalization;
using Harbinet.Engine;
using Harbinet.Home;
using Zivazo;

namespace Harbinet.Events;

/// <summary>Tells once that an event has begun, one event at each visit.</summary>
public sealed class SpecialEventInfoAuthority : Authority, IEntryPointHandler<EnterPanel>
{
    const string SeenStart = "[SpecialEventInfoAuthority]{0}";

    public HomePanelEventController homePanelEventController = null!;

    public override float Priority => AuthorityPriority.NewSpecialEventStarted;

    public AuthorityDirective Execute(EnterPanel entryPoint)
    {
        if (!ServiceLocator.FeatureBlockModel.IsFeatureEnabled(nameof(FeatureBlockList.events)))
            return AuthorityDirective.Continue;
        foreach (var running in homePanelEventController.Context.CurrentEvents)
        {
            var (key, start) = (string.Format(CultureInfo.InvariantCulture, SeenStart, running.EventType),
                running.PlayableInterval.From.ToString("G", CultureInfo.InvariantCulture));
            if (Preferences.GetString(key) == start)
                continue;
            Preferences.SetString(key, start);
            NavigateToStartEventScene(running);
            return AuthorityDirective.Break;
        }

        return AuthorityDirective.Continue;
    }

    public void NavigateToStartEventScene(BaseSpecialEvent started) => ServiceLocator.NavigationSystem.NavigateImmediate(
        SpecialEventPopupController.SceneName,
        new SpecialEventPopupContext(started.EventStartInfoPopupDescriptionLocKey, started.EventStartInfoPopupSprite, started.OnClick,
            "new_event_popup_title", "play", isNavigableBack: true));

    // For trying the popup of one event.
    public void TestTou() => TestEvent(ZivazoEventType.Tournament);

    public void TestCw() => TestEvent(ZivazoEventType.ClubWar);

    public void TestCf() => TestEvent(ZivazoEventType.CouponFactory);

    public void TestAdv() => TestEvent(ZivazoEventType.Adventure);

    public void TestDuels() => TestEvent(ZivazoEventType.Duels);

    void TestEvent(ZivazoEventType type)
    {
        if (Array.Find(homePanelEventController.specialEvents, special => special.EventType == type) is { } found)
            NavigateToStartEventScene(found);
    }
}
