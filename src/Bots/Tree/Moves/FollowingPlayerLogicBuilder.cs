using static AIDecisionTree.Core.DecisionNode<Harbinet.Zivazo.Core.DataModel.PlayCard>;

namespace AIDecisionTree.Core;

/// <summary>How to follow: feed a trick that the partner is winning, beat or trump one that an opponent is.</summary>
public abstract class FollowingPlayerLogicBuilder(CardKnowledge knowledge) : IDecisionTreeBuilder<PlayCard>
{
    public DecisionNode<PlayCard> Build(GameContext context) => FollowingPlayerLogic();

    public DecisionNode<PlayCard> FollowingPlayerLogic() =>
        If("IsTeammateWinning", context => context.IsTeammateWinning())
            .Then(TeammateWinningLogic())
            .Else(OpponentWinningLogic());

    public DecisionNode<PlayCard> TeammateWinningLogic() =>
        If("HasMaxOnSameSuit", context => MaxOnSameSuit(context) is not null)
            .Then(If("IsLastPlayer", context => context.IsLastPlayerInTrick())
                .Then(new Do<PlayCard>(
                    context => IfSafe(context, context.ApplyTrumpConservation(MaxOnSameSuit(context))) ?? TryAlternativeSupport(context),
                    "PlayMaxCardSafely"))
                .Else(new Do<PlayCard>(
                    context => IfSafe(context, context.ApplyTrumpConservation(MaxOnSameSuit(context))) is { } card
                        && IsSafeFromOpponentThreats(context, card) ? card : TryAlternativeSupport(context),
                    "CheckSafetyThenPlay")))
            .Else(new Do<PlayCard>(TryAlternativeSupport, "AlternativeSupport"));

    public DecisionNode<PlayCard> OpponentWinningLogic() =>
        If("DidOpponentPlayTrump", context => context.DidOpponentPlayTrump())
            .Then(OpponentTrumpedLogic())
            .Else(OpponentNoTrumpLogic());

    public DecisionNode<PlayCard> OpponentTrumpedLogic() =>
        If("IsLastPlayerInTrumpTrick",
            context => context.IsLastPlayerInTrick() && context.GameState.CurrentSuit == context.GameState.contract!.Trump)
            .Then(new Do<PlayCard>(
                context => context.ApplyTrumpConservation(GetMinimalOvertrumpForLastPlayer(context)), "MinimalOvertrumpLastPlayer"))
            .Else(new Do<PlayCard>(StandardOvertrump, "StandardOvertrumpLogic"));

    public DecisionNode<PlayCard> OpponentNoTrumpLogic() => new Do<PlayCard>(
        context => IfSafe(context, context.ApplyTrumpConservation(
            context.GameState.LookIfAnyMaxOnSameSuit(context.PlayerId, context.ActionValidator, context.ScoreCalculator)))
            ?? MinTrumpOrFallback(context),
        "BeatOrTrump");

    public bool ValidateCardSafety(GameContext context, PlayCard? playCard) =>
        playCard is not null
        && (!context.IsTeammateWinning() || knowledge.IsSafeOnTeammatesTrick(context, playCard))
        && !knowledge.CanBeBeatenInSuit(context, playCard);

    public static bool IsSafeFromOpponentThreats(GameContext context, PlayCard? playCard) =>
        playCard is not null && !context.DidOpponentPlayTrump();

    /// <summary>Points from another suit for the partner's trick, else the lowest trump, else the cheapest card.</summary>
    public PlayCard? TryAlternativeSupport(GameContext context)
    {
        if (context.GameState.CurrentSuit is not { } ledSuit)
            return context.FallbackMove();
        var points = context.ApplyTrumpConservation(
            context.GameState.LookForMaxPointsOnAnotherSuitNotTrump(context.PlayerId, context.ActionValidator, ledSuit));
        return points is not null && (context.IsLastPlayerInTrick() || ValidateCardSafety(context, points))
            ? points
            : MinTrumpOrFallback(context);
    }

    /// <summary>The lowest trump worth more points than the best one on the table. Sevens and eights never are.</summary>
    public static PlayCard? GetMinimalOvertrumpForLastPlayer(GameContext context)
    {
        var gameState = context.GameState;
        var trump = gameState.contract!.Trump;
        int Points(Card card) => context.ScoreCalculator.GetCardScore(card, gameState.contract!);

        var own = ZivazoComparableCard.GetComparableCardsFromCardList(
                context.GetPlayerHand().cardList, gameState.contract!, gameState.gameMode, context.WinningSuit)
            .FindAll(candidate => candidate.card.Suit == trump);
        if (own.Count == 0)
            return context.FallbackMove();

        var top = gameState.GetCardsOnTable().FindAll(card => card.Suit == trump).MaxBy(Points);
        var overtrump = top is null ? null : own.Order()
            .Where(candidate => Points(candidate.card) > Points(top))
            .Select(candidate => context.CreateValidPlayCardAction(candidate.card.Id))
            .FirstOrDefault(move => move is not null);
        return overtrump ?? MinTrump(context) ?? context.FallbackMove();
    }

    PlayCard? StandardOvertrump(GameContext context)
    {
        var overtrump = context.ApplyTrumpConservation(
            context.GameState.Overtrump(context.PlayerId, context.ActionValidator, context.ScoreCalculator));
        return knowledge.IsBestTrump(context, overtrump) ? overtrump : MinTrumpOrFallback(context);
    }

    PlayCard? IfSafe(GameContext context, PlayCard? playCard) => ValidateCardSafety(context, playCard) ? playCard : null;

    static PlayCard? MinTrumpOrFallback(GameContext context) =>
        context.ApplyTrumpConservation(MinTrump(context)) ?? context.FallbackMove();

    static PlayCard? MinTrump(GameContext context) =>
        context.GameState.LookForMinTrump(context.PlayerId, context.ActionValidator, context.ScoreCalculator);

    static PlayCard? MaxOnSameSuit(GameContext context) =>
        context.GameState.LookForMaxOnSameSuit(context.PlayerId, context.ActionValidator, context.ScoreCalculator);
}
