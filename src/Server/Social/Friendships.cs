using Harbinet.Server.Players;
using Harbinet.Sorvel.Friends;

namespace Harbinet.Server.Social;

/// <summary>Who is whose friend, who has asked to be, and who wants nothing to do with whom. Each pair has a row for either side.</summary>
public sealed class Friendships : Feature
{
    const int PageSize = 25;
    const int MostAsked = 50;
    const int MostWaiting = 100;

    /// <summary>As many as anybody can have friends, or can have asked.</summary>
    const int MostAtOnce = 100;

    /// <summary>How often a player can ask the same one, who hears of it each time, and how often at all.</summary>
    readonly Paces<(string Asker, string Other)> repeated = new(3, TimeSpan.FromHours(1));

    readonly Paces<string> asking = new(MostAtOnce, TimeSpan.FromMinutes(1));

    int mostFriends;

    enum Tie
    {
        None = 0,
        Friend = 1,

        /// <summary>The account waits for the other's answer.</summary>
        Asked = 2,

        /// <summary>The other waits for the account's.</summary>
        WasAsked = 3,
        Blocks = 4,
    }

    public bool AreFriends(string account, string other) => TieOf(account, other) == Tie.Friend;

    /// <summary>Makes friends of them all without a question, for tools and tests.</summary>
    public void Befriend(params string[] accounts)
    {
        foreach (var account in accounts)
            foreach (var other in accounts.Where(other => other != account))
                Set(account, other, Tie.Friend);
    }

    /// <summary>As if the player had asked to be friends, or said yes, unless something stands in the way.</summary>
    public void Introduce(Caller player, Caller other)
    {
        if (TieOf(player.Id, other.Id) != Tie.Blocks && ProblemWith(player, [other.Id], countInvited: true) == 0
            && asking.Take(player.Id, Server.Now))
            Add(player, other);
    }

    public List<string> FriendsOf(string account) => Those(account, Tie.Friend);

    protected internal override void SetUp(Setup setup)
    {
        mostFriends = Server.Catalogue.Read<ReferralRewardsData>("referrals").maxTotalFriends;
        setup.Tables("friends", """
            create table friends(
                account text not null references accounts on delete cascade, tie integer not null,
                other text not null references accounts on delete cascade, at integer not null, primary key(account, other)) without rowid;
            create index friends_by_tie on friends(account, tie, at);
            create index friends_by_other on friends(other);
            """);
        setup.OpenAppPart("hasCompany",
            player => Server.Database.First<long>($"select exists(select 1 from accounts where id <> {player.Id})") == 1 ? true : null);
        setup.Hourly(() =>
        {
            repeated.Tidy(Server.Now);
            asking.Tidy(Server.Now);
        });
        setup.On<Acquaintance>(pair =>
        {
            pair.AreFriends |= AreFriends(pair.Player.Id, pair.Other.Id);
            pair.IsBarred |= TieOf(pair.Player.Id, pair.Other.Id) == Tie.Blocks || TieOf(pair.Other.Id, pair.Player.Id) == Tie.Blocks;
        });
    }

    [Call(FriendOps.GetAll)]
    GetFriendsResponse GetAll(Caller player) =>
        new() { friends = Described(FriendsOf(player.Id)), invited = Described(Those(player.Id, Tie.Asked)) };

    /// <summary>The cursor is the last friend of the page before. Whom the player has asked comes with the first page.</summary>
    [Call(FriendOps.GetPage)]
    GetFriendsResponse GetPage(Caller player, GetFriendsRequest request)
    {
        var cursor = request.cursor ?? "";
        var ids = Server.Database.Query<string>(
            $"select other from friends where account = {player.Id} and tie = {Tie.Friend} and other > {cursor} order by other limit {PageSize + 1}");
        return new()
        {
            friends = Described(ids.Take(PageSize)),
            invited = cursor.Length > 0 ? [] : Described(Those(player.Id, Tie.Asked)),
            friendsCursor = ids.Count > PageSize ? ids[PageSize - 1] : "",
        };
    }

    [Call(FriendOps.GetById)]
    GetFriendResponse GetById(Caller _, GetFriendRequest request) =>
        new() { friend = Server.FindPlayer(request.userId) is { } player ? Describe(player) : null };

    /// <summary>The newest first, which would be out of sight behind many that nobody has answered.</summary>
    [Call(FriendOps.GetPending)]
    GetPendingResponse GetPending(Caller player) => new() { pending = Described(Those(player.Id, Tie.WasAsked).AsEnumerable().Reverse()) };

    /// <summary>Only advice: adding checks again.</summary>
    [Call(FriendOps.CanAdd)]
    CanAddFriendsResponse CanAdd(Caller player, CanAddFriendsRequest request)
    {
        var problem = ProblemWith(player, request.userIds, request.checkInvited);
        return problem == FriendsError.TOO_MANY_FRIENDS && !request.checkFriends ? Answer(0) : Answer(problem);
    }

