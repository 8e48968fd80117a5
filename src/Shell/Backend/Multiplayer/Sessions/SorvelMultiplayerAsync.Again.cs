using Harbinet.Foundation.Async;
using Harbinet.Multiplayer.Handlers;
using Harbinet.Protocol.Matches;
using SorvelMatchState = Harbinet.Multiplayer.Sessions.SorvelMatchState;

namespace Harbinet.Multiplayer;

/// <summary>Playing on: another match with those who want one, or the same match after it was left.</summary>
public sealed partial class SorvelMultiplayerAsync
{
    /// <summary>A little longer than the leader's ticket waits: a leader who has gone sends no word.</summary>
    static readonly TimeSpan FollowersPatience = TimeSpan.FromSeconds(130);

    /// <summary>Of those who have asked for a rematch, the lowest user id leads, and the others join that player's party.</summary>
    public async Task<IGameSession> Rematch(IGameSession gameSession, PromiseCancellationToken cancel, Action<Participant[]>? progress)
    {
        var args = gameSession.MatchArgs;
        var parties = new SortedDictionary<string, string>(
            ((IMatchStateHandlerAsync)gameSession.MatchStateHandler).RematchParties.ToDictionary(), StringComparer.Ordinal);
        if (parties.Count == 0)
            return await RandomMatch(args, cancel, progress);
        var (leader, partyId) = parties.First();
        var me = (await Client.CurrentSession).UserId;
        if (me != leader)
            return await FollowToRematch(partyId, parties.GetValueOrDefault(me), args, cancel);
        if (parties.Count == args.NumberOfPlayers)
            return await StartPrivateMatch(partyId, args, [.. parties.Keys], null);
        var (matchCode, query) = MatchArgsConverter.Convert(args);
        using (cancel.Register(() => Matchmaker.RemoveMatchmakerAsync().Forget()))
            return await MatchParty(partyId, args, [.. parties.Keys], null, matchCode, query, null, cancel);
    }

    public async Task<IGameSession> Rejoin(string matchId)
    {
        var match = await Enter(() => Transport.JoinMatchAsync(matchId));
        try
        {
            var answer = await Client.RpcAsync<MatchGetStateResponse>(MatchCalls.GetState, new MatchGetStateRequest { matchId = matchId });
            var state = SorvelMatchState.OfRunning(OpCodes.Turn, answer.State);
            var self = Array.Find(state.Users, user => user.Presence.UserId == match.Self.UserId)
                ?? throw new InvalidOperationException($"The match {matchId} has no seat for this player.");
            return MatchListingVersionCreateSession(
                match, state, new("", 0, 0, self.StringProperties, self.NumericProperties), new MatchArgs(2));
        }
        catch
        {
            await Transport.LeaveMatchAsync();
            throw;
        }
    }

    public async Task<JoinedMatch?> GetMatch(string matchId)
    {
        try
        {
            return await Socket.JoinMatchAsync(matchId, new() { [JoinMatchRequest.Peek] = "1" });
        }
        catch (RpcException refusal) when (refusal.Message == MatchOps.NotFound)
        {
            return null;
        }
    }

    async Task<IGameSession> FollowToRematch(string partyId, string? ownPartyId, MatchArgs args, PromiseCancellationToken cancel)
    {
        // The wait comes first: a leader with all four needs no party, and may have closed it and shared the match by now.
        var matched = Matchmaker.WaitForMatchmakerPartyAsync(partyId);
        using var giveUp = cancel.Register(() => Matchmaker.CancelWaitForMatchmakerPartyAsync());
        await Task.WhenAll(
            ownPartyId is null ? Task.CompletedTask : CloseParty(ownPartyId),
            SocketFailure.Tolerate(Socket.JoinPartyAsync(partyId), "[MULTIPLAYER] Party to join does not exist anymore"));
        if (await matched.EndsWithin(FollowersPatience) && !matched.IsCanceled)
            return await JoinMatched(args, await matched, cancel);
        if (!matched.IsCompleted)
            await Matchmaker.CancelWaitForMatchmakerPartyAsync();
        await SocketFailure.Tolerate(Socket.LeavePartyAsync(partyId), "[MULTIPLAYER] Party to leave does not exist anymore");
        cancel.ThrowIfCancellationRequested();
        throw new MatchNotFoundException("Cannot find match in the time limit");
    }
}
