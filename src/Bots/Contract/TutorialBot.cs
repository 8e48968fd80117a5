/*
 * Answers for the seats of a guided game: proposals come from a fixed script for each mode, while
 * the card play fills in steps of TrickPlayer. Lead, FollowPlainSuit, HelpPartner and Overtrump
 * each offer a card or null, and FallbackMove chooses by points and suit length. Choices are
 * worked out anew from the GameState and the cards passed in, and the class adds no state of its
 * own besides the log. Leading and helping a partner read the contract without a null check, so it
 * must be set by then.
 */
namespace Harbinet.Zivazo.Core;

/// <summary>
/// Plays the tutorial's deal: its bids follow a script instead of the hand, it declares nothing, and its card play
/// is a shorter version of the rule bot's.
/// </summary>
public sealed class TutorialBot(IScoreCalculator scoreCalculator) : TrickPlayer(scoreCalculator)
{
    static readonly ILogger Log = LogManager.GetLogger<TutorialBot>();

    public override GameAction? GetDeclarations(int playerId, GameState gameState, IActionValidator actionValidator) => null;

    /// <summary>
    /// Both scripts decide by gameState.currentPlayerId but sign the proposal with the player
    /// argument, so the call fits only while that seat is on turn. Any other mode gets null, not an
    /// exception as from the contract bots.
    /// </summary>
    public override GameAction? CalculateContractProposal(
        int player, GameState gameState, IActionValidator actionValidator, int choosenCardID) =>
        gameState.gameMode switch
        {
            GameMode.Coinche => CalculateCoincheBestContract(player, gameState, actionValidator),
            GameMode.Zivazo => CalculateZivazoBestContract(player, gameState, actionValidator, choosenCardID),
            _ => null,
        };

    /// <summary>The learner's team takes the turned-up suit.</summary>
    public ContractProposalZivazo CalculateZivazoBestContract(
        int playerID, GameState gameState, IActionValidator actionValidator, int choosenCardID) =>
        new()
        {
            Subscriber = playerID,
            TargetScore = 0,
            Trump = GameUtils.GetCardById(choosenCardID).Suit,
            isPassed = gameState.currentPlayerId is not (0 or 2),
            CardId = choosenCardID,
        };

    /// <summary>The learner's seat bids a capot in hearts, everybody else passes.</summary>
    public GameAction CalculateCoincheBestContract(int playerID, GameState gameState, IActionValidator actionValidator) =>
        gameState.currentPlayerId == 0
            ? CreateValidCoincheContract(playerID, TargetScoreZivazoCoinche.Capot, SuitType.Hearts)
            : new JePasseContractCoinche { PlayerId = playerID };

    /// <summary>
    /// The bid isn't put to a validator here. The cast relies on ContractSuit and SuitType using
    /// the same numbers for the suits.
    /// </summary>
    public GameAction CreateValidCoincheContract(int playerId, TargetScoreZivazoCoinche targetScore, SuitType trump) =>
        new JePrendsContractCoinche { PlayerId = playerId, Value = targetScore, Trump = (ContractSuit)trump };

    protected override PlayCard? HelpPartner(
        int player, GameState gameState, IActionValidator actionValidator, PlayerHand hand, List<Card> played)
    {
        var led = LedSuit(gameState);
        var ledSuitRunsOut = AccountedFor(gameState, led, hand, played) > 6;
        // With seven or more cards of the led suit accounted for and trumps still out, a high card
        // of that suit could easily be trumped, so the search for one is skipped. FullHand serves
        // here as the number of cards in a suit.
        var trumpsStillOut = AccountedFor(gameState, gameState.contract!.Trump, hand, played) < FullHand;

        var candidate = ledSuitRunsOut && trumpsStillOut ? null : LookForMaxOnSameSuit(gameState, player, hand, actionValidator, led);
        if (candidate is not null && !CheckIfCardsOfTheLeadingSuitAreStillInGame(gameState, [], candidate))
            return candidate;

        // The card comes from another suit but is still measured against the led one: it is
        // offered only if no card of the led suit away from the table is worth more. Otherwise a
        // low trump is the last resort.
        candidate = LookForMaxPointsOnAnotherSuitNotTrump(gameState, player, hand, actionValidator, led);
        if (candidate is not null && !CheckIfCardsOfTheLeadingSuitAreStillInGame(gameState, [], candidate))
            return candidate;

        return LookForMinTrump(gameState, player, hand, actionValidator);
    }

    /// <summary>
    /// A null from the first search means that no top card of the suit is on offer, and only then
    /// is a trump spent, the lowest one.
    /// </summary>
    protected override PlayCard? FollowPlainSuit(
        int player, GameState gameState, IActionValidator actionValidator, PlayerHand hand, List<Card> played) =>
        LookIfAnyMaxOnSameSuit(player, gameState, actionValidator, hand) ?? LookForMinTrump(gameState, player, hand, actionValidator);

    /// <summary>
    /// The base class makes the choice; this override only logs it when there is one.
    /// </summary>
    public override PlayCard? Overtrump(GameState gameState, int playerID, PlayerHand playerHand, IActionValidator actionValidator)
    {
        var move = base.Overtrump(gameState, playerID, playerHand, actionValidator);
        if (move is not null)
            Log.Info("<color=yellow>OverTrump Move</color>{0}", playerID);
        return move;
    }

