using Harbinet.Home;

namespace Harbinet.Events;

/// <summary>Tells once that a short event runs, and once that it is over, if the player had heard of it.</summary>
public sealed class ShortEventEndAuthority : Authority, IEntryPointHandler<EnterPanel>
{
    public override float Priority => AuthorityPriority.ShortEventEnd;

    public override bool CanWait => true;

    public AuthorityDirective Execute(EnterPanel entryPoint)
    {
        var events = ServiceLocator.ShortEventDataGetter;
        if (events.GetEvents() is not [var shortEvent, ..])
            return AuthorityDirective.Continue;
        if (shortEvent is { IsRedeemable: true, StartNoticed: true, EndNoticed: false })
        {
            shortEvent.SetEndNoticed();
            return Show(new ShortEventPopupContext(HomePanelController.SceneName)
            {
                titleKey = "fireevent_end_popup_title",
                subtitleKey = "fireevent_end_popup_copy1",
                infoKey = "fireevent_end_popup_copy2",
                buttonKey = "fireevent_end_popup_button",
                popupType = ShortEventPopupType.PostEvent,
                navigateToChooseTable = false,
            });
        }

        if (shortEvent is not { IsPlayable: true, StartNoticed: false })
            return AuthorityDirective.Continue;
        shortEvent.SetStartNoticed();
        return Show(ShortEventPopupContext.OfFire(HomePanelController.SceneName, events.GetEvent(ShortEventType.ShortEventCoins)));
    }

    static AuthorityDirective Show(ShortEventPopupContext context)
    {
        ServiceLocator.NavigationSystem.EnqueueNavigation(ShortEventPopupController.SceneName, context);
        return AuthorityDirective.Break;
    }
}
