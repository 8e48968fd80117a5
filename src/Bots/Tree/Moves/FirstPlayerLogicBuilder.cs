/*
 * Builds the decision tree that picks the card to lead. While opponents may hold trumps, the
 * taker's side tries its highest trump; all other cases, and a trump that fails a test, end in the
 * plain-suit chain. That chain tries candidates in a fixed order and moves on when one comes back
 * null. The knowledge object decides whether trumps count as finished, and whether a candidate is
 * safe or should be saved, so the same tree serves bots that infer and bots that see all hands.
 */
using static AIDecisionTree.Core.DecisionNode<Harbinet.Zivazo.Core.DataModel.PlayCard>;

namespace AIDecisionTree.Core;

/// <summary>How to lead: the taker's side draws trumps while it holds the best one, then plain suits are judged.</summary>
public abstract class FirstPlayerLogicBuilder(CardKnowledge knowledge) : IDecisionTreeBuilder<PlayCard>
{
    /// <summary>
    /// Kept out of both searches for a lesser card, so that neither gives away an ace or a ten.
    /// </summary>
    static readonly List<CardRank> AcesAndTens = [CardRank.Ace, CardRank.Ten];

    /// <summary>
    /// The context is not needed here: the nodes read it only when the tree is executed.
    /// </summary>
    public DecisionNode<PlayCard> Build(GameContext context) => FirstPlayerLogic();

    public DecisionNode<PlayCard> FirstPlayerLogic() =>
        // True while an opponent may still hold trumps, despite the name that the decision log knows it by.
        If("CheckOpponentsFinishedTrumps", context => !knowledge.OpponentsFinishedTrumps(context))
            .Then(If("IsTeamSubscriber", context => context.IsTeamSubscriber())
                .Then(TrumpPlayDecisionChain())
                .Else(NonTrumpDecisionChain()))
            .Else(NonTrumpDecisionChain());

    /// <summary>
    /// The nesting matters: the inner nodes use the highest trump without a null check because the
    /// first test has proved that there is one. On the first trick it must also score above 19,
    /// which only the jack does with 20; the nine, at 14, sends the decision to the plain suits. On
    /// later tricks being the strongest is enough.
    /// </summary>
    public DecisionNode<PlayCard> TrumpPlayDecisionChain() =>
        If("HasMaxTrump", context => MaxTrump(context) is not null)
            .Then(If("IsStrongestTrump", context => IsStrongestTrump(context, MaxTrump(context)!))
                .Then(If("IsFirstTrick", context => context.IsFirstTrick())
                    .Then(If("TrumpScoreGE20", context => context.GameState.GetTrumpScore(MaxTrump(context)!) > 19)
                        .Then(PlayMaxTrumpWithValidation())
                        .Else(NonTrumpDecisionChain()))
                    .Else(PlayMaxTrumpWithValidation()))
                .Else(NonTrumpDecisionChain()))
            .Else(NonTrumpDecisionChain());

    /// <summary>
    /// The fallback covers two cases: no plain ace to play, and an ace that trump conservation
    /// turned down.
    /// </summary>
    public DecisionNode<PlayCard> NonTrumpDecisionChain() =>
        If("HasPreviousCards", context => context.GetPlayedCards().Count > 0)
            .Then(StrongestCardDecisionChain())
            .Else(new Do<PlayCard>(
                context => context.ApplyTrumpConservation(NonTrumpAce(context)) ?? context.FallbackMove(),
                "LookForNotTrumpAcesOrFallback"));

    /// <summary>
    /// Each test runs the full search, safety and conservation checks included, and its action runs
    /// it again for the card. The two agree because the analysis leaves the state alone. A
    /// candidate that is turned down counts as absent, so the next branch gets its chance.
    /// </summary>
    public DecisionNode<PlayCard> StrongestCardDecisionChain() =>
        If("HasStrongestCardWithLessCards", context => TryStrongestCardWithLessCards(context, context.GetPlayedCards()) is not null)
            .Then(new Do<PlayCard>(
                context => TryStrongestCardWithLessCards(context, context.GetPlayedCards()), "PlayStrongestCardWithLessCards"))
            .Else(If("HasSuitAnalysisCard", context => AnalyzeSuitRoundsAndPlay(context) is not null)
                .Then(new Do<PlayCard>(AnalyzeSuitRoundsAndPlay, "PlaySuitAnalysisCard"))
                .Else(If("HasNonTrumpAce", context => NonTrumpAce(context) is not null)
                    .Then(new Do<PlayCard>(context => context.ApplyTrumpConservation(NonTrumpAce(context)), "PlayNonTrumpAce"))
                    .Else(new Do<PlayCard>(context => context.FallbackMove(), "FallbackMove"))));

