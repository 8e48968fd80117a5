using Harbinet.Support;

namespace ZivazoV2;

/// <summary>Who sits at the table, and what the others will remember of it.</summary>
public partial class GameLoop
{
    const float TurnCountdown = 20;

    /// <summary>The computer players of the tutorial and of matches on this device.</summary>
    public FakeMatchOrder tutorialMatchOrder = [];
    public FakeMatchOrder botMatchOrder = [];

    /// <summary>The hat of whoever takes part in the fire event.</summary>
    public Element? fireEventVanity;

    /// <summary>The pictures by seat of the table.</summary>
    readonly Texture?[] playerPics = new Texture?[4];

    /// <summary>Stand in for the profiles that computer players don't have, by seat of the table.</summary>
    RuzuraDeze[] botUsers = [];

    bool lastPlayerAdded;

    RuzuraDeze? CurrentUser => setup.userManager?.CurrentUser;

    /// <summary>A live match that has begun is played out: a ban meanwhile must not turn the others into computers.</summary>
    bool IsBannedFromFriends => !IsLive && ServiceLocator.BanSystemDataModel.BanSystemData.IsBanned(BanType.PlayWithFriend);

    /// <summary>Nobody else sits at the table, whatever the room says.</summary>
    bool IsAlone => IsBannedFromFriends || matchConfig.matchType is MatchType.TUTORIAL or MatchType.BOT or MatchType.DEBUG;

    public PlayerInfo GetPlayerInfo(int playerId) =>
        (IsAlone ? null : room.GetUserByIndex(playerId)) ?? GetOfflinePlayerInfo(playerId, matchConfig.matchType);

    public PlayerInfo GetOfflinePlayerInfo(int playerId, MatchType matchType)
    {
        var user = CurrentUser;
        if (playerId == room.MyIndex && user is not null)
            return new(
                user.UserId,
                user.Username,
                user.Level,
                user.Division,
                user is { SocialNetwork: { } network, SocialNetworkId: { } socialId } ? new SocialNetworkId(network, socialId) : null,
                user.MonthlyPassEndDate,
                user.ExtraMonthlyPassEndDate,
                user.AvatarId,
                user.Grade);
        var isTutorial = matchType == MatchType.TUTORIAL;
        var profile = (isTutorial ? tutorialMatchOrder : botMatchOrder).ElementAtOrDefault(playerId - 1) ?? new();
        return PlayerInfo.Fake(
            $"{(isTutorial ? "tutorial" : "bot")}-{playerId}", profile.name, profile.level,
            user?.Division ?? profile.division, profile.pic, profile.grade);
    }

    void InitPlayers()
    {
        CreateSeatMap();
        for (var i = 0; i < 4; i++)
            Log.SetPlayerData(i, room.GetUserByIndex(i));
        // The lesson's companions have no id, or they would carry the computer's sign.
        botUsers = [.. playersData.Select(data => new RuzuraDeze
        {
            UserId = IsTutorial ? "" : GetPlayerInfo(data.id).id, Division = CurrentUser?.Division ?? 0, Grade = CurrentUser?.Grade ?? 0,
        })];
        Log.SetMyTeamID(GetMyTeamIndex());
        if (!lastPlayerAdded && !IsAlone)
            RememberPlayers();
    }

    /// <summary>The others go to the list of recent players, friends excepted.</summary>
    void RememberPlayers()
    {
        if (CurrentUser is not { } me)
            return;
        foreach (var data in playersData)
        {
            if (data.id == room.MyIndex || room.GetUserByIndex(data.id) is not { } player)
                continue;
            if (room.IsBot(data.id))
            {
                var profile = botUsers[(int)data.marshallID];
                LastPlayersHandler.AddLastPlayer(me.UserId, new()
                {
                    userName = player.name,
                    division = profile.Division,
                    coins = (int)profile.Coins,
                    grade = profile.Grade,
                    isBot = true,
                });
            }
            else if (!me.Friends.Contains(player.id))
                setup.userManager!.GetUserProfile(
                    player.id,
                    profile => LastPlayersHandler.AddLastPlayer(me.UserId, new() { userName = player.name, userID = profile.UserId }));
        }

        lastPlayerAdded = true;
    }

    void Marshall_InitPlayers(IMarshall table)
    {
        DebugLog("Init Players Info");
        var players = playersData.Select(data => GetPlayerInfo(data.id)).ToArray();
        foreach (var data in playersData)
            ShowPicture(table, data.marshallID, players[(int)data.marshallID]);

        var hasUser = CurrentUser is not null;
        var coins = hasUser ? setup.currentCoins : 0;
        var tokens = hasUser ? setup.currentTokens : 0;
        table.InitPlayers(
            [.. players.Select(player => player.id)],
            [.. players.Select(player => RuzuraDeze.FormatUserName(player.name))],
            [.. players.Select(player => player.level)],
            coins,
            hasUser ? coins - (setup.table?.CoinCost ?? 0) : 0,
            tokens,
            hasUser ? tokens - (setup.table?.TokenCost ?? 0) : 0,
            TurnCountdown,
            playerTimeout: _ => DebugLog("TIMEOUT"),
            Marshall_ShowOtherProfile,
            [.. players.Select(player => player.GoldPassPurchased ?? "")],
            [.. players.Select(player => player.UltraPassPurchased ?? "")],
            [.. players.Select(player => player.AvatarId ?? "")]);
        ShowComputers();
    }

    /// <summary>In a live match this changes as people go and come back. The lesson's companions are the host's friends.</summary>
    void ShowComputers()
    {
        if (marshall is null || IsTutorial)
            return;
        foreach (var data in playersData)
            marshall.ShowComputer(data.marshallID, data.id != room.MyIndex && room.IsBot(data.id));
    }

    void ShowPicture(IMarshall table, PlayerID seat, PlayerInfo player)
    {
        DebugLog($"[OTHER USER] {player.division}");
        if (player.Pic is not null)
            Show(player.Pic);
        else
            TextureFiller.GetTexture(player.socialId?.Network, player.socialId?.Id, player.AvatarId, player.id, Show);

        void Show(Texture? picture)
        {
            // A picture may arrive when others sit here already.
            if (!this.IsPresent())
                return;
            playerPics[(int)seat] = picture;
            table.SetPlayerPicture(seat, ServiceLocator.IRankingsConfig.GraphicOf(player.Grade), picture);
        }
    }

    /// <summary>Puts the event's hat on those players who sit here.</summary>
    public void SetPlayersVanity(IReadOnlyList<string>? playerIds)
    {
        if (playerIds is null || matchConfig.matchType != MatchType.NORMAL)
            return;
        var seats = playersData.Where(data => playerIds.Contains(GetPlayerInfo(data.id).id)).Select(data => data.marshallID).ToList();
        if (seats.Count > 0)
            SetRaceVanityHat(seats, fireEventVanity);
    }

    void SetRaceVanityHat(List<PlayerID> seats, Element? hat) => marshall?.SetRaceVanityHat(seats, hat);
}
