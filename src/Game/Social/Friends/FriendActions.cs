using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Home;
using Harbinet.Players;

namespace Harbinet.Social;

/// <summary>What every screen does alike when the player asks for a friendship or ends one.</summary>
static class FriendActions
{
    static INavigationSystem Navigation => ServiceLocator.NavigationSystem;

    /// <summary>True while the account is being moved; the player is told so.</summary>
    public static bool AreBlocked()
    {
        if (MigrationBlocker.IsGeneralBlocked)
            MigrationBlocker.BlockFeature();
        return MigrationBlocker.IsGeneralBlocked;
    }

    /// <summary>False, after a toast, when friends and open requests fill the list.</summary>
    public static async Task<bool> HasRoom()
    {
        var limit = ServiceLocator.MainConfig.referralRewards.maxTotalFriends;
        var all = await ServiceLocator.Friends.GetAllFriends();
        if (all.friends.Count + all.invited.Count < limit)
            return true;
        PlayerToast.Error("toast_error_max_friend_limit", limit);
        return false;
    }

    /// <summary>The question closes at once: by the time the server has answered, something else may lie in front.</summary>
    public static void Confirm(string titleKey, string question, string answerKey, Func<Task> action) =>
        Navigation.NavigateImmediate(GenericPopupScene.SceneName, new GenericPopupDataContext
        {
            titleKey = titleKey, descriptionKey = question, positiveButtonKey = answerKey,
            positiveAction = () =>
            {
                Navigation.EnqueueNavigationBack();
                Carry(action).Forget();
            },
        });

    /// <summary>Whoever is asked by "Guest 1234567" can't tell who that is, so the player hears of it before.</summary>
    public static string QuestionBeforeAsking(RuzuraDeze user) =>
        "friend_add_question".GetLocalization(user.NameInText)
        + (!user.IsGuest && ServiceLocator.RuzuraDeze is { } self && self.Username.Contains(PlayerNames.GuestMarker)
            ? "\n" + "friend_add_unnamed".GetLocalization(self.NameInText)
            : "");

    /// <summary>Computer players remember nothing, so the device does.</summary>
    /// <param name="ended">Gets the lists that may have changed.</param>
    public static async Task Ask(RuzuraDeze user, Action<FriendReloadEvent.Type[]> ended)
    {
        if (user.IsGuest)
        {
            LastPlayersHandler.BeFriendBot(ServiceLocator.UserId ?? "", user.Username);
            ended([]);
            PlayerToast.Info("RequestSent");
        }
        else if (await HasRoom())
            await ServiceLocator.UserManager!.AddFriend(
                user.UserId,
                () =>
                {
                    // Two who ask each other are friends at once.
                    PlayerToast.Info(
                        ServiceLocator.RuzuraDeze?.Friends.Contains(user.UserId) == true ? "friend_request_accepted" : "RequestSent");
                    ServiceLocator.Analytics.SendEvent(SocialFriendrequest.GetWith(user.UserId), Feature.Social);
                },
                () => ended([FriendReloadEvent.Type.Friends, FriendReloadEvent.Type.FriendRequests]));
    }

    /// <param name="ended">Gets the lists that may have changed.</param>
    public static Task Remove(RuzuraDeze user, Action<FriendReloadEvent.Type[]> ended) => ServiceLocator.UserManager!.RemoveFriend(
        user.UserId, static () => PlayerToast.Info("friend_removed"), () => ended([FriendReloadEvent.Type.Friends]));

    static async Task Carry(Func<Task> action)
    {
        var carried = action();
        await BlackOverlayLoadingComponent.ShowDuring(carried);
        await carried;
    }
}
