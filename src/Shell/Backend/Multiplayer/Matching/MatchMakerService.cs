using Harbinet.Protocol.Matches;

namespace Harbinet.Multiplayer;

/// <summary>The door to the server's matchmaker. One ticket waits at a time: a new wait cancels the one before.</summary>
public interface IMatchmakerService
{
    /// <exception cref="TimeoutException">Nobody was found. The ticket stays in the matchmaker until it is removed.</exception>
    Task<SorvelMatchmakerMatched> AddMatchmakerAsync(string matchCode, IMatchmakerQuery additionalQuery, TimeSpan? timeout = null);

    /// <inheritdoc cref="AddMatchmakerAsync"/>
    Task<SorvelMatchmakerMatched> AddMatchmakerPartyAsync(
        string partyId, string matchCode, IMatchmakerQuery additionalQuery, TimeSpan? timeout = null);

    /// <summary>For the members of a party. The time-out is the leader's.</summary>
    Task<SorvelMatchmakerMatched> WaitForMatchmakerPartyAsync(string partyId);

    void ForceMatchmakerMatched(SorvelMatchmakerMatched matched);

    /// <summary>Stops waiting without telling the server.</summary>
    Task CancelWaitForMatchmakerPartyAsync();

    Task RemoveMatchmakerAsync();
}

public sealed class MatchMakerService : ScriptableService<IMatchmakerService>, IMatchmakerService
{
    public const string FORCED_TICKET_ID = SorvelMatchmakerMatched.ForcedTicket;

    static readonly TimeSpan UsualTimeout = TimeSpan.FromMinutes(2);

    TaskCompletionSource<SorvelMatchmakerMatched>? matchedTask;
    MatchmakerTicket? ticketWrapper;
    ISorvelSocketV2? _socket;

    /// <summary>The last result that nobody took. It may have overtaken the answer that names its ticket, or a member's wait.</summary>
    SorvelMatchmakerMatched? unclaimed;

    ISorvelSocketV2 Socket => _socket ?? SetSocket(Services.Get<ISorvelSocketV2>());

    /// <summary>Listens from now on: a party's ticket may come before its member waits.</summary>
    public override IMatchmakerService Get()
    {
        _ = Socket;
        return this;
    }

    public ISorvelSocketV2 SetSocket(ISorvelSocketV2 socket)
    {
        TearDown();
        socket.ReceivedMatchmakerMatched += ForceMatchmakerMatched;
        socket.ReceivedPartyMatchmakerTicket += Hold;
        return _socket = socket;
    }

    public override void TearDown()
    {
        if (_socket is null)
            return;
        _socket.ReceivedMatchmakerMatched -= ForceMatchmakerMatched;
        _socket.ReceivedPartyMatchmakerTicket -= Hold;
        (_socket, matchedTask, ticketWrapper) = (null, null, null);
    }

    public Task<SorvelMatchmakerMatched> AddMatchmakerAsync(string matchCode, IMatchmakerQuery additionalQuery, TimeSpan? timeout = null) =>
        Add(matchCode, additionalQuery, timeout, it => Socket.AddMatchmakerAsync(
            it.query, Math.Max(2, it.minPlayers), it.maxPlayers, it.stringParameters, it.numericParameters));

    public Task<SorvelMatchmakerMatched> AddMatchmakerPartyAsync(
        string partyId, string matchCode, IMatchmakerQuery additionalQuery, TimeSpan? timeout = null) =>
        Add(matchCode, additionalQuery, timeout, it => Socket.AddMatchmakerPartyAsync(
            partyId, it.query, Math.Max(2, it.minPlayers), it.maxPlayers, it.stringParameters, it.numericParameters));

    public Task<SorvelMatchmakerMatched> WaitForMatchmakerPartyAsync(string partyId)
    {
        Log.Info("[MATCHMAKER] Start waiting for party match");
        var wait = NewWait();
        // A leader who has all four shares a match at once, under the party's name.
        if (unclaimed is { } early && (early.Token == partyId || ticketWrapper?.PartyId == partyId))
            ForceMatchmakerMatched(early);
        return wait.Task;
    }

    public void ForceMatchmakerMatched(SorvelMatchmakerMatched matched)
    {
        if (matchedTask is not { } wait || (matched.Ticket != ticketWrapper?.Ticket && matched.Ticket != FORCED_TICKET_ID))
        {
            Log.Info("[MATCHMAKER] Missing match ticket");
            unclaimed = matched;
            return;
        }

        Log.Info("[MATCHMAKER] Setting match result");
        (matchedTask, ticketWrapper, unclaimed) = (null, null, null);
        wait.TrySetResult(matched);
    }

    public Task CancelWaitForMatchmakerPartyAsync()
    {
        var wait = matchedTask;
        (matchedTask, ticketWrapper) = (null, null);
        wait?.TrySetCanceled();
        return Task.CompletedTask;
    }

    public Task RemoveMatchmakerAsync() =>
        Task.WhenAll(ticketWrapper is { } ticket ? Remove(ticket) : Task.CompletedTask, CancelWaitForMatchmakerPartyAsync());

    async Task<SorvelMatchmakerMatched> Add(
        string matchCode, IMatchmakerQuery additionalQuery, TimeSpan? timeout, Func<MatchmakerQueryArguments, Task<MatchmakerTicket>> add)
    {
        var wait = NewWait();
        var ticket = await add(additionalQuery.Clone().WithMatchingString(MatchProperty.MatchCode, matchCode).GetFinalArguments());
        Log.Info($"[MATCHMAKER] Received match ticket {ticket.Ticket}");
        // Whoever gave up while the ticket was on its way must not be matched.
        if (wait.Task.IsCanceled && matchedTask is null)
            await Remove(ticket);
        else if (matchedTask == wait)
        {
            Hold(ticket);
            CancelAfterTimeout(wait, timeout ?? UsualTimeout).Forget();
        }

        return await wait.Task;
    }

    TaskCompletionSource<SorvelMatchmakerMatched> NewWait()
    {
        if (matchedTask is not null)
            RemoveMatchmakerAsync().Forget();
        return matchedTask = new();
    }

    void Hold(MatchmakerTicket ticket)
    {
        ticketWrapper = ticket;
        if (unclaimed?.Ticket == ticket.Ticket)
            ForceMatchmakerMatched(unclaimed);
    }

    static async Task CancelAfterTimeout(TaskCompletionSource<SorvelMatchmakerMatched> wait, TimeSpan timeout)
    {
        if (!await wait.Task.EndsWithin(timeout))
            wait.TrySetException(new TimeoutException($"Could not match after {(long)timeout.TotalMilliseconds}ms"));
    }

    Task Remove(MatchmakerTicket ticket) => SocketFailure.Tolerate(
        ticket.PartyId is ""
            ? Socket.RemoveMatchmakerAsync(ticket.Ticket)
            : Socket.RemoveMatchmakerPartyAsync(ticket.PartyId, ticket.Ticket),
        "[MATCHMAKER] The ticket could not be removed");
}
