using Harbinet.Account;
using static Zivazo.ServiceLocator;

namespace Zivazo;

[LocatorRegister]
public static class NotificationsLocator
{
    extension(ServiceLocator)
    {
        public static CloudMessagingAdapter CloudMessagingAdapter => Attached<CloudMessagingAdapter>();
        public static INotificationManager NotificationManager =>
            Kept(static () => new NotificationManager(
                ServiceLocator.CloudMessagingAdapter, ServiceLocator.CloudMessagingAdapter,
                new LocalNotificationsAndroid(), [ServiceLocator.CloudMessagingAdapter]));
        public static NotificationController NotificationController =>
            Kept(static () => new NotificationController(ServiceLocator.NotificationManager));
        [AtStart] public static LocalNotificationManager LocalNotificationManager => Attached<LocalNotificationManager>();
    }
}
