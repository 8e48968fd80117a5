using AIContract.Bots;
using AIDecisionTree.Core;
using AIDecisionTree.PKSimpleBot;
using AIDecisionTree.SimpleBot;
using GOAI.Bots;

namespace Harbinet.Zivazo.Bots;

/// <summary>A kind of computer player under the name by which the arena and the tests call it. A new kind is a new line here.</summary>
public sealed record BotFamily(string Name, Func<GameMode, IBot> Create)
{
    public static readonly IReadOnlyList<BotFamily> All =
    [
        new("dummy", _ => new DummyBot()),
        new("rule", RuleBot),
        new("table", ComputerPlayer.For),
        new("bidder", mode => new CompositeBot(RuleBot(mode), ContractBot(mode), RuleBot(mode))),
        new("goal", mode => WithRuleBids(mode, GoalBot(mode))),
        new("goal-bidder", mode => new CompositeBot(GoalBot(mode), ContractBot(mode), RuleBot(mode))),
        new("tree", mode => WithRuleBids(mode, TreeBot(mode, new PKSimpleMoveAITreeBuilder()))),
        new("tree-bidder", mode => new CompositeBot(TreeBot(mode, new PKSimpleMoveAITreeBuilder()), ContractBot(mode), RuleBot(mode))),
        new("fair-tree", mode => WithRuleBids(mode, TreeBot(mode, new SimpleMoveAITreeBuilder()))),
    ];

    /// <summary>
    /// A person who knows the game and sees no cards but their own. No table seats it: it tells how the company suits people.
    /// </summary>
    public static readonly BotFamily Person = new("person", mode => mode == GameMode.Zivazo
        ? new CompositeBot(TreeBot(mode, new SimpleMoveAITreeBuilder()), new OwnHandContractBot(), RuleBot(mode))
        : new CompositeBot(GoalBot(mode), ContractBot(mode), RuleBot(mode)));

    public static BotFamily Named(string name) =>
        All.FirstOrDefault(family => family.Name == name)
        ?? throw new ArgumentException(
            $"No bot family is called \"{name}\"; there are {string.Join(", ", All.Select(family => family.Name))}");

    public override string ToString() => Name;

    static IBot RuleBot(GameMode mode) => new BotSimpleAI(ScoreCalculatorFactory.GetScoreCalculator(mode));

    static IBot GoalBot(GameMode mode) => new GoalBot(ScoreCalculatorFactory.GetScoreCalculator(mode));

    static IBot ContractBot(GameMode mode) =>
        mode == GameMode.Zivazo ? new ZivazoTrumpStrengthContractBot(targetScore: 31) : new CoincheCoopContractBot();

    static IBot TreeBot(GameMode mode, IDecisionTreeBuilder<PlayCard> moves) =>
        new AITreeBot(moves, null, null, ScoreCalculatorFactory.GetScoreCalculator(mode));

    /// <summary>As at a real table, a bot that only plays cards leaves the bidding to another.</summary>
    static IBot WithRuleBids(GameMode mode, IBot cardPlayer) => new CompositeBot(cardPlayer, RuleBot(mode), RuleBot(mode));
}
