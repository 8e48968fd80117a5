using static AIDecisionTree.Core.DecisionNode<Harbinet.Zivazo.Core.DataModel.PlayCard>;

namespace AIDecisionTree.Core;

/// <summary>The card-play tree: one branch for the player who leads the trick, one for those who follow.</summary>
public abstract class MoveTreeBuilder(FirstPlayerLogicBuilder leading, FollowingPlayerLogicBuilder following)
    : IDecisionTreeBuilder<PlayCard>
{
    public DecisionNode<PlayCard> Build(GameContext context) =>
        If("IsFirstToPlay", play => play.GameState.CurrentSuit is null)
            .Then(leading.FirstPlayerLogic())
            .Else(following.FollowingPlayerLogic());
}
