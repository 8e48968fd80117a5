using Harbinet.Foundation.Async;
using Harbinet.Multiplayer;

namespace Zivazo;

/// <summary>Takes the player's seat again in a match that is known by its id.</summary>
public sealed record RejoinMatchOperation(IMultiplayerAsync Multiplayer, string MatchId) : IStartPlayingOperation
{
    public Promise<JoinOperationResult> Start(PromiseCancellationToken cancel, Action<JoinOperationProgress>? progress) =>
        Multiplayer.Rejoin(MatchId).AsPromise().Then(session => new JoinOperationResult(session.SessionId, []));

    public string GetOperationTableRange() => "";
}
