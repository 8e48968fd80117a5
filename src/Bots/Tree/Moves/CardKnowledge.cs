namespace AIDecisionTree.Core;

/// <summary>
/// The six questions to which a card-play tree gets different answers depending on whether it may read the other
/// players' hands.
/// </summary>
public abstract class CardKnowledge
{
    public abstract bool OpponentsFinishedTrumps(GameContext context);

    /// <summary>The card, unless it is a trump that needn't be spent any more.</summary>
    public abstract PlayCard? ConserveTrump(GameContext context, PlayCard? playCard);

    /// <summary>The card, unless a higher one of its suit is against it.</summary>
    public abstract PlayCard? IfSafeToLead(GameContext context, PlayCard playCard, List<Card> playedOfSuit);

    public abstract bool IsSafeOnTeammatesTrick(GameContext context, PlayCard playCard);

    public abstract bool CanBeBeatenInSuit(GameContext context, PlayCard playCard);

    public abstract bool IsBestTrump(GameContext context, PlayCard? playCard);
}

/// <summary>Infers from the tricks already played, as a person would.</summary>
public sealed class InferredKnowledge : CardKnowledge
{
    public override bool OpponentsFinishedTrumps(GameContext context) =>
        context.GameState.CheckIfOpponentsFinishedTrumps(context.PlayerId);

    public override PlayCard? ConserveTrump(GameContext context, PlayCard? playCard) =>
        context.GameState.ValidateWithTrumpConservation(playCard, context.PlayerId);

    public override PlayCard? IfSafeToLead(GameContext context, PlayCard playCard, List<Card> playedOfSuit) =>
        context.GameState.ValidateWithLeadingSuitSafety(playCard, playedOfSuit, context.PlayerId, context.ScoreCalculator);

    public override bool IsSafeOnTeammatesTrick(GameContext context, PlayCard playCard) =>
        context.GameState.ValidateTeammateWinningSafety(playCard, context.PlayerId);

    public override bool CanBeBeatenInSuit(GameContext context, PlayCard playCard) =>
        context.GameState.AreCardsOfLeadingSuitStillInGame(context.GetPlayedCards(), playCard, context.PlayerId);

    public override bool IsBestTrump(GameContext context, PlayCard? playCard) =>
        context.GameState.ImPlayingTheBestTrump(playCard, context.GetPlayedCards());
}

/// <summary>Looks into the other players' hands.</summary>
public sealed class PerfectKnowledge : CardKnowledge
{
    public override bool OpponentsFinishedTrumps(GameContext context) =>
        context.GameState.PKCheckIfOpponentsFinishedTrumps(context.PlayerId);

    public override PlayCard? ConserveTrump(GameContext context, PlayCard? playCard) =>
        context.GameState.PKValidateWithTrumpConservation(playCard, context.PlayerId);

    public override PlayCard? IfSafeToLead(GameContext context, PlayCard playCard, List<Card> playedOfSuit) =>
        context.GameState.PKValidateWithLeadingSuitSafety(playCard, playedOfSuit, context.PlayerId);

    public override bool IsSafeOnTeammatesTrick(GameContext context, PlayCard playCard) =>
        context.GameState.PKValidateTeammateWinningSafety(playCard, context.PlayerId);

    public override bool CanBeBeatenInSuit(GameContext context, PlayCard playCard) =>
        context.GameState.PKAreCardsOfLeadingSuitStillInGame(context.GetPlayedCards(), playCard, context.PlayerId);

    public override bool IsBestTrump(GameContext context, PlayCard? playCard) =>
        context.GameState.PKImPlayingTheBestTrump(playCard, context.GetPlayedCards());
}
