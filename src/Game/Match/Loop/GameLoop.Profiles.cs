using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Social;
using Harbinet.Sorvel.Friends;

namespace ZivazoV2;

/// <summary>What the player can do about the others at the table: look at them, befriend and mute them.</summary>
public partial class GameLoop
{
    // Computer players remember nothing: these last as long as the deal.
    readonly List<PlayerID> fakeBotFriendList = [];
    readonly List<PlayerID> fakeBotSilenceList = [];

    static ISorvelFriends Friends => ServiceLocator.Friends;

    void Marshall_ShowOtherProfile(PlayerID seat)
    {
        if (seat == PlayerID.Bottom || IsBannedFromFriends || matchConfig.matchType is MatchType.BOT or MatchType.DEBUG)
            return;
        var player = GetPlayerInfo(GetPlayerIDFromMarshallID(seat));
        var hasAccount = matchConfig.matchType != MatchType.TUTORIAL && !player.id.StartsWith("bot", StringComparison.Ordinal);
        if (!hasAccount || setup.userManager is not { } users)
            ShowBotProfile(seat, player);
        else
            users.GetUserProfile(
                player.id, profile => ShowProfile(seat, player, profile), _ => ShowProfile(seat, player, UnknownProfile(player)));
    }

    /// <summary>For a profile that can't be loaded. What is asked of that player still has to reach them, and no computer.</summary>
    static RuzuraDeze UnknownProfile(PlayerInfo player) =>
        new() { UserId = player.id, Username = player.name, Division = player.division, Grade = player.Grade, AvatarId = player.AvatarId };

    void ShowProfile(PlayerID seat, PlayerInfo player, RuzuraDeze profile)
    {
        DebugLog($"[OTHER USER][1] {player.division}");
        marshall?.ShowOtherProfile(
            playerPics[(int)seat],
            player.name,
            IsFriend(profile.UserId),
            Friends.IsAlreadyInvited(profile.UserId),
            MuteSetting.HasMutedPlayer(player.id),
            addFriend: () => AddFriend(profile).Forget(),
            removeFriend: () => RemoveFriend(player.id),
            report: () => ReportUser(player.id),
            mute: () => SilenceUser(player.id),
            unmute: () => UnSilenceUser(player.id),
            profile);
    }

    void ShowBotProfile(PlayerID seat, PlayerInfo player) => marshall?.ShowOtherProfile(
        playerPics[(int)seat],
        player.name,
        isFriend: false,
        fakeBotFriendList.Contains(seat),
        fakeBotSilenceList.Contains(seat),
        addFriend: () => AddFriend(seat),
        removeFriend: () => { },
        report: () => { },
        mute: () => SilenceBotUser(seat),
        unmute: () => UnSilenceBotUser(seat),
        botUsers[(int)seat]);

    bool IsFriend(string userId) => CurrentUser?.Friends.Contains(userId) ?? false;

    async Task AddFriend(RuzuraDeze profile)
    {
        try
        {
            if (!await FriendActions.HasRoom())
                return;
            Analytics.SendEvent(SocialFriendrequest.GetWith(profile.UserId), MatchFeature);
            await setup.userManager!.AddFriend(
                profile.UserId,
                () =>
                {
                    DebugLog($"Adding ID: {profile.UserId} to client pending list");
                    SetOtherProfileButtons(profile.UserId);
                });
        }
        catch (Exception error)
        {
            ExceptionHandler.HandleException(error);
        }
    }

    void AddFriend(PlayerID botSeat)
    {
        DebugLog("Attempt to add a bot");
        Analytics.SendEvent(SocialFriendrequest.GetWith("bot"), MatchFeature);
        fakeBotFriendList.Add(botSeat);
        SetBotProfileButtons(botSeat);
    }

    void RemoveFriend(string playerId) =>
        setup.userManager?.RemoveFriend(playerId, () => SetOtherProfileButtons(playerId)).Forget();

    /// <summary>Has nothing to do: the profile that the table shows sends the report.</summary>
    static void ReportUser(string playerId) { }

    void SilenceUser(string playerId)
    {
        if (IsWholeChatMuted())
            return;
        MuteSetting.MutePlayer(playerId);
        SetOtherProfileButtons(playerId);
    }

    void UnSilenceUser(string playerId)
    {
        if (IsWholeChatMuted())
            return;
        MuteSetting.RemoveMutePlayer(playerId);
        SetOtherProfileButtons(playerId);
    }

    void SilenceBotUser(PlayerID seat)
    {
        if (IsWholeChatMuted())
            return;
        if (!fakeBotSilenceList.Contains(seat))
            fakeBotSilenceList.Add(seat);
        SetBotProfileButtons(seat);
    }

    void UnSilenceBotUser(PlayerID seat)
    {
        if (IsWholeChatMuted())
            return;
        fakeBotSilenceList.Remove(seat);
        SetBotProfileButtons(seat);
    }

    static bool IsWholeChatMuted()
    {
        if (MuteSetting.IsMute)
            ToastManager.ShowLocalized("game_chat_mute_player_adv", ToastType.Info);
        return MuteSetting.IsMute;
    }

    void SetOtherProfileButtons(string playerId) =>
        marshall?.SetOtherProfileButtons(IsFriend(playerId), Friends.IsAlreadyInvited(playerId), MuteSetting.HasMutedPlayer(playerId));

    void SetBotProfileButtons(PlayerID seat) =>
        marshall?.SetOtherProfileButtons(isFriend: false, fakeBotFriendList.Contains(seat), fakeBotSilenceList.Contains(seat));
}
