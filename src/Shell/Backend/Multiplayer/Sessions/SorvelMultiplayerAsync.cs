using Harbinet.Foundation;
using Harbinet.Foundation.Async;
using Harbinet.Multiplayer.Handlers;
using Harbinet.Multiplayer.Transport;
using Harbinet.Protocol.Matches;

namespace Harbinet.Multiplayer;

/// <summary>
/// Leads to a live match: with strangers, with friends, again with the same people, or back into a running one. Every way
/// ends in <see cref="CreateSession"/>. There is one session at a time, and one challenge.
/// </summary>
public sealed partial class SorvelMultiplayerAsync : IMultiplayerAsync, IDisposable
{
    public SorvelMultiplayerAsync(
        ISorvelClientV2 client, ISorvelMultiplayerService transport, IMatchmakerService matchmaker, INowProvider clock,
        IMatchArgsConverter converter)
    {
        Client = client;
        Socket = client.Socket;
        Transport = transport;
        Matchmaker = matchmaker;
        NowProvider = clock;
        MatchArgsConverter = converter;
        Socket.ReceivedNotification += OnChallengeMessage;
        Socket.Connected += OnConnected;
        Transport.Reconnected += OnReconnected;
    }

    // The game sets all of these; what stands here serves a client without a game around it.
    public IConnectionStatusManager ConnectionStatus { get; init; } = new ConnectionStatusManager();
    public IAppLifecycleManager AppLifecycleManager { get; init; } = new FakeAppLifecycleManager();
    public ISorvelSeedGenerator SorvelSeedGenerator { get; init; } = new SorvelFakeSeedGenerator();
    public IMatchPlayerGenerator MatchPlayerGenerator { get; init; } = new SorvelFakeMatchPlayerGenerator();

    /// <summary>Asked each time: the configuration arrives after the first invitation may, and can change.</summary>
    public Func<ISorvelMultiplayerConfig> SorvelMultiplayerConfig { get; init; } = static () => new SorvelFakeMultiplayerConfig();

    public IMatchArgsConverter MatchArgsConverter { get; }

    public IGameSession? CurrentSession { get; private set; }

    public string? MyId => Client.CurrentSession is { IsCompletedSuccessfully: true } login ? login.Result.UserId : null;

    ISorvelClientV2 Client { get; }
    ISorvelSocketV2 Socket { get; }
    ISorvelMultiplayerService Transport { get; }
    IMatchmakerService Matchmaker { get; }
    INowProvider NowProvider { get; }

    public void Dispose()
    {
        Socket.ReceivedNotification -= OnChallengeMessage;
        Socket.Connected -= OnConnected;
        Transport.Reconnected -= OnReconnected;
    }

    public Task WaitForSocket() => Task.CompletedTask;

    public async Task<IGameSession> RandomMatch(MatchArgs args, PromiseCancellationToken cancel, Action<Participant[]>? progress)
    {
        var (matchCode, query) = MatchArgsConverter.Convert(args);
        var retry = SorvelMultiplayerConfig().MatchMakingRetry;
        SorvelMatchmakerMatched matched;
        try
        {
            cancel.ThrowIfCancellationRequested();
            using (cancel.Register(() => Matchmaker.RemoveMatchmakerAsync().Forget()))
                matched = await Matchmaker.AddMatchmakerAsync(matchCode, query, retry.Delay * retry.MaxAttempts);
        }
        catch (TimeoutException timeout)
        {
            await Matchmaker.RemoveMatchmakerAsync();
            return query.GetFinalArguments().minPlayers < 2
                ? await StartSinglePlayerMatch(args)
                : throw new MatchNotFoundException("Cannot find a match in the time limit", timeout);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            await Matchmaker.RemoveMatchmakerAsync();
            Log.Warning($"[MULTIPLAYER] Unknown error during matchmaking: {error.Message}");
            throw;
        }

        return await JoinMatched(args, matched, cancel);
    }

    public async Task<IGameSession> StartSinglePlayerMatch(MatchArgs args)
    {
        var own = MatchArgsConverter.Convert(args).Query.GetFinalArguments();
        var match = await Enter(() => Transport.CreateMatchAsync(new()
        {
            authoritative = true,
            inviteOnly = true,
            tableShortCode = own.stringParameters.GetValueOrDefault(MatchProperty.Table),
        }));
        return CreateSession(
            args, new(match.UnderlyingMatchId, "", "", new(match.Self, own.stringParameters, own.numericParameters), null), match);
    }

    public async Task<bool> Leave(IGameSession? gameSession)
    {
        if (gameSession is not null && gameSession != CurrentSession)
            return false;
        if (CurrentSession is not { Alive: true } session)
            throw new InvalidOperationException("No session to leave (null or already disposed)");
        // A game that is closing has let go of its transport already.
        if (Transport.CurrentMatch is not null && session.ConnectedPlayersHandler is SorvelConnectedPlayersHandler players)
            await players.Leave();
        // The session goes with the match, not with the server's answer: nothing may send into it meanwhile.
        var left = Transport.LeaveMatchAsync();
        DisposeSession();
        await left;
        return true;
    }

    public void DisposeSession()
    {
        var session = CurrentSession;
        CurrentSession = null;
        (session as IDisposable)?.Dispose();
    }

    /// <summary>A match that is lost for good ends its session, so that nobody sits at a dead table.</summary>
    void OnReconnected(bool isBack)
    {
        if (!isBack)
            DisposeSession();
    }

    /// <summary>The transport is in one match at a time: a session that was never left must not hear the next one's messages.</summary>
    Task<ISorvelMatch> Enter(Func<Task<ISorvelMatch>> join)
    {
        DisposeSession();
        return join();
    }

    /// <summary>Whoever gives up while the join is under way leaves again: the others must not wait for a silent seat.</summary>
    async Task<IGameSession> JoinMatched(MatchArgs args, SorvelMatchmakerMatched matched, PromiseCancellationToken cancel)
    {
        cancel.ThrowIfCancellationRequested();
        var match = await Enter(() => Transport.JoinMatchAsync(matched));
        if (cancel.IsCancellationRequested)
            await Transport.LeaveMatchAsync();
        cancel.ThrowIfCancellationRequested();
        return CreateSession(args, matched, match);
    }

    GameSession CreateSession(
        MatchArgs args, SorvelMatchmakerMatched matched, ISorvelMatch match, SorvelMatchmakerUser?[]? matchOrder = null)
    {
        matched = MatchedUsers.NormalizeMatchedPlayersProperties(matched);
        Player[] players = [.. MatchPlayerGenerator.GetPlayers(args, matched, match, matchOrder)];
        Log.Info($"[Multiplayer] Participants: {string.Join(", ", players.AsEnumerable())}");
        var connectedPlayers = new SorvelConnectedPlayersHandler(matched, players, AppLifecycleManager, Transport);
        var matchState = new SorvelMatchStateHandlerAsync(connectedPlayers, Transport, Socket);
        var session = new GameSession(
            match.Id,
            new DisposingGameActionHandler(new SorvelGameActionMoveHandler(new SorvelGameActionMoveHandlerAsync(Transport))),
            new SorvelChatMoveHandler(new SorvelChatMoveHandlerAsync(Transport)),
            new SorvelTurnTimerHandler(new SorvelTurnTimerHandlerAsync(matchState, Transport)),
            new SorvelMatchStateHandler(matchState, matchState),
            connectedPlayers,
            [SorvelSeedGenerator.GetSeed(match)],
            Promise<string>.Fulfilled(""),
            args);
        CurrentSession = session;
        Log.Info($"Session created: {match.Id}");
        return session;
    }
}
