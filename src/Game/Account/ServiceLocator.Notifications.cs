using Harbinet.Account;

namespace Zivazo;

public sealed partial class ServiceLocator
{
    public static CloudMessagingAdapter CloudMessagingAdapter => Attached<CloudMessagingAdapter>();
    public static INotificationManager NotificationManager =>
        Kept(static () => new NotificationManager(CloudMessagingAdapter, CloudMessagingAdapter, new LocalNotificationsAndroid(), [CloudMessagingAdapter]));
    public static NotificationController NotificationController => Kept(static () => new NotificationController(NotificationManager));
    [AtStart] public static LocalNotificationManager LocalNotificationManager => Attached<LocalNotificationManager>();
}
