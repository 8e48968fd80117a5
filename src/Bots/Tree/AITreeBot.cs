/*
 * Answers the three questions a bot is asked, each through its own optional tree builder: which
 * card to play, what to bid and what to declare. The public methods differ only in the builder,
 * the last resort and the chosen card id they supply. Each wraps the question in a new GameContext
 * and leaves the rest to Decide, which builds, runs, checks and logs. A builder may be null as
 * long as its question is not asked, since its absence is noticed only then, by an exception.
 */
namespace AIDecisionTree.Core;

/// <summary>
/// Decides by a tree that it has built anew for each decision. Whatever the tree says, the answer is a legal move
/// when there is one: a card the rules refuse gives way to the fallback move, a bid they refuse to a pass.
/// </summary>
public sealed class AITreeBot(
    IDecisionTreeBuilder<PlayCard>? moveDecisionTreeBuilder,
    IDecisionTreeBuilder<GameAction>? contractDecisionTreeBuilder,
    IDecisionTreeBuilder<GameAction>? declarationDecisionTreeBuilder,
    IScoreCalculator scoreCalculator) : IBot
{
    static readonly ILogger Log = LogManager.GetLogger<AITreeBot>();

    readonly IDecisionTreeBuilder<PlayCard>? _moveDecisionTreeBuilder = moveDecisionTreeBuilder;
    readonly IDecisionTreeBuilder<GameAction>? _contractDecisionTreeBuilder = contractDecisionTreeBuilder;
    readonly IDecisionTreeBuilder<GameAction>? _declarationDecisionTreeBuilder = declarationDecisionTreeBuilder;
    readonly IScoreCalculator _scoreCalculator = scoreCalculator;

    public GameAction? CalculateMove(int player, GameState gameState, IActionValidator actionValidator)
    {
        var builder = _moveDecisionTreeBuilder
            ?? throw new InvalidOperationException("No decision tree set for move calculation.");
        return Decide(builder, new Do<PlayCard>(context => context.FallbackMove(), "FallbackMove"),
            new GameContext(player, gameState, actionValidator, _scoreCalculator, -1), "Player {0} decision path: {1}");
    }

    public GameAction? CalculateContractProposal(int player, GameState gameState, IActionValidator actionValidator, int choosenCardID)
    {
        var builder = _contractDecisionTreeBuilder
            ?? throw new InvalidOperationException("No decision tree set for contract proposal calculation.");
        return Decide(builder, new Do<GameAction>(Pass, "Pass"),
            new GameContext(player, gameState, actionValidator, _scoreCalculator, choosenCardID), "Player {0} contract decision path: {1}");
    }

    public GameAction? GetDeclarations(int playerId, GameState gameState, IActionValidator actionValidator)
    {
        var builder = _declarationDecisionTreeBuilder
            ?? throw new InvalidOperationException("No decision tree set for declaration calculation.");
        // With no last resort, Decide returns what the tree yields unchecked, and null stays null.
        return Decide(builder, null,
            new GameContext(playerId, gameState, actionValidator, _scoreCalculator, -1), "Player {0} declarations decision path: {1}");
    }

    static T? Decide<T>(IDecisionTreeBuilder<T> builder, Do<T>? lastResort, GameContext context, string logFormat) where T : GameAction
    {
        var result = builder.Build(context).Execute(context);
        // A null result also ends here, because null?.Accept gives null, which differs from Ok.
        // The last resort's own answer is not validated again.
        if (lastResort is not null && result?.Accept(context.ActionValidator, context.GameState) != ActionValidity.Ok)
            result = lastResort.Execute(context);
        // Logged after the last resort has run, so the path covers whatever that step adds to the
        // context's log.
        Log.Info(logFormat, context.PlayerId, new LazyPrint(() => string.Join(" → ", context.DecisionLog)));
        return result;
    }

    /// <summary>
    /// In GameMode.Zivazo a pass is itself a contract proposal, so it carries a suit; the other
    /// modes have a separate pass action.
    /// </summary>
    static GameAction Pass(GameContext context) => context.GameState.gameMode == GameMode.Zivazo
        ? context.CreateContractProposal(true, SuitType.Spades)
        : context.CreatePassContract();
}