    [Call(FriendOps.Add)]
    CanAddFriendsResponse Add(Caller player, AddFriendsRequest request)
    {
        if (request.onlyAccept && request.userIds.Any(id => TieOf(player.Id, id) is not (Tie.WasAsked or Tie.Friend)))
            return Answer(FriendsError.USER_NOT_FRIEND);
        if (ProblemWith(player, request.userIds, countInvited: true) is var problem && problem != 0)
            return Answer(problem);
        var others = request.userIds.Distinct().ToArray();
        if (!Array.TrueForAll(others,
            id => TieOf(player.Id, id) != Tie.None || (asking.Take(player.Id, Server.Now) && repeated.Take((player.Id, id), Server.Now))))
            return Answer(FriendsError.TOO_MANY_INVITES);
        foreach (var other in others.Select(Server.Player))
            Add(player, other);
        return Answer(0);
    }

    [Call(FriendOps.Delete)]
    void Delete(Caller player, FriendIds request)
    {
        foreach (var other in request.userIds.Take(MostAtOnce))
            if (TieOf(player.Id, other) is Tie.Friend or Tie.Asked or Tie.WasAsked)
                End(player.Id, other);
    }

    [Call(FriendOps.Block)]
    void Block(Caller player, FriendIds request)
    {
        var blocked = Those(player.Id, Tie.Blocks).ToHashSet();
        foreach (var other in request.userIds.Take(MostAtOnce).Where(id => id != player.Id).Select(Server.FindPlayer).OfType<Caller>())
        {
            if (!blocked.Add(other.Id))
                continue;
            if (blocked.Count > MostWaiting)
                throw new Refusal("tooManyBlocked", $"At most {MostWaiting} players can be blocked.");
            if (TieOf(player.Id, other.Id) is not (Tie.None or Tie.Blocks))
                End(player.Id, other.Id);
            Set(player.Id, other.Id, Tie.Blocks);
        }
    }

    static CanAddFriendsResponse Answer(FriendsError problem) =>
        new() { result = problem == 0, errorCode = (int)problem, errorMessage = problem == 0 ? "" : problem.ToString() };

    static Friend Describe(Caller player) => new(player.Id, RecordJson.Write(player.PublicData()));

    /// <summary>What stands in the way of adding all of them; 0 when nothing does. Those who are added already don't count.</summary>
    FriendsError ProblemWith(Caller player, string[] userIds, bool countInvited)
    {
        if (userIds.Length > MostAtOnce)
            return FriendsError.GENERIC;
        var (friends, asked) = (Count(player.Id, Tie.Friend), Count(player.Id, Tie.Asked));
        foreach (var id in userIds.Distinct())
        {
            var tie = TieOf(player.Id, id);
            if (tie is Tie.Friend or Tie.Asked)
                continue;
            if (id == player.Id || Server.FindPlayer(id) is null || TieOf(id, player.Id) == Tie.Blocks)
                return FriendsError.GENERIC;
            if (friends >= mostFriends || Count(id, Tie.Friend) >= mostFriends)
                return FriendsError.TOO_MANY_FRIENDS;
            if (tie == Tie.WasAsked)
                friends++;
            else if (countInvited && asked++ >= MostAsked)
                return FriendsError.TOO_MANY_INVITES;
            else if (Count(id, Tie.WasAsked) >= MostWaiting)
                return FriendsError.GENERIC;
        }

        return 0;
    }

    void Add(Caller player, Caller other)
    {
        var tie = TieOf(player.Id, other.Id);
        if (tie is Tie.Friend or Tie.Asked)
            return;
        var isAnswer = tie == Tie.WasAsked;
        Set(player.Id, other.Id, isAnswer ? Tie.Friend : Tie.Asked);
        Set(other.Id, player.Id, isAnswer ? Tie.Friend : Tie.WasAsked);
        if (isAnswer)
            Server.Feature<StoredNotifications>().Forget(player.Id, other.Id, FriendOps.RequestReceived);
        other.Notify(isAnswer ? FriendOps.RequestAccepted : FriendOps.RequestReceived, new { username = player.Name }, from: player);
    }

    void End(string account, string other)
    {
        var wereFriends = AreFriends(account, other);
        foreach (var (one, two) in ((string, string)[])[(account, other), (other, account)])
        {
            Server.Database.Execute($"delete from friends where account = {one} and other = {two} and tie <> {Tie.Blocks}");
            Server.Feature<StoredNotifications>().Forget(
                one, two, FriendOps.RequestReceived, FriendOps.RequestAccepted, StoredNotifications.DirectMessage);
        }

        if (wereFriends)
            Server.Raise(new FriendshipEnded(account, other));
    }

    void Set(string account, string other, Tie tie) => Server.Database.Execute($"""
        insert into friends(account, tie, other, at) values({account}, {tie}, {other}, {Server.Now})
        on conflict do update set tie = excluded.tie, at = excluded.at
        """);

    Tie TieOf(string account, string other) =>
        (Tie)Server.Database.First<long>($"select tie from friends where account = {account} and other = {other}");

    long Count(string account, Tie tie) =>
        Server.Database.First<long>($"select count(*) from friends where account = {account} and tie = {tie}");

    List<string> Those(string account, Tie tie) =>
        Server.Database.Query<string>($"select other from friends where account = {account} and tie = {tie} order by at");

    Friend[] Described(IEnumerable<string> ids) => [.. ids.Select(Server.Player).Select(Describe)];
}

sealed record FriendshipEnded(string Account, string Other);
