using Harbinet.Protocol.Matches;
using Harbinet.Server.Players;
using Harbinet.Server.Social;
using Harbinet.Server.Tables;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Support;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Server.Matches;

/// <summary>
/// Matches that are still filling. A search reserves seats in one that suits, or opens another; it begins when it is full,
/// when it has waited long enough, or when nobody else is there who could come. Friends who want to meet at a table choose it
/// one after the other, so it waits longer while somebody is about.
/// </summary>
sealed class Listing : Feature
{
    /// <summary>Matches fill in the order of their opening, so the older ones that are still open suit nobody.</summary>
    const int NewestLookedAt = 32;

    /// <summary>Where no more are online, everybody knows everybody, befriended or not.</summary>
    const int Circle = 8;

    /// <summary>Reading what each of a crowd has reached would hold up the loop.</summary>
    const int OthersLookedAt = 32;

    static readonly TimeSpan UsualWait = TimeSpan.FromSeconds(6), LongestWait = TimeSpan.FromSeconds(15),
        BetweenLooks = TimeSpan.FromSeconds(1);

    /// <summary>
    /// For friends who have just played together: one clicks on at once, another lets the last points stand and the result unfold.
    /// </summary>
    static readonly TimeSpan LongestWaitForFriends = TimeSpan.FromSeconds(30);

    /// <summary>The same for a friend who first opens the table's chest.</summary>
    static readonly TimeSpan LongestWaitForChest = TimeSpan.FromSeconds(50);

    /// <summary>From the search of a friend who comes late to the place at the table, on a slow line.</summary>
    static readonly TimeSpan TimeToSitDown = TimeSpan.FromSeconds(5);

    readonly Dictionary<string, Gathering> byId = [];
    readonly Dictionary<string, Gathering> byPlayer = [];
    readonly Dictionary<(string, string), List<Gathering>> pools = [];

    bool IsCircle => Server.Connections.Online.Count <= Circle;

    /// <summary>Nothing when the match isn't one that is filling.</summary>
    public JoinedMatch? TryJoin(Caller player, JoinMatchRequest request)
    {
        if (!byId.TryGetValue(request.matchId, out var gathering))
            return null;
        var party = gathering.PartyOf(player.Id) ?? throw LiveMatches.NotFound();
        if (gathering.Parties.Exists(other => other != party && other.Leader.Blocks(player.Id)))
            throw new CallFailed($"{MatchOps.Blocked} {player.Id}", CallFailure.Forbidden);
        if (player.Id == party.Leader.UserId && request.metadata?.GetValueOrDefault(JoinMatchRequest.TeamPreferences) is { } teams)
            party.Teams = Seekers.TeamsIn(teams);
        gathering.Present[player.Id] = player.Socket();
        SorvelMatchmakerPresence[] present = [.. gathering.Here.Select(member => member.PresenceOn(gathering.Present[member.UserId]))];
        if (present.Length == gathering.Size && (present.Length == MatchCourse.Seats || present.Length == Server.Connections.Online.Count))
            Begin(gathering);
        return new()
        {
            matchId = request.matchId,
            authoritative = true,
            label = RecordJson.WriteSet(gathering.Match.Label),
            presences = present,
            size = present.Length,
            self = present.First(presence => presence.userId == player.Id),
        };
    }

    /// <summary>Nobody sits down at a duel without the partner, so a friend who has come with the player needn't wait any more.</summary>
    public void Leave(Caller player, string matchId)
    {
        if (byPlayer.GetValueOrDefault(player.Id) is not { } gathering || gathering.Match.alias != matchId)
            return;
        var party = gathering.PartyOf(player.Id)!;
        Release(player.Id);
        if (party.Members is not [var friend])
            return;
        if (gathering.Present.TryGetValue(friend.UserId, out var connection))
            TellAlone(
                new() { alias = matchId, seats = [new() { userId = friend.UserId, properties = friend }, null, null, null] }, connection);
        Release(friend.UserId);
    }

    /// <summary>Whether the player sits with a friend in a match that is still filling.</summary>
    public bool IsWithFriend(string userId) => byPlayer.GetValueOrDefault(userId) is { } gathering
        && gathering.Present.ContainsKey(userId) && gathering.PartyOf(userId)!.Members.Count > 1;

    /// <summary>For a friend who thinks better of it before having come to the match.</summary>
    public void LeaveParty(Caller player, string leaderId)
    {
        if (byPlayer.GetValueOrDefault(player.Id) is { } gathering && gathering.PartyOf(player.Id)!.Leader.UserId == leaderId)
            Leave(player, gathering.Match.alias);
    }

    /// <summary>The players for whom seats are kept, as far as the caller is one of them.</summary>
    public IEnumerable<PlayerProperties>? PartyIn(string matchId, string userId) =>
        byId.GetValueOrDefault(matchId)?.PartyOf(userId)?.Members;

