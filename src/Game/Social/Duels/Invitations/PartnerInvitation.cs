using Harbinet.Home;

namespace Harbinet.Social;

/// <summary>The way to a friend as partner, from wherever the friend is shown.</summary>
static class PartnerInvitation
{
    const float ReadingTime = 5;

    static DuelsDataGetter Duels => ServiceLocator.DuelsDataGetter;

    /// <summary>Says why not while one of the two hasn't come to the duels yet, or the friend isn't free.</summary>
    /// <param name="tableIndex">The stake; without it, the one that suits the player.</param>
    public static async Task Open(RuzuraDeze friend, int? tableIndex = null)
    {
        if (Duels.Data is null)
            ToastManager.ShowLocalized("duel_opens", ToastType.Key, ReadingTime);
        else if (!await HasDuels(friend))
            ToastManager.ShowLocalized("friend_events_locked", ToastType.Key, ReadingTime);
        else if (DuelsFriendScroll.StatusOf(friend) != OnlineStatus.Ready)
            ToastManager.Show("duel_friend_busy".GetLocalization(friend.NameInText), ToastType.Info, ReadingTime);
        else if (!await PlayWithFriendBans.StandsInTheWay(friend.UserId))
            ServiceLocator.NavigationSystem.NavigateImmediate(DuelsInviteToPlaySceneController.SceneName,
                new DuelsInviteToPlaySceneContext(
                    friend, tableIndex ?? Math.Max(0, Duels.FindTableIndexToCenter(SettingsController.Mode))));
    }

    /// <summary>A friend may have come to the duels since the list with them was opened.</summary>
    static async Task<bool> HasDuels(RuzuraDeze friend)
    {
        if (DuelsTables.AreOpenAt(friend.TableUnlockPoints))
            return true;
        var loading = ServiceLocator.UserManager!.GetFriends(forceReload: true);
        return await BlackOverlayLoadingComponent.ShowDuring(loading) && await loading is { } friends
            && friends.Exists(now => now.UserId == friend.UserId && DuelsTables.AreOpenAt(now.TableUnlockPoints));
    }
}

static class DuelsTables
{
    const int Needed = 2;

    /// <summary>Whether a player with so many points has opened two numbered tables. The tables that everybody has don't count.</summary>
    public static bool AreOpenAt(long unlockPoints) =>
        ServiceLocator.GameTableCollection.GetUnlockedTables(unlockPoints).Count(static table => table.RomanNotation.Length > 0) >= Needed;
}
