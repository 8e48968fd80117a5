using Harbinet.Foundation.Async;
using Harbinet.Multiplayer;
using Harbinet.Zivazo.Core.DataModel;

namespace Zivazo;

/// <summary>A live match of the player and three computers. It can't be cancelled.</summary>
public sealed class SinglePlayerMatchOperation(
    IMultiplayerAsync multiplayer, IGameSessionSetter sessionSetter, GameMode gameVariant, string tableRange, string tableShortCode)
    : LiveMatchOperation(sessionSetter)
{
    readonly IMultiplayerAsync multiplayer = multiplayer ?? throw new ArgumentNullException(nameof(multiplayer));

    public override string GetOperationTableRange() => tableRange;

    protected override Task<IGameSession> Join(PromiseCancellationToken cancel, Action<IEnumerable<Participant?>> report) =>
        multiplayer.StartSinglePlayerMatch(new ZivazoMatchArgs(gameVariant, tableRange, blockUsers: false, tableShortCode, players: null));
}
