using Harbinet.Foundation.Async;
using Harbinet.Multiplayer;

namespace Zivazo;

/// <summary>An operation that ends in a live match, and leaves its session where the match scene finds it.</summary>
public abstract class LiveMatchOperation(IGameSessionSetter sessionSetter) : IStartPlayingOperation
{
    readonly IGameSessionSetter sessionSetter = sessionSetter ?? throw new ArgumentNullException(nameof(sessionSetter));

    public Promise<JoinOperationResult> Start(PromiseCancellationToken cancel, Action<JoinOperationProgress>? progress) =>
        Run(cancel, players => progress?.Invoke(new([.. players.Select(player => player?.Info())]))).AsPromise();

    public abstract string GetOperationTableRange();

    /// <param name="report">Takes the players known so far.</param>
    protected abstract Task<IGameSession> Join(PromiseCancellationToken cancel, Action<IEnumerable<Participant?>> report);

    async Task<JoinOperationResult> Run(PromiseCancellationToken cancel, Action<IEnumerable<Participant?>> report)
    {
        var session = await Join(cancel, report);
        sessionSetter.GameSession = session;
        var matchOrder = session.ConnectedPlayersHandler.MatchOrder;
        return new(session.SessionId, [.. matchOrder.Select((_, seat) => matchOrder.InfoOf(seat))]);
    }
}
