using Harbinet.Players;
using Harbinet.Protocol.Matches;
using Harbinet.Server.Matches;
using Harbinet.Server.Tables;

namespace Harbinet.Server.Players;

/// <summary>Who is there, playing or away. It lives in memory and with the sockets: a game that comes back follows anew.</summary>
sealed class Presence : Feature
{
    const int MostFollowed = 2000;

    /// <summary>Somebody who has looked away for longer isn't waited for.</summary>
    static readonly TimeSpan Glance = TimeSpan.FromMinutes(2);

    /// <summary>A game in which nobody has done anything for so long was left open, and isn't waited for either.</summary>
    static readonly TimeSpan Stillness = TimeSpan.FromMinutes(10);

    /// <summary>The last points stand for up to 17 s, the result unfolds, and only then it is read.</summary>
    static readonly TimeSpan ReadingTime = TimeSpan.FromSeconds(40);

    /// <summary>The further time for whoever has closed the result by then, opens the table's chest and sits down again.</summary>
    static readonly TimeSpan ChestTime = TimeSpan.FromSeconds(20);

    /// <summary>From "Play again" to the search. Whoever has looked for nothing by then has gone home.</summary>
    static readonly TimeSpan TimeToSearch = TimeSpan.FromSeconds(2);

    /// <summary>How often a player's followers hear of a new status. Without end it would fill their lines.</summary>
    readonly Paces<string> news = new(30, TimeSpan.FromSeconds(1));

    readonly Dictionary<Connection, StatusPresence> statuses = [];
    readonly Dictionary<Connection, DateTime> changes = [];

    /// <summary>
    /// By player, the last match once it is over. Whoever still seems to play reads its result, or opens the table's chest.
    /// </summary>
    readonly Dictionary<string, (string Match, DateTime At, bool IsClosed)> finished = [];

    readonly Dictionary<Connection, HashSet<string>> followed = [];
    readonly Dictionary<string, HashSet<Connection>> followers = [];

    protected internal override void SetUp(Setup setup)
    {
        setup.On<Departed>(Leave);
        setup.On<MatchStarted>(started => Server.WhenKept(() => finished.Remove(started.Player.Id)));
        setup.On<MatchEnded>(ended => NoteEnd(ended.Player, ended.Match));
        setup.On<MatchAnnulled>(annulled => NoteEnd(annulled.Player, annulled.Match));
        // The match's room may have gone by then.
        setup.On<CallAnswered>(answered =>
        {
            if (answered.Name == MatchOps.Leave && finished.TryGetValue(answered.Player.Id, out var last))
                Server.WhenKept(() => finished[answered.Player.Id] = last with { IsClosed = true });
        });
        setup.Hourly(() =>
        {
            news.Tidy(Server.Now);
            foreach (var gone in finished.Keys.Except(Server.Connections.Online).ToArray())
                finished.Remove(gone);
        });
    }

    [Call(PresenceOps.Follow)]
    FollowedStatus Follow(Caller player, FollowRequest request)
    {
        var socket = SocketOf(player);
        if (request.userIds.Length > PresenceOps.MostFollowedAtOnce || followed.GetValueOrDefault(socket)?.Count >= MostFollowed)
            throw new CallFailed($"At most {PresenceOps.MostFollowedAtOnce} players can be followed at once, and {MostFollowed} in all.");
        // Ids that nobody has would fill the memory.
        var ids = Server.Database.Query<string>(
            $"select id from accounts where id in (select value from json_each({RecordJson.Write(request.userIds)}))");
        Server.WhenKept(() =>
        {
            foreach (var id in ids)
            {
                SetOf(followed, socket).Add(id);
                SetOf(followers, id).Add(socket);
            }
        });
        return new([.. ids.Select(id => StatusOf(id, except: null)).OfType<StatusPresence>()]);
    }

    [Call(PresenceOps.Unfollow)]
    void Unfollow(Caller player, FollowRequest request)
    {
        var socket = SocketOf(player);
        Server.WhenKept(() => Forget(socket, request.userIds.OfType<string>()));
    }

    [Call(PresenceOps.Publish)]
    void Publish(Caller player, StatusUpdate update)
    {
        var socket = SocketOf(player);
        if (!Enum.GetNames<OnlineStatus>().Contains(update.status))
            throw new CallFailed("A status is Ready, Playing or Offline.");
        var presence = new StatusPresence(player.Id, player.Name, update.status, socket.Id);
        if (news.Take(player.Id, Server.Now))
            Tell(FollowersOf(player.Id).Append(socket).Distinct(), new([presence], []));
        Server.WhenKept(() => (statuses[socket], changes[socket]) = (presence, Server.Now));
    }

