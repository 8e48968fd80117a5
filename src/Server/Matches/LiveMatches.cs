using Harbinet.Protocol.Matches;
using Harbinet.Server.Accounts;
using Harbinet.Server.Tables;
using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Server.Matches;

/// <summary>
/// The matches whose moves pass through the server. A socket is in one of them at a time; to strangers none of them exists.
/// </summary>
public sealed class LiveMatches : Feature
{
    /// <summary>A player who leaves one match after the other keeps a seat in these.</summary>
    const int MostRoomsOfPlayer = 12;

    static readonly TimeSpan RecordKeptFor = TimeSpan.FromDays(1);

    readonly Dictionary<string, Room> rooms = [];
    readonly Dictionary<Connection, Room> roomOf = [];

    /// <summary>By player, the oldest first.</summary>
    readonly Dictionary<string, List<Room>> seatsOf = [];
    readonly Dictionary<GameMode, TurnTimes> times = [];

    public int Count => rooms.Count;

    MatchStore Store => new(Server.Database);

    Listing Listing => Server.Feature<Listing>();

    /// <summary>A running match, or one that was closed within the last day.</summary>
    public ILiveMatch? Find(string alias) => RoomNamed(alias)?.Match ?? Store.Find(alias);

    /// <summary>Whether the player is in a match that isn't over, and hasn't given it up.</summary>
    public bool IsPlaying(string account) =>
        seatsOf.GetValueOrDefault(account, []).Exists(room => !room.IsOver && !room.Match.SeatOf(account)!.hasQuit);

    /// <summary>Whether the player has a seat in a match that is still open to somebody.</summary>
    public bool IsSeated(string account) => rooms.Values.Any(room => room.Match.Seats(account));

    /// <summary>Takes an erased account out of the closed matches: the others can still claim their prizes.</summary>
    internal IEnumerable<bool> SlicesWithout(string account) => Store.SlicesWithout(account, Server.NewId());

    public bool IsRunning(string alias) => rooms.ContainsKey(alias);

    /// <summary>For a player to whom a running match is lost by now, whatever the others do.</summary>
    internal void GiveUp(Caller player, string alias)
    {
        if (RoomNamed(alias) is { IsOver: false } room && room.Match.SeatOf(player.Id) is { } seat)
            room.Exit(seat, onPurpose: true);
    }

    internal static CallFailed NotFound() => new(MatchOps.NotFound, CallFailure.NotFound);

    /// <summary>From now on the seat is the player's for the whole match.</summary>
    internal void NotePayment(Caller player, string alias) => RoomNamed(alias)?.NotePayment(player.Id);

    internal Room? RoomNamed(string alias) => rooms.GetValueOrDefault(alias);

    /// <exception cref="CallFailed">There is no such table.</exception>
    internal TableConfig TableNamed(string? shortCode) =>
        Server.Feature<TableCatalogue>().Find(shortCode) ?? throw new CallFailed($"There is no table \"{shortCode}\".");

    /// <summary>Stores a match whose seats are taken, and waits for its players.</summary>
    internal Room Open(MatchRecord match)
    {
        foreach (var userId in match.Humans)
            GiveUpTheOldest(userId);
        Store.Add(match);
        var room = new Room(Server, match, times[match.mode]);
        room.Watch();
        Server.WhenKept(() => Remember(room));
        return room;
    }

    /// <summary>
    /// Gives up the player's seats beyond the most that are kept: first those that the player left or never came to, then those whose line
    /// was cut. The others may be away for a moment only, so a room closes with the last of them.
    /// </summary>
    void GiveUpTheOldest(string userId)
    {
        var own = seatsOf.GetValueOrDefault(userId, []);
        foreach (var room in own.Where(static left => !left.IsAttended)
            .OrderBy(left => left.Match.SeatOf(userId) is { hasCome: true, hasQuit: false }).Take(own.Count + 1 - MostRoomsOfPlayer))
        {
            room.Exit(room.Match.SeatOf(userId)!, onPurpose: true);
            if (room.Match.Taken.All(static seat => seat.hasQuit))
                room.Close();
            else
                Server.WhenKept(() => Release(userId, room));
        }
    }

    void Remember(Room room)
    {
        rooms[room.Match.alias] = room;
        foreach (var userId in room.Match.Humans)
            Keep(userId, room);
    }

    void Keep(string userId, Room room)
    {
        if (!seatsOf.TryGetValue(userId, out var own))
            seatsOf[userId] = own = [];
        if (!own.Contains(room))
            own.Add(room);
    }

    void Release(string userId, Room room)
    {
        if (seatsOf.TryGetValue(userId, out var own) && own.Remove(room) && own.Count == 0)
            seatsOf.Remove(userId);
    }

    internal void Admit(Room room, Seat seat, Connection connection)
    {
        if (roomOf.GetValueOrDefault(connection) != room)
            LeaveRoom(connection, onPurpose: true);
        room.Enter(seat, connection);
        roomOf[connection] = room;
        // They may have given it up before.
        Server.WhenKept(() => Keep(seat.userId, room));
    }

