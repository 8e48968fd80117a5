/*
 * Chooses a card by letting a CardEvaluator add up eight weighted goals. The constructor sets up
 * the goals once; CalculateMove builds a fresh Context, asks for the best card and wraps its id in
 * a PlayCard. The evaluator and its logger hold the decision in progress, so one bot instance must
 * not work out two moves at the same time.
 */
using GOAI.Bots.Goals;
using GOAI.Core;

namespace GOAI.Bots;

/// <summary>Plays the card that serves its eight goals best. It neither bids nor declares: other bots do that.</summary>
public sealed class GoalBot : IBot
{
    static readonly ILogger Log = LogManager.GetLogger<GoalBot>();

    readonly IScoreCalculator _scoreCalculator;
    readonly CardEvaluator _cardEvaluator;

    public GoalBot(IScoreCalculator scoreCalculator)
    {
        _scoreCalculator = scoreCalculator;
        _cardEvaluator = new CardEvaluator(new PlayLogger());
        // The forced-card goal has to come first: with one valid card it scores 1000 × 1 and ends
        // the loop before another goal is asked. The goals after it simply add to the sum, the
        // last with a tiny weight.
        _cardEvaluator
            .AddGoal(new OnlyOneValidCardGoal())
            .AddGoal(new WinTrickGoal())
            .AddGoal(new VoidingSuitGoal())
            .AddGoal(new FeedPartnerWithPointsGoal())
            .AddGoal(new SupportPartnerControlGoal())
            .AddGoal(new PreserveTrumpGoal())
            .AddGoal(new MinimizeLossPointsGoal())
            .AddGoal(new PlayLowestCardGoal());
    }

    /// <summary>What each goal said about each card of the latest decision.</summary>
    public ChoiceLogger<Card> Logger => _cardEvaluator.Logger;

    public GameAction? CalculateMove(int player, GameState gameState, IActionValidator actionValidator)
    {
        var context = new Context(player, gameState, actionValidator, _scoreCalculator, -1);
        // With no valid card the evaluator has nothing to compare and returns null.
        if (_cardEvaluator.EvaluateBest(context) is not { } best)
        {
            Log.Error("The goal bot found no card that player {0} may play. Hand: {1}", player, gameState.players[player].Hand);
            return null;
        }

        InferenceDebugger.DisplayComprehensiveBotAnalysis(context, best, Logger,
            $"GoalBot Player {player} - Complete Decision Analysis");
        return new PlayCard { PlayerId = player, SelectedCard = best.Id };
    }

    public GameAction? CalculateContractProposal(int player, GameState gameState, IActionValidator actionValidator, int choosenCardID) =>
        throw new NotImplementedException("The goal bot plays cards only; a contract bot makes its bids.");

    public GameAction? GetDeclarations(int playerId, GameState gameState, IActionValidator actionValidator) =>
        throw new NotImplementedException("The goal bot plays cards only; another bot makes its declarations.");
}
