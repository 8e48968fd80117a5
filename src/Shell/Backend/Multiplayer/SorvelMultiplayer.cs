using Harbinet.Foundation;
using Harbinet.Foundation.Async;
using Harbinet.Protocol.Matches;
using CustomData = System.Collections.Generic.IReadOnlyDictionary<string, object?>;
using Seating = System.Collections.Generic.IReadOnlyDictionary<int, string>;

namespace Harbinet.Multiplayer;

/// <summary>The awaitable multiplayer in promises, and as it is.</summary>
public sealed class SorvelMultiplayer(IMultiplayerAsync asyncMultiplayer) : IMultiplayer, IMultiplayerAsync, IDisposable
{
    public event EventHandler<SingleEventArgs<ChallengeData>>? ChallengeReceived
    {
        add => asyncMultiplayer.ChallengeReceived += value;
        remove => asyncMultiplayer.ChallengeReceived -= value;
    }

    public string? MyId => asyncMultiplayer.MyId;

    public IConnectionStatusManager ConnectionStatus => asyncMultiplayer.ConnectionStatus;

    public Promise<IGameSession> RandomMatch(MatchArgs args, PromiseCancellationToken cancel, Action<Participant[]>? progress) =>
        asyncMultiplayer.RandomMatch(args, cancel, progress).AsPromise();

    public Promise<IGameSession> SendChallenge(
        MatchArgs args, Seating players, CustomData? customData, PromiseCancellationToken cancel, Action<ChallengeProgress>? progress) =>
        asyncMultiplayer.SendChallenge(args, players, customData, cancel, progress).AsPromise();

    public Promise<IGameSession> AcceptChallenge(
        string challengeId, PromiseCancellationToken cancel, Action<ChallengeProgress>? progress) =>
        asyncMultiplayer.AcceptChallenge(challengeId, cancel, progress).AsPromise();

    public Promise RefuseChallenge(string challengeId) =>
        asyncMultiplayer.RefuseChallenge(challengeId, matchmakingVersion: true).AsPromise();

    public Promise<IGameSession> JoinChallenge(
        string challengeId, MatchArgs args, PromiseCancellationToken cancel, Action<ChallengeProgress>? progress) =>
        asyncMultiplayer.JoinChallenge(challengeId, args, cancel, progress).AsPromise();

    public Promise<IGameSession> Rematch(IGameSession gameSession, PromiseCancellationToken cancel, Action<Participant[]>? progress) =>
        asyncMultiplayer.Rematch(gameSession, cancel, progress).AsPromise();

    public Promise<IGameSession> Rejoin(string matchId) => asyncMultiplayer.Rejoin(matchId).AsPromise();

    public Promise<bool> Leave(IGameSession? gameSession) => asyncMultiplayer.Leave(gameSession).AsPromise();

    Task<IGameSession> IMultiplayerAsync.RandomMatch(MatchArgs args, PromiseCancellationToken cancel, Action<Participant[]>? progress) =>
        asyncMultiplayer.RandomMatch(args, cancel, progress);

    public Task<IGameSession> RandomMatchListingVersion(MatchArgs args, PromiseCancellationToken cancel, Action<Participant[]>? progress) =>
        asyncMultiplayer.RandomMatchListingVersion(args, cancel, progress);

    public Task<IGameSession> StartSinglePlayerMatch(MatchArgs args) => asyncMultiplayer.StartSinglePlayerMatch(args);

    Task<IGameSession> IMultiplayerAsync.SendChallenge(
        MatchArgs args, Seating players, CustomData? customData, PromiseCancellationToken cancel, Action<ChallengeProgress>? progress) =>
        asyncMultiplayer.SendChallenge(args, players, customData, cancel, progress);

    public Task<IGameSession> SendChallengeMatchListingVersion(
        MatchArgs args,
        Seating players,
        CustomData? customData,
        double acceptingWaitingTime,
        PromiseCancellationToken cancel,
        Action<ChallengeProgress>? progress) =>
        asyncMultiplayer.SendChallengeMatchListingVersion(args, players, customData, acceptingWaitingTime, cancel, progress);

    Task<IGameSession> IMultiplayerAsync.AcceptChallenge(
        string challengeId, PromiseCancellationToken cancel, Action<ChallengeProgress>? progress) =>
        asyncMultiplayer.AcceptChallenge(challengeId, cancel, progress);

    public Task<IGameSession> AcceptChallengeMatchListingVersion(
        MatchArgs args, string challengeId, PromiseCancellationToken cancel, Action<ChallengeProgress>? progress) =>
        asyncMultiplayer.AcceptChallengeMatchListingVersion(args, challengeId, cancel, progress);

    public Task RefuseChallenge(string challengeId, bool matchmakingVersion) =>
        asyncMultiplayer.RefuseChallenge(challengeId, matchmakingVersion);

    public Task WithdrawChallenge(string? partyId, bool matchmakingVersion) =>
        asyncMultiplayer.WithdrawChallenge(partyId, matchmakingVersion);

    Task<IGameSession> IMultiplayerAsync.JoinChallenge(
        string challengeId, MatchArgs args, PromiseCancellationToken cancel, Action<ChallengeProgress>? progress) =>
        asyncMultiplayer.JoinChallenge(challengeId, args, cancel, progress);

    Task<IGameSession> IMultiplayerAsync.Rematch(
        IGameSession gameSession, PromiseCancellationToken cancel, Action<Participant[]>? progress) =>
        asyncMultiplayer.Rematch(gameSession, cancel, progress);

    Task<IGameSession> IMultiplayerAsync.Rejoin(string matchId) => asyncMultiplayer.Rejoin(matchId);

    public Task<JoinedMatch?> GetMatch(string matchId) => asyncMultiplayer.GetMatch(matchId);

    Task<bool> IMultiplayerAsync.Leave(IGameSession? gameSession) => asyncMultiplayer.Leave(gameSession);

    public Task WaitForSocket() => asyncMultiplayer.WaitForSocket();

    public void Dispose() => (asyncMultiplayer as IDisposable)?.Dispose();
}
