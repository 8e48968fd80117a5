using AIDecisionTree.Core;

namespace AIDecisionTree.SimpleBot;

/// <summary>The card-play tree of a bot that knows what a person at the table would.</summary>
public sealed class SimpleMoveAITreeBuilder()
    : MoveTreeBuilder(new SimpleMoveFirstPlayerLogicBuilder(), new SimpleMoveFollowingPlayerLogicBuilder());

public sealed class SimpleMoveFirstPlayerLogicBuilder() : FirstPlayerLogicBuilder(new InferredKnowledge());

public sealed class SimpleMoveFollowingPlayerLogicBuilder() : FollowingPlayerLogicBuilder(new InferredKnowledge());
