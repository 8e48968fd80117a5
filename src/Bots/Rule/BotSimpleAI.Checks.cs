namespace Harbinet.Zivazo.Core;

public sealed partial class BotSimpleAI
{
    /// <summary>True when a card of the suit that nobody has seen yet is worth more than the candidate and the partner's card.</summary>
    public bool CheckIfCardsOfTheLeadingSuitAreStillInGame(
        GameState gameState, List<Card> playedCardsOfSuit, int playerId, PlayCard candidate)
    {
        if (gameState.ClosesRound(playerId))
            return false;

        var card = GameUtils.GetCardById(candidate.SelectedCard);
        var suit = gameState.CurrentSuit is null ? card.Suit : LedSuit(gameState);
        var partnersCard = gameState.TableCardOf(Seats.PartnerOf(candidate.PlayerId));
        var toBeat = Math.Max(Points(gameState, card), Points(gameState, partnersCard));

        var onTable = GetCardsOnTable(gameState);
        return gameState.allCards.Exists(unseen => unseen.Suit == suit
            && Points(gameState, unseen) > toBeat
            && unseen != card
            && !playedCardsOfSuit.Contains(unseen)
            && !onTable.Contains(unseen));
    }

    /// <summary>True once both opponents failed to follow a lead of this team and didn't trump it either.</summary>
    public bool CheckIfOpponentsFinishedTrumps(GameState gameState, int playerId) =>
        gameState.gameTricks.Exists(trick =>
        {
            var led = trick.Discards[0];
            return Seats.AreTeam(led.PlayerID, playerId) && Discarded(trick.Discards[1]) && Discarded(trick.Discards[3]);

            bool Discarded(Discard answer) => answer.card!.Suit != led.card!.Suit && !IsTrump(gameState, answer.card);
        });

    /// <summary>For each suit the hand's best card outside the excluded ranks, when it is a jack or nothing left can beat it.</summary>
    public List<Card> GetStrongestCardsInHand(
        GameState gameState, List<Card> playedCards, PlayerHand playerHand, params CardRank[] excludedRanks)
    {
        var cards = Comparable(gameState, playerHand);
        cards.RemoveAll(comparable => excludedRanks.Contains(comparable.card.Rank));

        var strongest = new List<Card>();
        foreach (var suit in Seats.Suits)
        {
            if (GetMaxCardInHandOnASuit(cards, suit) is not { } id)
                continue;
            var card = GameUtils.GetCardById(id);
            if (card.Rank == CardRank.Jack || HigherCardsArePlayed(gameState, suit, card, playedCards))
                strongest.Add(card);
        }

        return strongest;
    }

    /// <summary>Of the strongest cards, the one whose suit has been played most; the earlier suit on equal counts.</summary>
    public PlayCard? LookForStrongestCardWithLessCardsOfTheSameSuitInHand(
        int player, GameState gameState, IActionValidator actionValidator, List<Card> strongestCards, List<Card> playedCards)
    {
        var (candidate, mostPlayed) = ((PlayCard?)null, 0);
        foreach (var card in strongestCards)
        {
            var played = OfSuit(playedCards, card.Suit).Count;
            if (candidate is null || played > mostPlayed)
                (candidate, mostPlayed) = (CreateValidPlayCardAction(gameState, player, card.Id, actionValidator), played);
        }

        return candidate;
    }

    /// <summary>Drops a trump lead once the opponents have no trumps to draw.</summary>
    public PlayCard? EvaluateIfPlayATrump(GameState gameState, PlayCard? playCard, bool opponentsHaveFinishedTrumps) =>
        playCard is not null && opponentsHaveFinishedTrumps && IsTrump(gameState, playCard) ? null : playCard;

    public int? GetMaxCardInHandOnASuit(List<ZivazoComparableCard> comparableCardsInHand, SuitType suit) =>
        comparableCardsInHand.Where(comparable => comparable.card.Suit == suit).Max()?.card.Id;

    public int? GetMinCardInHandOnASuit(List<ZivazoComparableCard> comparableCardsInHand, SuitType suit) =>
        comparableCardsInHand.Where(comparable => comparable.card.Suit == suit).Min()?.card.Id;

    /// <summary>In all trump an ace is nothing special.</summary>
    public override PlayCard? LookForNotTrumpAces(
        GameState gameState, int playerID, PlayerHand playerHand, IActionValidator actionValidator) =>
        gameState.contract!.AllTrump ? null : base.LookForNotTrumpAces(gameState, playerID, playerHand, actionValidator);

    /// <summary>A worthless plain card of the longest suit when there is one, else the weakest card.</summary>
    public override PlayCard? FallbackMove(GameState gameState, int player, PlayerHand playerHand, IActionValidator actionValidator)
    {
        var lowest = LowestLegalCards(gameState, player, playerHand, actionValidator);
        var hasWorthlessPlainCard = Array.Exists(
            lowest, card => card is not null && Points(gameState, card) == 0 && !IsTrump(gameState, card));
        if (!hasWorthlessPlainCard)
            return Play(gameState, player, actionValidator, Weakest(gameState, lowest));

        var worthless = Array.ConvertAll(lowest, card => card is not null && Points(gameState, card) == 0 ? card.Id : (int?)null);
        return CreateValidPlayCardAction(
            gameState, player, LookForCardWithMoreCardsOfTheSameSuit(gameState, playerHand, worthless), actionValidator);
    }

    List<ZivazoComparableCard> Comparable(GameState gameState, PlayerHand hand) =>
        ZivazoComparableCard.GetComparableCardsFromCardList(hand.cardList, gameState.contract!, gameState.gameMode, -1);
}
