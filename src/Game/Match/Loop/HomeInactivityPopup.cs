using Harbinet.Home;

namespace ZivazoV2;

/// <summary>Tells a player who was taken out of a match why, on the next visit to the home screen.</summary>
public sealed class HomeInactivityPopup : Authority, IEntryPointHandler<EnterPanel>
{
    public static bool ShouldShowInactivityPopup { get; set; }

    public override float Priority => AuthorityPriority.AccessFlow;

    protected override void OnWakeUp() => ShouldShowInactivityPopup = false;

    public AuthorityDirective Execute(EnterPanel entryPoint)
    {
        if (!ShouldShowInactivityPopup)
            return AuthorityDirective.Continue;
        ShouldShowInactivityPopup = false;
        var navigation = ServiceLocator.NavigationSystem;
        navigation.EnqueueNavigation(GenericPopupScene.SceneName, new GenericPopupDataContext
        {
            titleKey = "inactivity_popup_title",
            descriptionKey = "inactivity_popup_description",
            positiveButtonKey = "inactivity_popup_close_button",
            hasNegativeButton = false,
            positiveAction = navigation.EnqueueNavigationBack,
        });
        return AuthorityDirective.Break;
    }
}
