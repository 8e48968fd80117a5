using Harbinet.App;
using Zivazo;

namespace Harbinet.Support;

/// <summary>Keeps the server's latest word on asking the player for a rating.</summary>
public sealed class RateUsV2DataModel : BaseNotificationListener<RateUsV2Notification>
{
    public RateUsV2DataModel() => autoInit = false;

    public RateUsV2Notification? LastNotification { get; private set; }

    /// <summary>Off until there is a popup to ask with.</summary>
    public bool NewFlowEnabled { get; set; }

    protected override NotificationCodeId NotificationId => NotificationCodeId.RateUs;

    public void Initialize(RateUsV2Notification? rating)
    {
        InitializeNotificationListener();
        LastNotification = rating;
    }

    /// <param name="sceneName">Where the popup leads afterwards.</param>
    public void GoToPopup(string sceneName) =>
        ServiceLocator.NavigationSystem.EnqueueNavigation("RateUsV2Popup", new RateUsV2Context(LastNotification, sceneName));

    protected override void ProcessNotification(RateUsV2Notification notification) => LastNotification = notification;
}

public enum RatingState { Disabled, WaitingTrigger, ShouldVoteAndRedeem, ShouldVoteNoRedeem, ShouldRedeem }

public sealed record RateUsV2Context(RateUsV2Notification? Notification, string SceneName) : ISceneContext;
