namespace Harbinet.Zivazo.Core;

// Reading the trick on the table and picking from a hand. Every pick is a move that the validator accepts, or null;
// ties go to the first card in hand order.
public abstract partial class TrickPlayer
{
    public PlayCard? CreateValidPlayCardAction(GameState gameState, int playerID, int CardID, IActionValidator actionValidator) =>
        Seats.LegalPlay(gameState, playerID, CardID, actionValidator);

    public PlayCard? GetRandomValidMove(GameState gameState, int PlayerID, IActionValidator actionValidator) =>
        new DummyBot().GetRandomValidMove(gameState, PlayerID, actionValidator);

    /// <summary>The cards of the current trick in seat order.</summary>
    public List<Card> GetCardsOnTable(GameState gameState) => gameState.CardsOnTable();

    /// <summary>The strongest card on the table, which must hold one.</summary>
    public int GetWinningCardId(GameState gameState) =>
        GetCardsOnTable(gameState)
            .Select(card => new ZivazoComparableCard(card, gameState.contract!, gameState.gameMode, (int)LedSuit(gameState)))
            .Max()!.card.Id;

    public int? GetWinningPlayer(GameState gameState)
    {
        var winningCard = GetWinningCardId(gameState);
        return gameState.players.FirstOrDefault(player => player.Game.cardList.Contains(winningCard))?.Id;
    }

    public int? GetWinningTeamID(GameState gameState) =>
        GetWinningPlayer(gameState) is { } winner ? gameState.GetPlayersGames()[winner].TeamId : null;

    public PlayCard? LookForMaxOnSameSuit(
        GameState gameState, int playerID, PlayerHand playerHand, IActionValidator actionValidator, SuitType givenSuit) =>
        Play(gameState, playerID, actionValidator,
            gameState.GetCards(playerHand.cardList).Where(card => card.Suit == givenSuit).MaxBy(RankIn(gameState)));

    /// <summary>The best card of the led suit, as long as it is worth at least as many points as the card that is winning.</summary>
    public PlayCard? LookIfAnyMaxOnSameSuit(int player, GameState gameState, IActionValidator actionValidator, PlayerHand playerHand)
    {
        var candidate = LookForMaxOnSameSuit(gameState, player, playerHand, actionValidator, LedSuit(gameState));
        return candidate is not null && Points(gameState, candidate.SelectedCard) >= Points(gameState, GetWinningCardId(gameState))
            ? candidate
            : null;
    }

    /// <summary>The richest card to throw on a partner's trick. Aces are kept while the hand is still long.</summary>
    public PlayCard? LookForMaxPointsOnAnotherSuitNotTrump(
        GameState gameState, int playerID, PlayerHand playerHand, IActionValidator actionValidator, SuitType givenSuit)
    {
        var others = gameState.GetCards(playerHand.cardList).FindAll(card => card.Suit != givenSuit && !IsTrump(gameState, card));
        var offered = playerHand.cardList.Count >= 4 ? others.FindAll(card => card.Rank != CardRank.Ace) : others;
        return Play(gameState, playerID, actionValidator, offered.MaxBy(card => Points(gameState, card)) ?? others.FirstOrDefault());
    }

    public PlayCard? LookForMinTrump(GameState gameState, int playerID, PlayerHand playerHand, IActionValidator actionValidator) =>
        Play(gameState, playerID, actionValidator, Trumps(gameState, playerHand).MinBy(RankIn(gameState)));

    public PlayCard? LookForMaxTrump(GameState gameState, int playerID, PlayerHand playerHand, IActionValidator actionValidator) =>
        Play(gameState, playerID, actionValidator, Trumps(gameState, playerHand).MaxBy(RankIn(gameState)));

    /// <summary>The plain ace of the longest suit.</summary>
    public virtual PlayCard? LookForNotTrumpAces(GameState gameState, int playerID, PlayerHand playerHand, IActionValidator actionValidator)
    {
        var aces = new int?[Seats.Suits.Length];
        foreach (var card in gameState.GetCards(playerHand.cardList))
        {
            if (card.Rank == CardRank.Ace && !IsTrump(gameState, card))
                aces[(int)card.Suit] ??= card.Id;
        }

        var ace = LookForCardWithMoreCardsOfTheSameSuit(gameState, playerHand, aces);
        return ace == -1 ? null : CreateValidPlayCardAction(gameState, playerID, ace, actionValidator);
    }

    /// <summary>
    /// Takes one candidate (or null) for each of hearts, diamonds, clubs and spades and returns the one whose suit
    /// is longest in the hand, the later suit on equal length; -1 without a candidate.
    /// </summary>
    public int LookForCardWithMoreCardsOfTheSameSuit(GameState gameState, PlayerHand playerHand, params int?[] candidates)
    {
        var hand = gameState.GetCards(playerHand.cardList);
        var (chosen, longest) = (-1, 0);
        foreach (var suit in Seats.Suits)
        {
            if (candidates[(int)suit] is not { } candidate)
                continue;

            var length = hand.Count(card => card.Suit == suit);
            if (length >= longest)
                (chosen, longest) = (candidate, length);
        }

        return chosen;
    }