    // Whoever drops out keeps the seat until the match begins.
    protected internal override void SetUp(Setup setup)
    {
        setup.On<Departed>(departed =>
        {
            if (byPlayer.GetValueOrDefault(departed.Player.Id)?.Present is { } present
                && present.GetValueOrDefault(departed.Player.Id) == departed.Connection)
                present.Remove(departed.Player.Id);
        });
        setup.On<PlayerBanned>(banned =>
        {
            if (banned.Type == BanType.PlayWithFriend)
                Release(banned.Player.Id);
        });
    }

    /// <summary>Seats are kept for the caller, and for those of the named players who have joined the caller's party.</summary>
    [Call(MatchCalls.Search)]
    CreateMatchListingRpcResult Search(Caller player, CreateMatchListingRpcPayload request)
    {
        player.RefuseIfBannedFrom(BanType.PlayWithFriend);
        var party = new Seekers(player, request.parameters.query, request.parameters.properties);
        Server.Raise(new SearchBegun(player.Id));
        var friends = request.userIds.Distinct().Where(id => id != player.Id && Server.Feature<Parties>().Follows(id, player.Id));
        party.Members.AddRange(friends.Take(MatchCourse.Seats - 1).Select(id => PlayerProperties.Of(Server.Player(id))));
        if (byPlayer.GetValueOrDefault(player.Id) is { } former && former.Pool == party.Pool
            && former.PartyOf(player.Id)!.Members.Count == party.Members.Count)
            return new() { matchId = former.Match.alias };
        foreach (var member in party.Members)
            Release(member.UserId);
        party.WaitsUntil =
            Server.Now + (party.Members.Count == 1 && (IsCircle || CompanyOf(player).Any()) ? LongestWaitForChest : LongestWait);
        var gathering = BestFor(party, player) ?? Open(party);
        gathering.Parties.Add(party);
        gathering.Match.invitations.AddRange(Server.Feature<Challenges>().AcceptedBy(player.Id));
        foreach (var member in party.Members)
            byPlayer[member.UserId] = gathering;
        return new() { matchId = gathering.Match.alias };
    }

    /// <summary>
    /// The one with a friend, else the fullest, but none that will begin before the party can be there. Pairs meet at a duel: somebody
    /// without a partner would keep two of them apart.
    /// </summary>
    Gathering? BestFor(Seekers party, Caller player)
    {
        Gathering[] fitting = [.. (pools.GetValueOrDefault(party.Pool) ?? []).TakeLast(NewestLookedAt)
            .Where(open => open.Size + party.Members.Count <= MatchCourse.Seats
                && open.LatestStart - Server.Now > TimeSpan.FromSeconds(0.5))
            .Where(open => !party.Table.IsForDuels() || open.Parties.Append(party).All(static pair => pair.Members.Count == 2))
            .Where(open => open.Parties.TrueForAll(other => other.Rate(party) is not null))];
        var friends = fitting.Length > 1 ? Server.Feature<Friendships>().FriendsOf(player.Id) : [];
        return fitting.MaxBy(open =>
            (friends.Exists(friend => open.PartyOf(friend) is not null), open.Size, open.Parties.Sum(other => other.Rate(party))));
    }

    Gathering Open(Seekers party)
    {
        var gathering = new Gathering(MatchRecord.At(party.Table, Server), party.Pool, Server.Now);
        gathering.Start = Server.Deadlines.After(UsualWait, () => BeginUnlessOthersMayCome(gathering));
        byId[gathering.Match.alias] = gathering;
        if (!pools.TryAdd(party.Pool, [gathering]))
            pools[party.Pool].Add(gathering);
        return gathering;
    }

    void BeginUnlessOthersMayCome(Gathering gathering)
    {
        var (now, usualEnd) = (Server.Now, gathering.Opened + LongestWait);
        // From shortly before the usual end the start is put off as long as friends may come, so that the last one can still sit down.
        var mayFriendsCome = now + TimeToSitDown > usualEnd
            && now < gathering.Parties.Min(static party => party.WaitsUntil) && MayFriendsCome(gathering);
        if (mayFriendsCome)
            gathering.LatestStart = now + TimeToSitDown;
        // A friend's line may be slow, or somebody has found the match only now.
        var isSomebodyOnTheWay = gathering.Parties.SelectMany(static party => party.Members)
            .Any(member => !gathering.Present.ContainsKey(member.UserId) && Server.Connections.IsOnline(member.UserId));
        if (now < gathering.LatestStart && (mayFriendsCome || isSomebodyOnTheWay || (now < usualEnd && MayOthersCome(gathering))))
            gathering.Start = Server.Deadlines.After(BetweenLooks, () => BeginUnlessOthersMayCome(gathering));
        else
            Begin(gathering);
    }

    /// <summary>Two partners can only meet two others, of whom one has invited the other by now.</summary>
    bool MayOthersCome(Gathering gathering) =>
        (gathering.Parties[0].Members.Count > 1 ? Server.Feature<Challenges>().Challengers : Server.Feature<Presence>().FreePlayers)
        .Where(userId => !byPlayer.ContainsKey(userId)).Take(OthersLookedAt)
        .Any(userId => MayCome(Server.Player(userId), gathering));

