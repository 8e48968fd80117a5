using Harbinet.App;
using Zivazo;

namespace Harbinet.Support;

/// <summary>Keeps the server's latest word on asking the player for a rating.</summary>
public sealed class RateUsV2DataModel : BaseNotificationListener<RateUsV2Notification>
{
    public RateUsV2DataModel() => autoInit = false;

    public RateUsV2Notification? LastNotification { get; private set; }

    protected override NotificationCodeId NotificationId => NotificationCodeId.RateUs;

    public void Initialize(RateUsV2Notification? rating)
    {
        InitializeNotificationListener();
        LastNotification = rating;
    }

    protected override void ProcessNotification(RateUsV2Notification notification) => LastNotification = notification;
}