    /// <summary>
    /// Those who could come to a table. Only a player's newest window counts: one that was left for another device still says that
    /// somebody is there.
    /// </summary>
    public IEnumerable<string> FreePlayers => statuses.Where(entry => entry.Value.Status switch
    {
        nameof(OnlineStatus.Offline) => Server.Now - changes[entry.Key] < Glance,
        nameof(OnlineStatus.Playing) when !finished.ContainsKey(entry.Key.AccountId) => false,
        // A status that is told again isn't heard as anything new.
        _ => Server.Now - entry.Key.HeardAt < Stillness || Server.Now - changes[entry.Key] < Stillness,
    }).Where(entry => entry.Value == StatusOf(entry.Key.AccountId, except: null)).Select(static entry => entry.Key.AccountId);

    /// <summary>Those who have just played a match with this player, and no other since.</summary>
    public IEnumerable<string> FellowsOf(string userId) =>
        !finished.TryGetValue(userId, out var last) || Server.Now - last.At > ReadingTime + ChestTime
            ? []
            : (Server.Feature<LiveMatches>().Find(last.Match)?.Humans ?? [])
                .Where(other => other != userId && finished.GetValueOrDefault(other).Match == last.Match
                    && (Server.Now - last.At <= ReadingTime || HasClosedResult(other)));

    /// <summary>Whether somebody whose match is over still reads its result, or has only just gone on from there.</summary>
    public bool MayGoOn(string userId) => Server.Connections.Of(userId).Any(socket => statuses.TryGetValue(socket, out var presence)
        && (presence.Status == nameof(OnlineStatus.Playing) || Server.Now - changes[socket] < TimeToSearch));

    /// <summary>Whoever has closed the result and still seems to play opens the table's chest before the next match.</summary>
    public bool HasClosedResult(string userId) => finished.GetValueOrDefault(userId).IsClosed;

    /// <summary>A live match that was left ends without the player, perhaps in the middle of the next one.</summary>
    void NoteEnd(Caller player, MatchEntry match)
    {
        if (player.Record<MatchEntries>().entries.LastOrDefault() == match)
            Server.WhenKept(() => finished[player.Id] = (match.matchId, Server.Now, false));
    }

    void Leave(Departed departed)
    {
        var (id, socket) = (departed.Player.Id, departed.Connection);
        var others = FollowersOf(id).Where(follower => follower != socket);
        if (statuses.TryGetValue(socket, out var last))
            Tell(others, StatusOf(id, except: socket) is { } staying ? new([staying], []) : new([], [last]));
        Server.WhenKept(() =>
        {
            statuses.Remove(socket);
            changes.Remove(socket);
            Forget(socket, followed.GetValueOrDefault(socket)?.ToArray() ?? []);
        });
    }

    /// <summary>The status of the player's newest socket that has one.</summary>
    StatusPresence? StatusOf(string id, Connection? except) =>
        Server.Connections.Of(id).Where(socket => socket != except)
            .Select(statuses.GetValueOrDefault).LastOrDefault(static status => status is not null);

    HashSet<Connection> FollowersOf(string id) => followers.GetValueOrDefault(id) ?? [];

    void Tell(IEnumerable<Connection> sockets, StatusPresenceEvent change) => Server.SendEvent(sockets, PresenceOps.Changed, change);

    void Forget(Connection socket, IEnumerable<string> ids)
    {
        foreach (var id in ids)
        {
            Remove(followed, socket, id);
            Remove(followers, id, socket);
        }
    }

    static Connection SocketOf(Caller player) => player.Connection ?? throw new CallFailed("Presence needs the socket.");

    static HashSet<T> SetOf<TKey, T>(Dictionary<TKey, HashSet<T>> sets, TKey key) where TKey : notnull =>
        sets.TryGetValue(key, out var set) ? set : sets[key] = [];

    static void Remove<TKey, T>(Dictionary<TKey, HashSet<T>> sets, TKey key, T member) where TKey : notnull
    {
        if (sets.TryGetValue(key, out var set) && set.Remove(member) && set.Count == 0)
            sets.Remove(key);
    }
}
