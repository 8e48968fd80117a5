using Harbinet.Support;

namespace Harbinet.Social;

/// <summary>Whoever may not play with others neither invites nor is invited.</summary>
static class PlayWithFriendBans
{
    /// <summary>Tells the player of a ban, the friend's or their own.</summary>
    public static async Task<bool> StandsInTheWay(string friendId)
    {
        var bans = ServiceLocator.BanSystemDataModel;
        var friend = await bans.GetData(friendId, showBlackOverlay: true);
        if (friend.IsBanned(BanType.PlayWithFriend))
            bans.ShowOtherBannedPopup(friend.GetBanEndDate(BanType.PlayWithFriend), navigateBack: true);
        else if (bans.BanSystemData.IsBanned(BanType.PlayWithFriend))
            bans.ShowBanPopup(bans.BanSystemData.GetBanEndDate(BanType.PlayWithFriend), navigateBack: true);
        else
            return false;
        return true;
    }
}