    protected internal override void SetUp(Setup setup)
    {
        setup.Tables("matches", MatchStore.Tables);
        setup.Check(() =>
        {
            foreach (var mode in Enum.GetValues<GameMode>())
                times[mode] = Server.Feature<RemoteConfiguration>().Read<TurnTimes>($"gameTimeouts.{mode.ToString().ToLowerInvariant()}");
        });
        setup.On<ServerStarted>(_ => ResumeAll());
        setup.On<Departed>(departed => LeaveRoom(departed.Connection, onPurpose: false));
        // The others must not wait for a window that only shows a warning.
        setup.On<DeviceReplaced>(replaced => LeaveRoom(replaced.Connection, onPurpose: false));
        setup.On<MatchClosed>(closed => Server.WhenKept(() => Forget(closed.Match.Alias)));
        setup.Hourly(() => Store.ClearClosedBefore(Server.Now - RecordKeptFor));
    }

    [Call(MatchOps.Join)]
    JoinedMatch Join(Caller player, JoinMatchRequest request)
    {
        var connection = player.Socket();
        // A line that comes back late would take the seat from the device that the player has gone on to.
        if (Server.Feature<OneDevice>().HasLeft(player, request.device))
            throw NotFound();
        if (Listing.TryJoin(player, request) is { } gathering)
        {
            // It may have begun with this player.
            if (roomOf.GetValueOrDefault(connection)?.Match.alias != request.matchId)
                LeaveRoom(connection, onPurpose: true);
            return gathering;
        }

        if (RoomNamed(request.matchId) is not { } room || room.Match.SeatOf(player.Id) is not { } seat || room.HasMissedVictory(seat))
            throw NotFound();
        if (request.metadata?.ContainsKey(JoinMatchRequest.Peek) != true)
            Admit(room, seat, connection);
        else if (room.IsOver)
            throw NotFound();
        else
        {
            seat.LastAsked = Server.Now;
            room.Watch();
        }

        return room.AsSeenBy(seat.properties.PresenceOn(connection));
    }

    /// <summary>Leaving a match that the caller isn't in succeeds: it may have closed meanwhile.</summary>
    [Call(MatchOps.Leave)]
    void Leave(Caller player, MatchReference request)
    {
        Listing.Leave(player, request.matchId);
        if (roomOf.GetValueOrDefault(player.Socket())?.Match.alias == request.matchId)
            LeaveRoom(player.Socket(), onPurpose: true);
    }

    [Call(MatchOps.Message)]
    void Receive(Caller player, MatchMessage message)
    {
        var connection = player.Socket();
        if (!roomOf.TryGetValue(connection, out var room) || room.Match.alias != message.matchId)
            return;
        var seat = room.Match.SeatOf(player.Id)!;
        if (seat.Silent == connection)
            room.Enter(seat, connection);
        if (seat.Connection == connection)
            room.Receive(seat, message.opCode, message.data);
    }

    /// <summary>Finds the caller's own matches by their alias. A list never holds a label.</summary>
    [Call(MatchOps.List)]
    MatchList List(Caller player, ListMatchesRequest request) =>
        request.query?.StartsWith(MatchOps.AliasQuery, StringComparison.Ordinal) == true
        && RoomNamed(request.query[MatchOps.AliasQuery.Length..]) is { Match: var match } && match.Seats(player.Id)
            ? new() { matches = [new() { matchId = match.alias }] }
            : new();

    void LeaveRoom(Connection connection, bool onPurpose)
    {
        if (roomOf.Remove(connection, out var room) && room.Match.SeatOf(connection.AccountId) is { } seat
            && (seat.Connection ?? seat.Silent) == connection)
            room.Exit(seat, onPurpose);
    }

    void ResumeAll()
    {
        foreach (var (match, turn, seconds) in Store.Open())
        {
            var room = new Room(Server, match, times[match.mode]);
            if (room.Resume(turn, seconds))
            {
                Remember(room);
                room.Watch();
            }
            else
            {
                Server.Log.Warning($"The match {match.alias} can't go on by these rules: its players get their stakes back.");
                // In a turn of its own: should a payment break, the server starts all the same.
                Server.Deadlines.At(Server.Now, room.Close);
            }
        }
    }

    void Forget(string alias)
    {
        if (!rooms.Remove(alias, out var room))
            return;
        foreach (var userId in room.Match.Humans)
            Release(userId, room);
        foreach (var connection in room.Match.Humans.SelectMany(Server.Connections.Of))
            if (roomOf.GetValueOrDefault(connection) == room)
                roomOf.Remove(connection);
    }
}

static class CallerSocket
{
    /// <exception cref="CallFailed">The call has come over HTTP.</exception>
    public static Connection Socket(this Caller player) =>
        player.Connection ?? throw new CallFailed("This can only be asked through the socket.");
}
