using System.Text.Json;
using Harbinet.Foundation;

namespace Harbinet.Protocol.Matches;

/// <summary>The socket's operations and events for matches, tickets and parties.</summary>
public static class MatchOps
{
    public const string Join = "match.join";
    public const string Leave = "match.leave";
    public const string List = "match.list";

    /// <summary>A <see cref="MatchMessage"/>, in either direction. It gets no answer.</summary>
    public const string Message = "match.message";

    public const string Presence = "match.presence";
    public const string AddTicket = "matchmaker.add";
    public const string RemoveTicket = "matchmaker.remove";
    public const string Matched = "matchmaker.matched";
    public const string CreateParty = "party.create";
    public const string JoinParty = "party.join";
    public const string LeaveParty = "party.leave";
    public const string CloseParty = "party.close";
    public const string PartyTicket = "party.ticket";

    /// <summary>What a join is refused with when there is no such match, or none that the caller may know of.</summary>
    public const string NotFound = "Match not found";

    /// <summary>How the refusal begins when one of the match keeps the caller out.</summary>
    public const string Blocked = "Blocked user";

    /// <summary>Followed by an alias, the query that lists that match wherever it runs.</summary>
    public const string AliasQuery = "+label.alias:";
}

/// <summary>The named calls around live matches.</summary>
public static class MatchCalls
{
    public const string Create = "multiplayer_creatematch";
    public const string Search = "Multiplayer_SearchMatchToJoin";
    public const string GetState = "Match_Get_State";
}

public sealed class CreateMatchRequest
{
    public bool authoritative;
    public bool inviteOnly;
    public string[]? invitedPlayers;

    /// <summary>A letter for each user id: equal letters sit together.</summary>
    public Dictionary<string, string>? teamPreferences;

    /// <summary>By its table the server knows the rules to judge the match by.</summary>
    public string? tableShortCode;
}

/// <summary>Names a match. A join that is refused because the match has moved carries one as its text.</summary>
public class MatchReference
{
    public string matchId = "";
}

public sealed class JoinMatchRequest : MatchReference
{
    public const string StringParameters = "stringParameters";
    public const string NumericParameters = "numericParameters";
    public const string TeamPreferences = "teamPreferences";

    /// <summary>With this key the caller only asks whether the match still runs, and takes no seat.</summary>
    public const string Peek = "peek";

    /// <summary>The id of the player's device. One that the player has left is refused.</summary>
    public string device = "";

    /// <summary>JSON texts under the keys above.</summary>
    [Bound(8192)] public Dictionary<string, string>? metadata;
}

/// <summary>A match as it stands when it is joined.</summary>
public sealed class JoinedMatch : MatchReference
{
    public bool authoritative;

    /// <summary>A <see cref="MatchLabel"/> as JSON.</summary>
    public string label = "";

    public SorvelMatchmakerPresence[] presences = [];
    public int size;
    public SorvelMatchmakerPresence self = new();

    public string Id => matchId;
}

/// <summary>What all clients of a match must agree on. The seed gives away every hand: only members get to see it.</summary>
public sealed class MatchLabel
{
    public string? alias;
    public int seed;

    /// <summary>The user id of each seat; empty for a computer.</summary>
    public string?[]? playerOrder;

    public Dictionary<string, object?>? properties;

    /// <summary>Nothing for a text that is no label.</summary>
    public static MatchLabel? Read(string? json)
    {
        try
        {
            return string.IsNullOrEmpty(json) ? null : RecordJson.Read<MatchLabel>(json);
        }
        catch (JsonException)
        {
            return null;
        }
    }
}

public sealed class MatchMessage : MatchReference
{
    public long opCode;

    /// <summary>The payload, which is always UTF-8 text.</summary>
    [Bound(2048)] public string data = "";

    /// <summary>The sender, filled in by the server; nobody for the server's own messages.</summary>
    public SorvelMatchmakerPresence? presence;
}

public sealed class MatchPresenceEvent : MatchReference
{
    public SorvelMatchmakerPresence[] joins = [];
    public SorvelMatchmakerPresence[] leaves = [];
}

public sealed class ListMatchesRequest
{
    public int minSize;
    public int maxSize;
    public int limit;
    public bool authoritative;
    public string? label;
    public string? query;
}

public sealed class MatchList
{
    public MatchReference[] matches = [];
}

public sealed class MatchGetStateRequest : MatchReference;

public sealed class MatchGetStateResponse
{
    /// <summary>A <see cref="RunningMatch"/> as JSON.</summary>
    public string state = "";

    public string State => state;
}

/// <summary>What a member needs to sit down again.</summary>
public sealed class RunningMatch
{
    public MatchLabel? label;
    public int maxPlayers;
    public Dictionary<string, PlayerParameters?>? userParameters;
}

/// <summary>A player's properties, each map as a JSON text.</summary>
public sealed class PlayerParameters
{
    public string? stringParameters;
    public string? numericParameters;
}

/// <summary>Offers a running match to a player who has left it or dropped out.</summary>
public class RejoinNotice
{
    /// <summary>The user datum that holds the alias of the match that the player is in.</summary>
    public const string UserDatum = "matchId";

    /// <summary>The user datum that holds the alias of a match which has ended without the player, until they have heard how.</summary>
    public const string MissedEnd = "missedMatchId";

    public string matchId = "";
    public string leaveDateString = "";
    public int reconnectionsToThisMatch;
    public int lastDayUniqueReconnections;

    /// <summary>As the player sat down there, for a device that has not seen it.</summary>
    public string table = "";

    public string tournamentId = "";
    public string eventId = "";
    public float stake = 1;

    /// <summary>The points that end it, also where the table goes to others by now.</summary>
    public int targetScore;
}
