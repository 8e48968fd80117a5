using Harbinet.Foundation;
using Harbinet.Protocol.Matches;

namespace Harbinet.Multiplayer.Transport;

/// <summary>Joins and leaves live matches on the socket, sends their messages and raises what arrives.</summary>
public sealed partial class SorvelMultiplayerService(ISorvelClientV2 _client, ISorvelSocketV2 _socket)
    : ISorvelMultiplayerService, IDisposable
{
    public const int OPCODE_REJECT = OpCodes.Reject;
    public const int OPCODE_MATCH_MIGRATED = OpCodes.MatchMigrated;
    public const long OPCODE_MATCH_STARTED = OpCodes.MatchStarted;
    public const long OPCODE_MATCHMAKING_FAILED = OpCodes.MatchmakingFailed;

    static readonly ILogger Log = LogManager.GetLogger<SorvelMultiplayerService>();

    readonly HashSet<SorvelMatchmakerPresence> _presences = [];

    /// <summary>The reliable messages that the server has not answered yet, by message id, oldest first.</summary>
    readonly OrderedDictionary<string, MessageWrapper> _pendingMessages = [];

    SorvelMatch? _currentMatch;
    bool registered;

    sealed record MessageWrapper(long opCode, ISorvelData message);

    public event Action<bool>? Reconnected;
    public event Action<ISorvelMatchState>? ReceivedMatchState;
    public event Action<ISorvelMatchState>? MessageRejected;
    public event Action<IReadOnlyList<SorvelMatchmakerPresence>, IReadOnlyList<SorvelMatchmakerPresence>>? ReceivedMatchPresence;
    public event Action<MatchMigratedArgs>? Migrated;

    public ISorvelMatch? CurrentMatch => _currentMatch;

    public int PresencesCount => _presences.Count;

    public bool IsPresent(SorvelMatchmakerPresence presence) => _presences.Contains(presence);

    public bool IsPresent(string userId) => _presences.Any(presence => presence.UserId == userId);

    public Task<ISorvelMatch> JoinMatchAsync(SorvelMatchmakerMatched matched) =>
        JoinMatchImpl(matched.MatchId, () => _socket.JoinMatchAsync(matched));

    public Task<ISorvelMatch> JoinMatchAsync(string matchId, Dictionary<string, string>? metadata = null) =>
        JoinMatchImpl(matchId, () => _socket.JoinMatchAsync(matchId, metadata));

    public async Task<ISorvelMatch> CreateMatchAsync(CreateMatchRequest request)
    {
        await LeaveMatchAsync();
        RegisterEvents();
        try
        {
            return Adopt(await _socket.CreateMatchAsync(request), invokeEvents: false);
        }
        catch
        {
            UnRegisterEvents();
            throw;
        }
    }

    /// <summary>The match is forgotten at once, whatever the server says and however long it takes.</summary>
    public Task LeaveMatchAsync()
    {
        if (_currentMatch is not { } match)
            return Task.CompletedTask;
        UnRegisterEvents();
        ForgetMatch();
        return LeaveOnSocket(match.UnderlyingMatchId);
    }

    public void AbandonMatch()
    {
        if (_currentMatch is null)
            return;
        LeaveMatchAsync().Forget();
        Reconnected?.Invoke(false);
    }

    public Task SendMatchStateAsync(
        long opCode, ISorvelData state, IEnumerable<SorvelMatchmakerPresence>? presences = null, bool reliable = false)
    {
        if (opCode < 0)
            throw new ArgumentException("Negative opCodes are reserved for internal use.", nameof(opCode));
        if (_currentMatch is not { } match)
            return Task.FromException(
                new InvalidOperationException("Cannot send message to a match without match data (Match.Id:, alias: )"));
        if (reliable)
            _pendingMessages.Add(state.UUID, new(opCode, state));
        return _socket.SendMatchStateAsync(match.UnderlyingMatchId, opCode, state.Serialize(), presences ?? _presences);
    }

    public void Dispose()
    {
        UnRegisterEvents();
        ForgetMatch();
    }

    async Task<ISorvelMatch> JoinMatchImpl(string matchId, Func<Task<JoinedMatch>> join)
    {
        if (_currentMatch is { } current && (current.Alias == matchId || current.UnderlyingMatchId == matchId))
            return current;
        await LeaveMatchAsync();
        RegisterEvents();
        try
        {
            return Adopt(await join(), invokeEvents: false);
        }
        catch (Exception error)
        {
            Log.Info("[MULTIPLAYER] Could not join match {0}: {1}", matchId, error.Message);
            if (SocketFailure.IsRefusal(error) && await TryToFindMoved(error, matchId) is { } moved)
            {
                var match = Adopt(moved, invokeEvents: ReceivedMatchPresence is not null);
                Migrated?.Invoke(new(match.Alias, matchId, match.UnderlyingMatchId));
                return match;
            }

            UnRegisterEvents();
            throw;
        }
    }

    Task LeaveOnSocket(string matchId) =>
        SocketFailure.Tolerate(_socket.LeaveMatchAsync(matchId), $"[MULTIPLAYER] Error while leaving match {matchId}");

    async Task<JoinedMatch?> TryToFindMoved(Exception refusal, string alias)
    {
        try
        {
            return await FindMoved(refusal, alias);
        }
        catch (Exception error)
        {
            Log.Warning("[MULTIPLAYER] Could not look for match {0} elsewhere: {1}", alias, error);
            return null;
        }
    }

    /// <param name="invokeEvents">Tells the listeners that all who were present have left, and all who are present have joined.</param>
    SorvelMatch Adopt(JoinedMatch joined, bool invokeEvents)
    {
        _currentMatch?.UpdateInternalMatch(joined);
        var match = _currentMatch ??= new(joined);
        SorvelMatchmakerPresence[] before = [.. _presences];
        _presences.Clear();
        _presences.UnionWith(match.Presences);
        if (invokeEvents)
            ReceivedMatchPresence.InvokeNotifyIfLost([.. _presences], before, "Multiplayer.ReceivedMatchPresence");
        return match;
    }

    /// <summary>What was meant for this match must not be sent into the next one.</summary>
    void ForgetMatch()
    {
        _currentMatch = null;
        _presences.Clear();
        _pendingMessages.Clear();
    }

    void RegisterEvents()
    {
        if (registered)
            return;
        Log.Debug("[MULTIPLAYER] Registering events");
        _socket.ReceivedMatchPresence += SocketOnReceivedMatchPresence;
        _socket.ReceivedMatchState += OnReceivedMatchState;
        _socket.Connected += Reconnect;
        registered = true;
    }

    void UnRegisterEvents()
    {
        if (!registered)
            return;
        Log.Debug("[MULTIPLAYER] Unregistering events");
        _socket.ReceivedMatchPresence -= SocketOnReceivedMatchPresence;
        _socket.ReceivedMatchState -= OnReceivedMatchState;
        _socket.Connected -= Reconnect;
        registered = false;
    }

    void OnReceivedMatchState(MatchMessage message)
    {
        if (message.matchId != _currentMatch?.UnderlyingMatchId)
            return;
        // The clock ticks every second, and would bury the rest.
        if (message.opCode != OpCodes.TurnTimer)
            Log.Verbose("Got match state. Match: {0}, opcode: {1}, data: {2}", message.matchId, message.opCode, message.data);
        if (message.opCode is OPCODE_MATCH_STARTED or OPCODE_MATCHMAKING_FAILED)
            return;
        var state = new SorvelData(message.data);
        if (_pendingMessages.Remove(state.UUID, out var answered))
            Log.Verbose("[MULTIPLAYER] Received reliable move opcode {0}, uuid: {1}", answered.opCode, state.UUID);
        switch (message.opCode)
        {
            case >= 0:
                var received = new SorvelMatchState(message.matchId, message.opCode, state, message.presence);
                ReceivedMatchState.InvokeNotifyIfLost(received, "Multiplayer.ReceivedMatchState");
                break;
            case OPCODE_MATCH_MIGRATED:
                StartMatchMigration(_currentMatch, state.GetString(0) ?? "").Forget();
                break;
            case OPCODE_REJECT when answered is not null:
                Log.Debug("[MULTIPLAYER] Move rejected opcode {0}, move: {1}", answered.opCode, state);
                MessageRejected?.Invoke(new SorvelMatchState(message.matchId, answered.opCode, state, _currentMatch.Self));
                break;
        }
    }

    void SocketOnReceivedMatchPresence(MatchPresenceEvent change)
    {
        if (change.matchId != _currentMatch?.UnderlyingMatchId)
            return;
        var left = Array.FindAll(change.leaves, _presences.Remove);
        _presences.UnionWith(change.joins);
        _currentMatch.UpdatePresences(change);
        // Players come and go while a listed match fills, and nobody listens yet.
        ReceivedMatchPresence?.Invoke(change.joins, left);
    }
}

public sealed class SorvelMultiplayerServiceProvider : LazyScriptableService<ISorvelMultiplayerService>
{
    public override void TearDown()
    {
        (instance as IDisposable)?.Dispose();
        base.TearDown();
    }

    protected override ISorvelMultiplayerService CreateInstance() =>
        new SorvelMultiplayerService(Services.Get<ISorvelClientV2>(), Services.Get<ISorvelSocketV2>());
}
