using Harbinet.Zivazo.Core;
using Harbinet.Zivazo.Core.DataModel;
using static AIDecisionTree.Core.DecisionNode<Harbinet.Zivazo.Core.DataModel.GameAction>;

namespace AIDecisionTree.Core;

/// <summary>
/// The bidding tree. Zivazo takes the turned-up suit in the first turn or names another in the second; Coinche bids
/// the best contract that reaches the next level. How a hand is judged is up to the builder.
/// </summary>
public abstract class ContractTreeBuilder : IDecisionTreeBuilder<GameAction>
{
    public DecisionNode<GameAction> Build(GameContext context) =>
        If("IsZivazoMode", bid => bid.GameState.gameMode == GameMode.Zivazo)
            .Then(ZivazoContractLogic())
            .Else(CoincheContractLogic());

    public DecisionNode<GameAction> ZivazoContractLogic() =>
        If("IsFirstTurnForContractProposal", context => context.IsFirstTurnForContractProposal())
            .Then(FirstTurnContractEvaluation())
            .Else(SecondTurnContractEvaluation());

    public DecisionNode<GameAction> FirstTurnContractEvaluation() => new Do<GameAction>(context =>
    {
        var suit = context.GetChosenCard().Suit;
        return context.CreateContractProposal(!ShouldTake(context, suit, context.GetPlayerHandWithChosenCard()), suit);
    }, "EvaluateFirstTurnContract");

    public DecisionNode<GameAction> SecondTurnContractEvaluation() => new Do<GameAction>(context =>
    {
        var turnedUp = context.GetChosenCard().Suit;
        var hand = context.GetPlayerHandWithChosenCard();
        foreach (var suit in Seats.Suits)
        {
            if (suit != turnedUp && ShouldTake(context, suit, hand))
                return context.CreateContractProposal(false, suit);
        }

        return context.CreateContractProposal(true, SuitType.Spades);
    }, "EvaluateSecondTurnContract");

    public DecisionNode<GameAction> CoincheContractLogic() =>
        If("ValidateChosenCardId", context => context.ChosenCardId != -1)
            .Then(EvaluateCoincheContract())
            .Else(new Do<GameAction>(context => context.CreatePassContract(), "PassInvalidCard"));

    public DecisionNode<GameAction> EvaluateCoincheContract() => new Do<GameAction>(context =>
    {
        var next = context.GetNextContractScore();
        return next != TargetScoreZivazoCoinche.General
            && BestBid(context, context.GetPlayerHandForCoinche()) is { } best && best.Value >= next
            ? best
            : context.CreatePassContract();
    }, "EvaluateCoincheContract");

    protected abstract bool ShouldTake(GameContext context, SuitType trump, List<Card> hand);

    protected abstract JePrendsContractCoinche? BestBid(GameContext context, List<Card> hand);

    /// <summary>The highest of the bids without trumps, with every suit as trump and in one suit; the later of equal ones.</summary>
    protected static JePrendsContractCoinche? BestOf(
        JePrendsContractCoinche? noTrump, JePrendsContractCoinche? allTrump, JePrendsContractCoinche? oneSuit) =>
        GameStateExtensions.ChooseCoincheContract(GameStateExtensions.ChooseCoincheContract(noTrump, allTrump), oneSuit);
}