    /// <summary>
    /// The trump that takes a trick in which trumps lie, judged by points: the last seat takes it as cheaply as it
    /// can, every other seat with its best trump.
    /// </summary>
    public virtual PlayCard? Overtrump(GameState gameState, int playerID, PlayerHand playerHand, IActionValidator actionValidator)
    {
        var trumpsOnTable = GetCardsOnTable(gameState).FindAll(card => IsTrump(gameState, card));
        var toBeat = trumpsOnTable.Count == 0 ? -1 : trumpsOnTable.Max(card => Points(gameState, card));

        if (gameState.ClosesRound(playerID) && LedSuit(gameState) == gameState.contract!.Trump)
        {
            var cheapest = Trumps(gameState, playerHand).OrderBy(RankIn(gameState))
                .FirstOrDefault(card => Points(gameState, card) > toBeat);
            if (cheapest is not null)
                return CreateValidPlayCardAction(gameState, playerID, cheapest.Id, actionValidator);
        }

        var best = LookForMaxTrump(gameState, playerID, playerHand, actionValidator);
        return best is not null && toBeat <= Points(gameState, best.SelectedCard) ? best : null;
    }

    /// <summary>True when no opponent holds a card worth more points than the trump. It looks into the opponents' hands.</summary>
    public bool ImPlayingTheBestTrumpStillInGame(GameState gameState, int playerID, PlayCard trump)
    {
        var points = Points(gameState, trump.SelectedCard);
        return gameState.players
            .Where(player => !Seats.AreTeam(player.Id, playerID))
            .All(opponent => gameState.GetCards(opponent.Hand.cardList).TrueForAll(card => Points(gameState, card) <= points));
    }

    /// <summary>True for a jack, and for a trump above which every other one has been played.</summary>
    public bool CheckIfIsTheStrongestTrump(GameState gameState, List<Card> playedCards, PlayCard? candidate)
    {
        if (candidate is null)
            return false;

        var card = GameUtils.GetCardById(candidate.SelectedCard);
        return card.Rank == CardRank.Jack || HigherCardsArePlayed(gameState, gameState.contract!.Trump, card, playedCards);
    }

    protected bool HigherCardsArePlayed(GameState gameState, SuitType suit, Card card, List<Card> playedCards)
    {
        var rank = RankIn(gameState);
        return gameState.allCards.TrueForAll(other => other.Suit != suit || rank(other) <= rank(card) || playedCards.Contains(other));
    }

    /// <summary>The weakest legal card of each suit, by suit; null where the hand has none.</summary>
    protected Card?[] LowestLegalCards(GameState gameState, int player, PlayerHand playerHand, IActionValidator actionValidator)
    {
        var legal = gameState.GetCards(playerHand.cardList)
            .FindAll(card => CreateValidPlayCardAction(gameState, player, card.Id, actionValidator) is not null);
        return Array.ConvertAll(Seats.Suits, suit => legal.Where(card => card.Suit == suit).MinBy(RankIn(gameState)));
    }

    protected Card? Weakest(GameState gameState, IEnumerable<Card?> cards) =>
        cards.OfType<Card>().MinBy(RankIn(gameState));

    protected static List<Card> OfSuit(List<Card> cards, SuitType suit) => cards.FindAll(card => card.Suit == suit);

    protected static int AccountedFor(GameState gameState, SuitType suit, PlayerHand hand, List<Card> played) =>
        OfSuit(played, suit).Count + OfSuit(gameState.GetCards(hand.cardList), suit).Count;

    protected static SuitType LedSuit(GameState gameState) => gameState.CurrentSuit!.Value;

    /// <summary>Without a trump suit (all trump, no trump) no card is a trump here.</summary>
    protected static bool IsTrump(GameState gameState, Card card) => card.Suit == gameState.contract!.Trump;

    protected static bool IsTrump(GameState gameState, PlayCard move) => IsTrump(gameState, GameUtils.GetCardById(move.SelectedCard));

    protected int Points(GameState gameState, Card? card) => scoreCalculator.GetCardScore(card, gameState.contract!);

    protected int Points(GameState gameState, int cardId) => Points(gameState, GameUtils.GetCardById(cardId));

    static List<Card> Trumps(GameState gameState, PlayerHand playerHand) =>
        gameState.GetCards(playerHand.cardList).FindAll(card => IsTrump(gameState, card));

    Func<Card, int> RankIn(GameState gameState) => card => scoreCalculator.GetCardRank(card, gameState.contract!);

    protected PlayCard? Play(GameState gameState, int playerID, IActionValidator actionValidator, Card? card) =>
        card is null ? null : CreateValidPlayCardAction(gameState, playerID, card.Id, actionValidator);
}
