using AIDecisionTree.Core;

namespace AIDecisionTree.PKSimpleBot;

/// <summary>The card-play tree of a bot that sees all four hands.</summary>
public sealed class PKSimpleMoveAITreeBuilder()
    : MoveTreeBuilder(new PKSimpleMoveFirstPlayerLogicBuilder(), new PKSimpleMoveFollowingPlayerLogicBuilder());

public sealed class PKSimpleMoveFirstPlayerLogicBuilder() : FirstPlayerLogicBuilder(new PerfectKnowledge());

public sealed class PKSimpleMoveFollowingPlayerLogicBuilder() : FollowingPlayerLogicBuilder(new PerfectKnowledge());
