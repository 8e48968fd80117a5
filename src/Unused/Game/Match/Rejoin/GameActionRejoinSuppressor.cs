using Harbinet.Rules;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;

namespace Zivazo;

/// <summary>A move that is carried out unseen: the game reports the given changes in place of the move's own.</summary>
public sealed class GameActionRejoinSuppressor(GameAction? inner) : GameAction
{
    readonly List<IGameStateChange> states = [];

    public void AddStates(IEnumerable<IGameStateChange> changes) => states.AddRange(changes);

    public override T Accept<T>(IActionVisitor<T> visitor, GameState gameState)
    {
        var answer = inner is null ? default : inner.Accept(visitor, gameState);
        if (states is T substitute)
            return substitute;
        if (inner is not null)
            return answer!;
        return ActionValidity.Ok is T ok ? ok : throw new NotSupportedException($"Unsupported type {typeof(T).FullName}");
    }
}
