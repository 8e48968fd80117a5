using Harbinet.Foundation;
using Harbinet.Foundation.Async;
using Harbinet.Multiplayer.Transport;
using Harbinet.Protocol.Matches;
using SorvelMatchState = Harbinet.Multiplayer.Sessions.SorvelMatchState;

namespace Harbinet.Multiplayer;

/// <summary>Finding a match by listing: the server picks or opens one, the players join it, and wait there until it begins.</summary>
public sealed partial class SorvelMultiplayerAsync
{
    public async Task<IGameSession> RandomMatchListingVersion(
        MatchArgs args, PromiseCancellationToken cancel, Action<Participant[]>? progress)
    {
        var (payload, query) = await ConvertMatchInfo(args);
        return await GatherInListedMatch(
            args, query.GetMatchmakerQueryArguments(), null, () => FindAndShareMatch(payload, cancel, null), cancel);
    }

    async Task<(CreateMatchListingRpcPayload Payload, IMatchmakerQuery Query)> ConvertMatchInfo(MatchArgs args)
    {
        var (matchCode, query) = MatchArgsConverter.Convert(args);
        var search = query.WithMatchingString(MatchProperty.MatchCode, matchCode).GetFinalArguments(formatForMatchListing: true);
        var properties = search.stringParameters.ToDictionary(text => text.Key, text => (object?)text.Value);
        foreach (var (key, number) in search.numericParameters)
            if (!properties.TryAdd(key, number))
                throw new InvalidOperationException($"searchMatchToJoinRPCs' payload properties already contains key {key}");
        var payload = new CreateMatchListingRpcPayload
        {
            userIds = [(await Client.CurrentSession).UserId],
            parameters = new() { maxPlayers = search.maxPlayers, query = search.query, properties = properties },
        };
        return (payload, query);
    }

    async Task<string> FindAndShareMatch(CreateMatchListingRpcPayload payload, PromiseCancellationToken cancel, SorvelChallenge? challenge)
    {
        cancel.ThrowIfCancellationRequested();
        var found = await Client.RpcAsync<CreateMatchListingRpcResult>(MatchCalls.Search, RecordJson.WriteSet(payload));
        cancel.ThrowIfCancellationRequested();
        if (challenge is not null && challenge.PartyId == CurrentChallenge?.PartyId)
            await SendMatchmakerMatched(challenge.PartyId, found.matchId);
        return found.matchId;
    }

    /// <summary>A match that could not be filled gets a second chance. After any failure the player is in none.</summary>
    async Task<IGameSession> GatherInListedMatch(
        MatchArgs args,
        MatchmakerQueryArguments own,
        IReadOnlyDictionary<string, string>? teamPreferences,
        Func<Task<string>> findMatch,
        PromiseCancellationToken cancel)
    {
        var metadata = new Dictionary<string, string>
        {
            [JoinMatchRequest.StringParameters] = RecordJson.Write(own.stringParameters),
            [JoinMatchRequest.NumericParameters] = RecordJson.Write(own.numericParameters),
        };
        if (teamPreferences is not null)
            metadata[JoinMatchRequest.TeamPreferences] = RecordJson.Write(teamPreferences);
        string? matchId = null;
        try
        {
            var (match, start) = await JoinAndAwaitStartMatch(matchId = await findMatch(), metadata, cancel);
            if (start.opCode == OpCodes.MatchmakingFailed)
                (match, start) = await JoinAndAwaitStartMatch(matchId = await findMatch(), metadata, cancel);
            return MatchListingVersionCreateSession(match, SorvelMatchState.OfListed(start), own, args);
        }
        catch
        {
            // A search that was given up may end when the next one has joined its match already.
            if (matchId is not null && Transport.CurrentMatch?.Id == matchId)
                await Transport.LeaveMatchAsync();
            throw;
        }
    }

    async Task<(ISorvelMatch Match, MatchMessage Start)> JoinAndAwaitStartMatch(
        string matchId, Dictionary<string, string> metadata, PromiseCancellationToken cancel)
    {
        // The start may come before the join has returned, and one of a match that was given up may still be on its way.
        var starts = new Dictionary<string, MatchMessage>();
        var start = new TaskCompletionSource<MatchMessage>();
        ISorvelMatch? match = null;
        Socket.ReceivedMatchState += OnMessage;
        Transport.Reconnected += OnFollowed;
        try
        {
            match = await Enter(() => Transport.JoinMatchAsync(matchId, metadata));
            cancel.ThrowIfCancellationRequested();
            TakeStart();
            using (cancel.Register(() => start.TrySetCanceled()))
                return (match, await start.Task);
        }
        catch (RpcException refusal) when (refusal.Message == MatchOps.NotFound)
        {
            throw new MatchNotFoundException("The match has begun without this player", refusal);
        }
        finally
        {
            Socket.ReceivedMatchState -= OnMessage;
            Transport.Reconnected -= OnFollowed;
        }

        void OnMessage(MatchMessage message)
        {
            if (message.opCode is OpCodes.MatchStarted or OpCodes.MatchmakingFailed && starts.TryAdd(message.matchId, message))
                TakeStart();
        }

        void TakeStart()
        {
            if (match is not null && starts.TryGetValue(match.UnderlyingMatchId, out var message))
                start.TrySetResult(message);
        }

        void OnFollowed(bool isBack)
        {
            if (!isBack && match is not null)
                start.TrySetException(new MatchNotFoundException("The match was lost before it began"));
        }
    }

    GameSession MatchListingVersionCreateSession(ISorvelMatch match, SorvelMatchState state, MatchmakerQueryArguments own, MatchArgs args)
    {
        if (state.OpCode == OpCodes.MatchmakingFailed)
            throw new MatchmakingException("The match could not be filled");
        if (state.Users.Length < own.minPlayers)
            throw new MatchNotFoundException("Cannot find a match with enough players in the time limit");
        var self = new SorvelMatchmakerUser(match.Self, own.stringParameters, own.numericParameters);
        var others = state.Users.Where(user => user.Presence.UserId != match.Self.UserId);
        return CreateSession(args, new(match.UnderlyingMatchId, "", "", self, others), match, state.Order);
    }
}
