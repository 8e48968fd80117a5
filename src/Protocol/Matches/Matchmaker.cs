using Harbinet.Foundation;

namespace Harbinet.Protocol.Matches;

/// <summary>One connection of one user. Two are the same when session and user are.</summary>
public sealed class SorvelMatchmakerPresence : IEquatable<SorvelMatchmakerPresence>
{
    public bool persistence;
    public string sessionId = "";
    public string status = "";
    public string username = "";
    public string userId = "";

    public SorvelMatchmakerPresence() { }

    public SorvelMatchmakerPresence(bool persistence, string sessionId, string status, string username, string userId) =>
        (this.persistence, this.sessionId, this.status, this.username, this.userId) = (persistence, sessionId, status, username, userId);

    public SorvelMatchmakerPresence(SorvelMatchmakerPresence other)
        : this(other.persistence, other.sessionId, other.status, other.username, other.userId) { }

    public bool Persistence => persistence;
    public string SessionId => sessionId;
    public string Status => status;
    public string Username => username;
    public string UserId => userId;

    public bool Equals(SorvelMatchmakerPresence? other) => other is not null && sessionId == other.sessionId && userId == other.userId;

    public override bool Equals(object? other) => Equals(other as SorvelMatchmakerPresence);

    public override int GetHashCode() => unchecked((sessionId?.GetHashCode() ?? 0) * 397) ^ (userId?.GetHashCode() ?? 0);
}

/// <summary>A presence with the properties by which it was matched. It is the same as another when the presence is.</summary>
public sealed class SorvelMatchmakerUser : IEquatable<SorvelMatchmakerUser>
{
    public Dictionary<string, double> numericProperties = [];
    public SorvelMatchmakerPresence presence = new();
    public Dictionary<string, string> stringProperties = [];

    public SorvelMatchmakerUser() { }

    public SorvelMatchmakerUser(
        SorvelMatchmakerPresence presence, IReadOnlyDictionary<string, string> stringProperties,
        IReadOnlyDictionary<string, double> numericProperties)
    {
        this.presence = new(presence);
        this.stringProperties = new(stringProperties);
        this.numericProperties = new(numericProperties);
    }

    public SorvelMatchmakerUser(SorvelMatchmakerUser other) : this(other.presence, other.stringProperties, other.numericProperties) { }

    public Dictionary<string, double> NumericProperties => numericProperties;
    public SorvelMatchmakerPresence Presence => presence;
    public Dictionary<string, string> StringProperties => stringProperties;

    public bool Equals(SorvelMatchmakerUser? other) => presence.Equals(other?.presence);

    public override bool Equals(object? other) => Equals(other as SorvelMatchmakerUser);

    public override int GetHashCode() => presence.GetHashCode();
}

/// <summary>The match that a ticket has found, and everybody in it.</summary>
public sealed class SorvelMatchmakerMatched
{
    /// <summary>Stands in a result that answers no ticket: a challenger has shared a match.</summary>
    public const string ForcedTicket = "ForcedTicket";

    public string matchId = "";
    public string ticket = "";
    public string token = "";
    public SorvelMatchmakerUser[] users = [];
    public SorvelMatchmakerUser self = new();

    public SorvelMatchmakerMatched() { }

    public SorvelMatchmakerMatched(
        string matchId, string ticket, string token, SorvelMatchmakerUser self, IEnumerable<SorvelMatchmakerUser>? others)
    {
        (this.matchId, this.ticket, this.token, this.self) = (matchId, ticket, token, self);
        users = [.. (others ?? []).Append(self).Distinct()];
    }

    public string MatchId => matchId;
    public string Ticket => ticket;
    public string Token => token;
    public IReadOnlyList<SorvelMatchmakerUser> Users => users;
    public SorvelMatchmakerUser Self => self;
}

/// <summary>Asks the matchmaker for a match: for the caller alone, or for the party that the caller leads.</summary>
public sealed class TicketRequest
{
    public string partyId = "";
    [Bound(8192)] public string query = "*";
    public int minCount;
    public int maxCount;
    [Bound(8192)] public Dictionary<string, string> stringProperties = [];
    public Dictionary<string, double> numericProperties = [];
}

/// <summary>A place in the matchmaker. A lone player's has no party.</summary>
public sealed class MatchmakerTicket
{
    public string partyId = "";
    public string ticket = "";

    public string PartyId => partyId;
    public string Ticket => ticket;
}

public sealed class CreatePartyRequest
{
    public bool open;
    public int maxSize;
}

/// <summary>Names a party: the answer to its creation, and what joining, leaving and closing are asked with.</summary>
public sealed class PartyReference
{
    public string partyId = "";

    public string Id => partyId;
}
