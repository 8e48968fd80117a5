using Harbinet.Foundation.Async;
using Harbinet.Multiplayer;

namespace Zivazo;

/// <summary>Another match with those players of the last one who want it.</summary>
public sealed class RematchOperation(IMultiplayer multiplayer, IGameSessionProvider sessionProvider, IGameSessionSetter sessionSetter)
    : LiveMatchOperation(sessionSetter)
{
    readonly IMultiplayer multiplayer = multiplayer ?? throw new ArgumentNullException(nameof(multiplayer));
    readonly IGameSessionProvider sessionProvider = sessionProvider ?? throw new ArgumentNullException(nameof(sessionProvider));

    public override string GetOperationTableRange() => "";

    protected override Task<IGameSession> Join(PromiseCancellationToken cancel, Action<IEnumerable<Participant?>> report) =>
        multiplayer.Rematch(
            sessionProvider.GameSession ?? throw new InvalidOperationException("There is no match to repeat."), cancel, report).AsTask();
}
