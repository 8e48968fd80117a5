using Harbinet.Foundation.Async;

namespace Harbinet.Multiplayer;

public static class IMultiplayerExtension
{
    public static Promise<IGameSession> RandomMatch(this IMultiplayer multiplayer, MatchArgs args, Action<Participant[]>? progress) =>
        multiplayer.RandomMatch(args, PromiseCancellationToken.None, progress);

    public static Promise<IGameSession> SendChallenge(
        this IMultiplayer multiplayer, MatchArgs args, IReadOnlyDictionary<int, string> players, Action<ChallengeProgress>? progress) =>
        multiplayer.SendChallenge(args, players, PromiseCancellationToken.None, progress);

    public static Promise<IGameSession> SendChallenge(
        this IMultiplayer multiplayer,
        MatchArgs args,
        IReadOnlyDictionary<int, string> players,
        PromiseCancellationToken cancel,
        Action<ChallengeProgress>? progress) =>
        multiplayer.SendChallenge(args, players, null, cancel, progress);

    public static Promise<IGameSession> AcceptChallenge(
        this IMultiplayer multiplayer, string challengeId, Action<ChallengeProgress>? progress) =>
        multiplayer.AcceptChallenge(challengeId, PromiseCancellationToken.None, progress);

    public static Promise<IGameSession> Rematch(this IMultiplayer multiplayer, IGameSession gameSession, Action<Participant[]>? progress) =>
        multiplayer.Rematch(gameSession, PromiseCancellationToken.None, progress);
}