    /// <summary>The highest card below the ten of the plain suit that is running out, if nothing of that suit is against it.</summary>
    public PlayCard? TryStrongestCardWithLessCards(GameContext context, List<Card> playedCards)
    {
        var gameState = context.GameState;
        var strongest = gameState.GetStrongestCardsInHand(playedCards, context.GetPlayerHand(), AcesAndTens);
        var found = gameState.LookForStrongestCardWithLessCards(
            context.PlayerId, strongest, gameState.GetPlayedCardsCounters(playedCards), context.ActionValidator);
        if (found is null)
            return null;
        var suit = GameUtils.GetCardById(found.SelectedCard).Suit;
        // Only played cards of the candidate's own suit are passed on. A null verdict runs on
        // through the conservation step, which accepts null.
        var safe = knowledge.IfSafeToLead(context, found, playedCards.FindAll(card => card.Suit == suit));
        return knowledge.ConserveTrump(context, safe);
    }

    /// <summary>
    /// After several rounds: a single card that has outlived its ace, else a low card of a suit that has gone round.
    /// </summary>
    public PlayCard? AnalyzeSuitRoundsAndPlay(GameContext context)
    {
        var (singleCardSuits, suits) = context.GameState.AnalyzeSuitRounds(context.PlayerId, context.WinningSuit);
        var hand = ZivazoComparableCard.GetComparableCardsFromCardList(
            context.GetPlayerHand().cardList, context.GameState.contract!, context.GameState.gameMode, context.WinningSuit);

        Func<SuitType, int?> pick;
        // Single-card suits take precedence: if clubs is one and hearts has merely gone round,
        // hearts yields nothing. The second list counts only when the first is empty.
        if (singleCardSuits.Count > 0)
        {
            // A single card that is itself the ace is filtered out, so its suit offers no card.
            var candidates = hand.FindAll(candidate => candidate.card.Rank != CardRank.Ace);
            pick = suit => singleCardSuits.Contains(suit) ? GetMaxCardFromFilteredList(candidates, suit) : null;
        }
        else
        {
            var candidates = hand.FindAll(candidate => !AcesAndTens.Contains(candidate.card.Rank));
            pick = suit => suits.Contains(suit) ? GetMinCardFromFilteredList(candidates, suit) : null;
        }

        // The four ids share one type and are matched by position, so the compiler would not
        // notice two suits being swapped. A suit without a candidate passes null.
        var cardId = context.GameState.LookForCardWithMoreCards(context.GetPlayerHand(),
            pick(SuitType.Hearts), pick(SuitType.Diamonds), pick(SuitType.Clubs), pick(SuitType.Spades));
        // An id of -1 stands for no card and must be caught before a play is built from it.
        return cardId == -1 ? null : knowledge.ConserveTrump(context, context.CreateValidPlayCardAction(cardId));
    }

    /// <summary>
    /// Max over an empty sequence of objects gives null instead of throwing, so a suit with no
    /// cards left yields null. The order is that of the comparable cards, which were built with the
    /// contract in view.
    /// </summary>
    public static int? GetMaxCardFromFilteredList(List<ZivazoComparableCard> filteredCards, SuitType suit) =>
        filteredCards.Where(candidate => candidate.card.Suit == suit).Max()?.card.Id;

    public static int? GetMinCardFromFilteredList(List<ZivazoComparableCard> filteredCards, SuitType suit) =>
        filteredCards.Where(candidate => candidate.card.Suit == suit).Min()?.card.Id;

    Do<PlayCard> PlayMaxTrumpWithValidation() =>
        new(context => knowledge.ConserveTrump(context, MaxTrump(context)), "PlayMaxTrumpWithValidation");

    static PlayCard? MaxTrump(GameContext context) =>
        context.GameState.LookForMaxTrump(context.PlayerId, context.ActionValidator, context.ScoreCalculator);

    /// <summary>
    /// Judged from the cards already played, whichever kind of knowledge the builder was given.
    /// </summary>
    static bool IsStrongestTrump(GameContext context, PlayCard trump) =>
        context.GameState.CheckIfIsTheStrongestTrump(context.GetPlayedCards(), trump, context.ScoreCalculator);

    static PlayCard? NonTrumpAce(GameContext context) =>
        context.GameState.LookForNotTrumpAces(context.PlayerId, context.ActionValidator);
}
