namespace Harbinet.Club;

// The list of news that the club's chat keeps.
public sealed partial class ClubManager
{
    static void ForgetNotification(string id) => ServiceLocator.ClubChatManager.RemoveLocalNotificationById(id);

    static void ForgetNotifications() => ServiceLocator.ClubChatManager.RemovePlayerNotifications().Forget();
}
