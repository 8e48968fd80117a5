using Harbinet.Foundation;
using Harbinet.Foundation.Async;

namespace Harbinet.Multiplayer;

/// <summary>The online matches, as the game sees them. Every failure is a rejection.</summary>
public interface IMultiplayer
{
    /// <summary>The signed-in player; nothing without a login.</summary>
    string? MyId { get; }

    IConnectionStatusManager ConnectionStatus { get; }

    Promise<IGameSession> RandomMatch(MatchArgs args, PromiseCancellationToken cancel, Action<Participant[]>? progress);

    /// <param name="players">The invited players' ids by seat.</param>
    Promise<IGameSession> SendChallenge(
        MatchArgs args,
        IReadOnlyDictionary<int, string> players,
        IReadOnlyDictionary<string, object?>? customData,
        PromiseCancellationToken cancel,
        Action<ChallengeProgress>? progress);

    Promise<IGameSession> AcceptChallenge(string challengeId, PromiseCancellationToken cancel, Action<ChallengeProgress>? progress);
    Promise RefuseChallenge(string challengeId);
    Promise<IGameSession> Rematch(IGameSession gameSession, PromiseCancellationToken cancel, Action<Participant[]>? progress);
    Promise<IGameSession> Rejoin(string matchId);

    /// <summary>False for a session that isn't the current one; without a session, the current one is left.</summary>
    Promise<bool> Leave(IGameSession? gameSession);

    /// <summary>An invitation has come, or news of the current challenge.</summary>
    event EventHandler<SingleEventArgs<ChallengeData>>? ChallengeReceived;
}

/// <summary>What a match is looked for by.</summary>
public class MatchArgs(int numberOfPlayers)
{
    public int NumberOfPlayers { get; } = numberOfPlayers;

    public virtual bool IsSameGame(MatchArgs? other) => true;
}
