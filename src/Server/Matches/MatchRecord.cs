using Harbinet.Protocol.Matches;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Server.Matches;

/// <summary>
/// All that is stored of a match beside its moves and its clock. Its rules are fixed when it opens, whatever the catalogue says later.
/// </summary>
sealed class MatchRecord : ILiveMatch
{
    /// <summary>Moves that the others may have made while a game was on its way to the table.</summary>
    const int LatestEntry = 20;

    public string alias = "";
    public string table = "";
    public GameMode mode;
    public int targetScore;
    public int seed;

    /// <summary>Nobody in a computer's.</summary>
    public Seat?[] seats = [];

    /// <summary>Its players have gathered in it, and wait to be told their seats.</summary>
    public bool isListed;

    /// <summary>Who made a private match, and may call its players to it.</summary>
    public string? host;

    /// <summary>The challenges from which it has come.</summary>
    public List<Invitation> invitations = [];

    public int movesPlayed;

    public string Alias => alias;
    public string TableCode => table;
    public IEnumerable<Seat> Taken => seats.OfType<Seat>();
    public IEnumerable<string> Humans => Taken.Select(seat => seat.userId);
    public int MovesPlayed => movesPlayed;

    /// <summary>Whoever has seen how the first deal went can't choose a stake any more.</summary>
    public bool TakesEntries => movesPlayed <= LatestEntry;

    public MatchLabel Label => new()
    {
        alias = alias,
        seed = seed,
        playerOrder = Array.ConvertAll(seats, seat => seat?.userId ?? ""),
        properties = new() { [MatchProperty.Table] = table },
    };

    public ListedSeats ListedSeats => new()
    {
        playerOrder = Array.ConvertAll(
            seats, seat => seat is null ? null : new PlayerMatchInfoParameters { playerId = seat.userId, parameters = seat.Parameters }),
    };

    /// <summary>An id that is no GUID: at the end of a message, one would be taken for the message's id.</summary>
    public static MatchRecord At(TableConfig table, GameServer server) => new()
    {
        alias = $"{server.NewId()}.live",
        table = table.shortCode,
        mode = table.Mode,
        targetScore = table.TargetFor(table.Mode),
        seed = server.Chance.Next(1, int.MaxValue),
    };

    public SorvelMatchmakerMatched AsFoundBy(string userId, string ticket, string token = "") =>
        new(alias, ticket, token, SeatOf(userId)!.User, Taken.Select(seat => seat.User));

    public Seat? SeatOf(string userId) => Array.Find(seats, seat => seat?.userId == userId);

    public bool Seats(string userId) => SeatOf(userId) is not null;

    public Invitation? InvitationOf(string userId)
    {
        var seat = Array.FindIndex(seats, seat => seat?.userId == userId);
        var opposite = seat < 0 ? null : seats[(seat + 2) % seats.Length]?.userId;
        return invitations.Find(pair =>
            (pair.Challenger == userId && pair.Friend == opposite) || (pair.Friend == userId && pair.Challenger == opposite));
    }

    /// <summary>False for whoever hasn't paid in time: the seat is a computer's then.</summary>
    public bool IsPlayedBy(Seat seat) => seat.hasPaid || TakesEntries;

    public MatchResult ResultOf(string userId) => SeatOf(userId)?.result ?? MatchResult.Unfinished;
}

/// <summary>A person's place in a match.</summary>
sealed class Seat
{
    public string userId = "";
    public PlayerProperties properties = new();

    /// <summary>Has been in the room at least once.</summary>
    public bool hasCome;

    /// <summary>Since when the seat is empty; nothing while its player is there, or was when the server stopped.</summary>
    public DateTime? leftAt;

    /// <summary>Has left on purpose, and won't be back in a moment.</summary>
    public bool hasQuit;

    public int rejoins;
    public bool hasPaid;
    public MatchResult result;

    /// <summary>The socket through which the player is present.</summary>
    public Connection? Connection { get; set; }

    /// <summary>The socket of a player who was given up for silence. A word from it brings them back.</summary>
    public Connection? Silent { get; set; }

    public DateTime LastHeard { get; set; }
    public bool HasSpoken { get; set; }
    public bool IsPaused { get; set; }

    /// <summary>Was there when the server stopped, and hasn't been back since.</summary>
    public bool WasCutOff { get; set; }

    /// <summary>When the player's game last asked whether the match still runs, as it does before it offers the seat for a time.</summary>
    public DateTime LastAsked { get; set; }

    /// <summary>How often the player may send an emoji.</summary>
    public Pace Chat { get; } = new(5, TimeSpan.FromSeconds(3));

    /// <summary>How often the others hear that the player comes, goes or wants a rematch.</summary>
    public Pace News { get; } = new(30, TimeSpan.FromSeconds(1));

    /// <summary>A move that came too soon, and waits for its time.</summary>
    public Deadline? EarlyMove { get; set; }

    /// <summary>How often all moves may be asked for again. A game does so when its line has been cut.</summary>
    public Pace Restores { get; } = new(10, TimeSpan.FromSeconds(2));

    /// <summary>The ids of this player's latest refused messages.</summary>
    public Queue<string> Refused { get; } = [];

    public bool IsPresent => Connection is not null;

    public SorvelMatchmakerPresence Presence => properties.PresenceOn(Connection);

    public SorvelMatchmakerUser User => new(Presence, properties.texts, properties.numbers);

    public PlayerParameters Parameters => new()
    {
        stringParameters = RecordJson.Write(properties.texts),
        numericParameters = RecordJson.Write(properties.numbers),
    };
}
