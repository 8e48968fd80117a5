using Harbinet.Foundation;
using Harbinet.Foundation.Async;
using Harbinet.Protocol.Matches;

namespace Harbinet.Multiplayer;

/// <summary>
/// The online matches as tasks, with both ways of finding one: a ticket for the matchmaker, or the listing versions, in
/// which the server picks or opens a match and the players gather in it.
/// </summary>
public interface IMultiplayerAsync
{
    string? MyId { get; }
    IConnectionStatusManager ConnectionStatus { get; }

    Task<IGameSession> RandomMatch(MatchArgs args, PromiseCancellationToken cancel, Action<Participant[]>? progress);
    Task<IGameSession> RandomMatchListingVersion(MatchArgs args, PromiseCancellationToken cancel, Action<Participant[]>? progress);

    /// <summary>A live match of this player and three computers.</summary>
    Task<IGameSession> StartSinglePlayerMatch(MatchArgs args);

    Task<IGameSession> SendChallenge(
        MatchArgs args,
        IReadOnlyDictionary<int, string> players,
        IReadOnlyDictionary<string, object?>? customData,
        PromiseCancellationToken cancel,
        Action<ChallengeProgress>? progress);

    /// <param name="acceptingWaitingTime">How many seconds the invited have to answer.</param>
    Task<IGameSession> SendChallengeMatchListingVersion(
        MatchArgs args,
        IReadOnlyDictionary<int, string> players,
        IReadOnlyDictionary<string, object?>? customData,
        double acceptingWaitingTime,
        PromiseCancellationToken cancel,
        Action<ChallengeProgress>? progress);

    Task<IGameSession> AcceptChallenge(string challengeId, PromiseCancellationToken cancel, Action<ChallengeProgress>? progress);

    Task<IGameSession> AcceptChallengeMatchListingVersion(
        MatchArgs args, string challengeId, PromiseCancellationToken cancel, Action<ChallengeProgress>? progress);

    /// <param name="matchmakingVersion">True where the challenge's match is found by ticket, false for the listing.</param>
    Task RefuseChallenge(string challengeId, bool matchmakingVersion);

    Task WithdrawChallenge(string? partyId, bool matchmakingVersion);
    Task<IGameSession> JoinChallenge(
        string challengeId, MatchArgs args, PromiseCancellationToken cancel, Action<ChallengeProgress>? progress);
    Task<IGameSession> Rematch(IGameSession gameSession, PromiseCancellationToken cancel, Action<Participant[]>? progress);
    Task<IGameSession> Rejoin(string matchId);

    /// <summary>The match, if the server still has it. The player's seat stays with the computer until <see cref="Rejoin"/>.</summary>
    Task<JoinedMatch?> GetMatch(string matchId);

    Task<bool> Leave(IGameSession? gameSession);
    event EventHandler<SingleEventArgs<ChallengeData>>? ChallengeReceived;

    /// <summary>From now on invitations are heard.</summary>
    Task WaitForSocket();
}
