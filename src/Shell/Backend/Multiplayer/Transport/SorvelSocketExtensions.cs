using System.Text;
using Harbinet.Protocol.Matches;

namespace Harbinet.Backend;

public partial interface ISorvelSocketV2
{
    event Action<MatchMessage>? ReceivedMatchState
    {
        add => AddListener(MatchOps.Message, value);
        remove => RemoveListener(MatchOps.Message, value);
    }

    event Action<MatchPresenceEvent>? ReceivedMatchPresence
    {
        add => AddListener(MatchOps.Presence, value);
        remove => RemoveListener(MatchOps.Presence, value);
    }

    event Action<SorvelMatchmakerMatched>? ReceivedMatchmakerMatched
    {
        add => AddListener(MatchOps.Matched, value);
        remove => RemoveListener(MatchOps.Matched, value);
    }

    /// <summary>The leader of the player's party has put it into the matchmaker.</summary>
    event Action<MatchmakerTicket>? ReceivedPartyMatchmakerTicket
    {
        add => AddListener(MatchOps.PartyTicket, value);
        remove => RemoveListener(MatchOps.PartyTicket, value);
    }
}

/// <summary>
/// Matches, tickets and parties belong to the open socket: each of these fails when it is down, and is undone when it closes.
/// </summary>
public static partial class SorvelSocketExtensions
{
    public static async Task<JoinedMatch> CreateMatchAsync(this ISorvelSocketV2 socket, CreateMatchRequest request) =>
        await socket.JoinMatchAsync((await socket.CallAsync<MatchReference>(MatchCalls.Create, request)).matchId);

    public static Task<JoinedMatch> JoinMatchAsync(this ISorvelSocketV2 socket, SorvelMatchmakerMatched matched) =>
        socket.JoinMatchAsync(matched.MatchId);

    public static Task<JoinedMatch> JoinMatchAsync(
        this ISorvelSocketV2 socket, string matchId, Dictionary<string, string>? metadata = null) =>
        socket.CallAsync<JoinedMatch>(
            MatchOps.Join, new JoinMatchRequest { matchId = matchId, device = Application.DeviceId, metadata = metadata });

    public static Task LeaveMatchAsync(this ISorvelSocketV2 socket, string matchId) =>
        socket.CallAsync(MatchOps.Leave, new MatchReference { matchId = matchId });

    /// <summary>
    /// The server relays to everybody present, whoever is named. A message to a socket that is down is lost without a word,
    /// like one that is under way when it goes down: what matters is sent reliably.
    /// </summary>
    public static Task SendMatchStateAsync(
        this ISorvelSocketV2 socket, string matchId, long opCode, byte[] state, IEnumerable<SorvelMatchmakerPresence>? presences = null)
    {
        socket.Tell(MatchOps.Message, new MatchMessage { matchId = matchId, opCode = opCode, data = Encoding.UTF8.GetString(state) });
        return Task.CompletedTask;
    }

    public static Task<MatchmakerTicket> AddMatchmakerAsync(
        this ISorvelSocketV2 socket, string query, int minCount, int maxCount, Dictionary<string, string> texts,
        Dictionary<string, double> numbers) =>
        socket.AddMatchmakerPartyAsync("", query, minCount, maxCount, texts, numbers);

    public static Task<MatchmakerTicket> AddMatchmakerPartyAsync(
        this ISorvelSocketV2 socket,
        string partyId,
        string query,
        int minCount,
        int maxCount,
        Dictionary<string, string> texts,
        Dictionary<string, double> numbers) =>
        socket.CallAsync<MatchmakerTicket>(MatchOps.AddTicket, new TicketRequest
        {
            partyId = partyId, query = query, minCount = minCount, maxCount = maxCount,
            stringProperties = texts, numericProperties = numbers,
        });

    public static Task RemoveMatchmakerAsync(this ISorvelSocketV2 socket, string ticket) => socket.RemoveMatchmakerPartyAsync("", ticket);

    public static Task RemoveMatchmakerPartyAsync(this ISorvelSocketV2 socket, string partyId, string ticket) =>
        socket.CallAsync(MatchOps.RemoveTicket, new MatchmakerTicket { partyId = partyId, ticket = ticket });

    public static Task<PartyReference> CreatePartyAsync(this ISorvelSocketV2 socket, bool open, int maxSize) =>
        socket.CallAsync<PartyReference>(MatchOps.CreateParty, new CreatePartyRequest { open = open, maxSize = maxSize });

    public static Task JoinPartyAsync(this ISorvelSocketV2 socket, string partyId) =>
        socket.CallAsync(MatchOps.JoinParty, new PartyReference { partyId = partyId });

    public static Task LeavePartyAsync(this ISorvelSocketV2 socket, string partyId) =>
        socket.CallAsync(MatchOps.LeaveParty, new PartyReference { partyId = partyId });

    public static Task ClosePartyAsync(this ISorvelSocketV2 socket, string partyId) =>
        socket.CallAsync(MatchOps.CloseParty, new PartyReference { partyId = partyId });
}

public static partial class SorvelClientExtensions
{
    public static Task<MatchList> ListMatchesAsync(
        this ISorvelClientV2 client, int minSize, int maxSize, int limit, bool authoritative, string? label, string query) =>
        client.RpcAsync<MatchList>(MatchOps.List, new ListMatchesRequest
        {
            minSize = minSize, maxSize = maxSize, limit = limit, authoritative = authoritative, label = label, query = query,
        });
}