    /// <summary>
    /// Plain aces come second, so they are led only when DrawTrumps declines, which it does for the
    /// team that didn't take the contract.
    /// </summary>
    protected override PlayCard? Lead(
        int player, GameState gameState, IActionValidator actionValidator, PlayerHand hand, List<Card> played) =>
        DrawTrumps(player, gameState, actionValidator, hand, played) ?? LookForNotTrumpAces(gameState, player, hand, actionValidator);

    PlayCard? DrawTrumps(int player, GameState gameState, IActionValidator actionValidator, PlayerHand hand, List<Card> played)
    {
        LogTrumps(player, gameState, hand);

        // Once hand and played cards together hold all the trumps, nobody else has one left to
        // draw. The exception for a single card is there because that card has to be led anyway.
        var allTrumpsAccountedFor = AccountedFor(gameState, gameState.contract!.Trump, hand, played) == FullHand;
        if (!Seats.AreTeam(gameState.contract.Subscriber, player) || (allTrumpsAccountedFor && hand.cardList.Count > 1))
            return null;

        var candidate = LookForMaxTrump(gameState, player, hand, actionValidator);
        // A trump that a stronger one could still beat isn't led.
        if (candidate is null || !CheckIfIsTheStrongestTrump(gameState, played, candidate))
            return null;
        // A full hand means that this seat hasn't played yet. At that point only a trump worth 20
        // points or more is led, and anything less gives null, so that Lead goes on to the plain
        // aces.
        return hand.cardList.Count == FullHand && Points(gameState, candidate.SelectedCard) < 20 ? null : candidate;
    }

    /// <summary>True when a card of the led suit that isn't among the given ones is worth more than the candidate.</summary>
    public bool CheckIfCardsOfTheLeadingSuitAreStillInGame(GameState gameState, List<Card> cardsPlayedOfTheLeadingSuit, PlayCard candidate)
    {
        // The comparison is strict, so a card of equal worth doesn't count. Only the table and the
        // given list are left out: a card from an earlier trick still counts unless the caller
        // lists it.
        var points = Points(gameState, candidate.SelectedCard);
        var onTable = GetCardsOnTable(gameState);
        return gameState.allCards.Exists(card => card.Suit == gameState.CurrentSuit
            && Points(gameState, card) > points
            && !cardsPlayedOfTheLeadingSuit.Contains(card)
            && !onTable.Contains(card));
    }

    /// <summary>The lowest card of the longest suit as soon as one of the lowest cards is worthless, else the weakest card.</summary>
    public override PlayCard? FallbackMove(GameState gameState, int player, PlayerHand playerHand, IActionValidator actionValidator)
    {
        var lowest = LowestLegalCards(gameState, player, playerHand, actionValidator);
        // Entries of the array can be null, hence the check before the points are read. If each
        // lowest card costs points, suit length is ignored and the weakest one goes.
        if (!Array.Exists(lowest, card => card is not null && Points(gameState, card) == 0))
            return Play(gameState, player, actionValidator, Weakest(gameState, lowest));

        // ConvertAll keeps the null entries, so each id stays at the index of its card.
        var chosen = LookForCardWithMoreCardsOfTheSameSuit(gameState, playerHand, Array.ConvertAll(lowest, card => card?.Id));
        return CreateValidPlayCardAction(gameState, player, chosen, actionValidator);
    }

    /// <summary>
    /// Takes the first plain ten in the list. Find gives null when there is none, and that null
    /// goes on to Play.
    /// </summary>
    public PlayCard? LookForNotTrumpTens(GameState gameState, int playerID, PlayerHand playerHand, IActionValidator actionValidator) =>
        Play(gameState, playerID, actionValidator, gameState.GetCards(playerHand.cardList)
            .Find(card => card.Rank == CardRank.Ten && !IsTrump(gameState, card)));

    /// <summary>The lowest card of the longest suit, the last such suit in hand order.</summary>
    public PlayCard? LookForNotTrumpLowRank(GameState gameState, int playerID, PlayerHand playerHand, IActionValidator actionValidator)
    {
        // The sort is stable, which is what lets the last of several equally long suits win.
        // Within it the lowest rank counts, not the fewest points: of ten and jack, the ten is
        // taken. An empty hand yields null.
        var longest = gameState.GetCards(playerHand.cardList).GroupBy(card => card.Suit).OrderBy(suit => suit.Count()).LastOrDefault();
        return Play(gameState, playerID, actionValidator, longest?.MinBy(card => card.Rank));
    }

    /// <summary>
    /// Has no effect on the choice of a card, but it reads the contract and runs before DrawTrumps
    /// checks the team, so it needs a contract for either side.
    /// </summary>
    void LogTrumps(int player, GameState gameState, PlayerHand hand)
    {
        // A lookup gives an empty sequence for a missing key, so a team that hasn't discarded yet
        // counts as 0 instead of failing.
        var discards = gameState.gameTricks.SelectMany(trick => trick.Discards)
            .ToLookup(discard => Seats.AreTeam(discard.PlayerID, player));
        // The placeholders aren't in the order of the arguments: {4}, the other team's trumps, is
        // printed second but passed last. The empty list given to AccountedFor limits its count to
        // the hand.
        Log.Info("numberOfTrumpsPlayedMyTeam: {0} numberOfTrumpsPlayedOtherTeam: {4} numberOfTrumpsInMyHand:{1} "
            + "myTeamPlayedCardsCount:{2} otherTeamPlayedCardsCount:{3}",
            Trumps(true), AccountedFor(gameState, gameState.contract!.Trump, hand, []),
            discards[true].Count(), discards[false].Count(), Trumps(false));

        int Trumps(bool mine) => discards[mine].Count(discard => IsTrump(gameState, discard.card!));
    }
}
