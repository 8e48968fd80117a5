using Harbinet.Home;

namespace Harbinet.Support;

/// <summary>The settings' way to rate the game at any time. It promises no gift, and the server isn't told.</summary>
public sealed class RateUsV2SettingsButtonController : Component
{
    public Image iconButton = null!;
    public Sprite oldIcon = Sprites.Get("glyphs/star"), newIcon = Sprites.Get("icons/rating-star");

    public void OnButtonClick()
    {
        if (!ServiceLocator.RateUsV2DataModel.NewFlowEnabled)
        {
            ServiceLocator.NavigationSystem.EnqueueNavigation(RateUsPopupController.SceneName);
            return;
        }

        var rating = new RateUsV2Notification { triggerId = "settings_panel", State = RatingState.ShouldVoteNoRedeem, iteration = -1 };
        ServiceLocator.NavigationSystem.EnqueueNavigation(RateUsV2PopupSceneController.SceneName,
            new RateUsV2SceneContext(rating, SettingsPanelSceneController.SceneName, registerUserAction: false));
    }

    protected override void OnEnable()
    {
        var isNew = ServiceLocator.RateUsV2DataModel.NewFlowEnabled;
        (iconButton.Sprite, iconButton.Color) = (isNew ? newIcon : oldIcon, isNew ? Color.White : Theme.Ink);
    }
}