    /// <summary>Whether somebody is about to go on from the match that they have just played with one who waits here.</summary>
    bool MayFriendsCome(Gathering gathering) => gathering.Parties.SelectMany(party => CompanyOf(Server.Player(party.Leader.UserId)))
        .Any(friend => !byPlayer.ContainsKey(friend.Id) && Server.Feature<Presence>().MayGoOn(friend.Id) && MayCome(friend, gathering)
            && (Server.Now < gathering.Opened + LongestWaitForFriends || Server.Feature<Presence>().HasClosedResult(friend.Id)));

    /// <summary>The friends and club mates who have played the last match with this player.</summary>
    IEnumerable<Caller> CompanyOf(Caller player) =>
        Server.Feature<Presence>().FellowsOf(player.Id).Select(Server.FindPlayer).OfType<Caller>()
            .Where(other => player.TieTo(other) is { IsBarred: false } tie && (IsCircle || tie.MayMeet));

    /// <summary>Somebody who has dropped out keeps the seat, so a table may have none left though not everybody is there.</summary>
    bool MayCome(Caller player, Gathering gathering) =>
        gathering.Size < MatchCourse.Seats && !IsAvoided(player, gathering) && MaySitDown(player, gathering.Parties[0].Table);

    /// <summary>Nobody waits for those who are kept apart.</summary>
    static bool IsAvoided(Caller player, Gathering gathering) => player.Data.Text("club.id") is { Length: > 0 } club
        && gathering.Parties.Exists(party => party.AvoidsClubMates && party.Leader.texts["club.id"] == club);

    /// <summary>
    /// Nobody waits either for those who may not play with others, haven't opened the table yet, lack the coupon for it, or find another
    /// super table in its place. Whoever is short of coins or tokens gets some on the way. A duel has a stake for everybody.
    /// </summary>
    bool MaySitDown(Caller player, TableConfig table) => !player.IsBannedFrom(BanType.PlayWithFriend)
        && (table.IsForDuels() || (TableCatalogue.IsUnlockedFor(player, table) && Server.Feature<SuperTable>().IsMeantFor(player, table)
            && player.Wallet.CanPay(table.Costs.Where(static cost => cost.id is not (Goods.Coins or Goods.Tokens) && !cost.IsVideo()))));

    /// <summary>A player who is alone is told so, and plays the computers on the device: no room is needed for that.</summary>
    void Begin(Gathering gathering)
    {
        Close(gathering);
        var match = gathering.Match;
        match.isListed = true;
        match.seats = Seekers.Seat(
            [.. gathering.Parties.Select(party =>
                (party.Members.Where(member => gathering.Present.ContainsKey(member.UserId)), party.Teams))],
            Server.Chance, Server.Feature<Friendships>().AreFriends);
        if (gathering.Present.Count > 1)
        {
            var matches = Server.Feature<LiveMatches>();
            var room = matches.Open(match);
            foreach (var (userId, connection) in gathering.Present)
                matches.Admit(room, match.SeatOf(userId)!, connection);
            return;
        }

        foreach (var connection in gathering.Present.Values)
            TellAlone(match, connection);
    }

    void TellAlone(MatchRecord match, Connection connection) => Server.SendEvent(connection, MatchOps.Message,
        new MatchMessage { matchId = match.alias, opCode = OpCodes.MatchStarted, data = RecordJson.WriteSet(match.ListedSeats) },
        afterAnswer: true);

    void Release(string userId)
    {
        if (!byPlayer.Remove(userId, out var gathering))
            return;
        gathering.Present.Remove(userId);
        gathering.PartyOf(userId)!.Members.RemoveAll(member => member.UserId == userId);
        gathering.Parties.RemoveAll(party => party.Members.Count == 0);
        if (gathering.Size == 0)
            Close(gathering);
    }

    void Close(Gathering gathering)
    {
        gathering.Start.Cancel();
        byId.Remove(gathering.Match.alias);
        pools[gathering.Pool].Remove(gathering);
        if (pools[gathering.Pool].Count == 0)
            pools.Remove(gathering.Pool);
        foreach (var member in gathering.Parties.SelectMany(party => party.Members))
            byPlayer.Remove(member.UserId);
    }

    sealed class Gathering(MatchRecord match, (string, string) pool, DateTime opened)
    {
        public MatchRecord Match => match;
        public (string, string) Pool => pool;
        public DateTime Opened => opened;
        public DateTime LatestStart { get; set; } = opened + LongestWait;
        public List<Seekers> Parties { get; } = [];
        public Dictionary<string, Connection> Present { get; } = [];
        public Deadline Start { get; set; } = null!;

        /// <summary>The seats that are taken or kept.</summary>
        public int Size => Parties.Sum(party => party.Members.Count);

        public IEnumerable<PlayerProperties> Here =>
            Parties.SelectMany(party => party.Members).Where(member => Present.ContainsKey(member.UserId));

        public Seekers? PartyOf(string userId) => Parties.Find(party => party.Members.Exists(member => member.UserId == userId));
    }
}
