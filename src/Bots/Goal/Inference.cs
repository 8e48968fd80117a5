/*
 * Turns what the deciding player can see into a table of card probabilities by seat, and that
 * table into chances of winning the trick. The constructor fills _playerInfo in a fixed order from
 * the hand, the table and earlier tricks; the public queries then read it without changing it. A
 * win estimate first checks that the card beats the table and then multiplies the chances that the
 * opponents still to play don't beat it. Seats serve as list indexes, so player ids must run from
 * 0 to 3 and match the order of GameState.players.
 */
namespace GOAI.Core;

/// <summary>
/// Estimates for one player and one moment who may hold the unseen cards, and how likely a card is to win the trick.
/// A card is shared equally among the seats that may still hold it; hand sizes don't count.
/// </summary>
public sealed class Inference
{
    /// <summary>
    /// A mark for a seat that may still hold the card. What matters is that it is above 0, since
    /// UpdateProbabilities replaces it with the real share.
    /// </summary>
    const float Unknown = 1f / 32;

    // By CardRank. They only order cards within a trick and are no card's points.
    static readonly int[] TrumpRanks = [1, 2, 7, 5, 8, 3, 4, 6];
    /// <summary>
    /// The jack, at index 4, ranks 4 here but 8 as a trump.
    /// </summary>
    static readonly int[] NormalRanks = [1, 2, 3, 7, 4, 5, 6, 8];

    readonly List<InferencePlayerInfo> _playerInfo = new(4);
    readonly int _currentPlayerId;
    readonly GameState _gameState;

    public Inference(int playerId, GameState gameState)
    {
        _currentPlayerId = playerId;
        _gameState = gameState;
        PreparePlayerInfo();
        Precalculate();
    }

    public IReadOnlyList<InferencePlayerInfo> PlayerInfo => _playerInfo;
    public int CurrentPlayerId => _currentPlayerId;
    public GameState GameState => _gameState;

    SuitType Trump => _gameState.contract?.Trump ?? SuitType.Undefined;

    /// <summary>
    /// An id outside 0 to 3 gives 0 rather than an index error.
    /// </summary>
    public float GetCardProbability(int playerId, Card card) =>
        playerId is >= 0 and < 4 ? _playerInfo[playerId].CardProbabilities[card.Id] : 0f;

    /// <summary>
    /// The test for Undefined comes before the cast, as VoidedSuits has no place for a missing
    /// trump.
    /// </summary>
    public bool IsVoidInTrump(int playerId) =>
        playerId is >= 0 and < 4 && Trump != SuitType.Undefined && _playerInfo[playerId].VoidedSuits[(int)Trump];

    /// <summary>The chance that the deciding player takes the current trick with this card.</summary>
    public float EstimateWinProbability(Card card)
    {
        var table = GetCardsOnTable();
        if (table.Count == 0)
            return EstimateWinProbabilityAsFirstPlayer(card, Trump);

        var ledSuit = LedSuitOf(table);
        var winning = GetCurrentWinningCard(table, ledSuit, Trump);
        // A card that doesn't beat the one now winning, even the partner's, can't take the trick,
        // so later players needn't be considered. For the last player a stronger card gives 1,
        // because no opponent is left to beat it.
        if (winning is not null && !IsCardStrongerInTrick(card, winning, ledSuit, Trump))
            return 0f;
        return 1f - CalculateOpponentBeatProbability(card, ledSuit, Trump);
    }

    public float EstimateWinProbabilityAsFirstPlayer(Card card, SuitType trump) =>
        1f - CalculateOpponentBeatProbabilityAsFirstPlayer(card, trump);

    /// <summary>The chance that the partner's card takes the trick; 0 unless it is winning now.</summary>
    public float EstimatePartnerWinProbability()
    {
        var table = GetCardsOnTable();
        var partnerCard = _gameState.TableCardOf(GetPartnerId());
        if (partnerCard is null)
            return 0f;

        var ledSuit = LedSuitOf(table);
        // If another card is winning, the partner's card can't recover, whatever the remaining
        // players do.
        if (GetCurrentWinningCard(table, ledSuit, Trump)?.Id != partnerCard.Id)
            return 0f;
        return 1f - CalculateOpponentBeatProbabilityAgainstPartner(partnerCard, ledSuit, Trump);
    }

    public bool CanBeatCardOnTable(Card card)
    {
        var table = GetCardsOnTable();
        return table.Count == 0 || table.TrueForAll(other => CanBeatCard(card, other, LedSuitOf(table), Trump));
    }

    public static bool CanBeatCard(Card ourCard, Card theirCard, SuitType ledSuit, SuitType trump) =>
        IsCardStrongerInTrick(ourCard, theirCard, ledSuit, trump);

    /// <summary>
    /// A trump beats a plain card, and two trumps compare by trump rank. Of two plain suits the led
    /// one wins; if neither was led the answer is false both ways round. Equal ranks also give
    /// false.
    /// </summary>
    public static bool IsCardStrongerInTrick(Card card1, Card card2, SuitType ledSuit, SuitType trump)
    {
        var isTrump = card1.Suit == trump;
        if (isTrump != (card2.Suit == trump))
            return isTrump;
        if (isTrump)
            return GetTrumpRank(card1) > GetTrumpRank(card2);
        if (card1.Suit != card2.Suit)
            return card1.Suit == ledSuit;
        return GetNormalRank(card1) > GetNormalRank(card2);
    }

    public static int GetTrumpRank(Card card) => TrumpRanks[(int)card.Rank];

    public static int GetNormalRank(Card card) => NormalRanks[(int)card.Rank];

    public static Card? GetCurrentWinningCard(List<Card> cards, SuitType ledSuit, SuitType trump)
    {
        Card? winning = null;
        foreach (var card in cards)
        {
            if (winning is null || IsCardStrongerInTrick(card, winning, ledSuit, trump))
                winning = card;
        }

        return winning;
    }

    public List<Card> GetCardsOnTable() => _gameState.CardsOnTable();

    public int GetPartnerId() => (_currentPlayerId + 2) % 4;

    public List<int> GetOpponentIds()
    {
        // Opponents have the other parity: player 2 gives 1 and 3, player 3 gives 0 and 2.
        var first = (_currentPlayerId + 1) % 2;
        return [first, first + 2];
    }

    public List<int> GetRemainingOpponents() =>
        GetOpponentIds().FindAll(opponent => _gameState.TableCardOf(opponent) is null);

    public float CalculateOpponentBeatProbability(Card myCard, SuitType ledSuit, SuitType trump) =>
        CalculateOpponentBeatProbabilityCore(myCard, ledSuit, trump, GetRemainingOpponents());

    public float CalculateOpponentBeatProbabilityAgainstPartner(Card partnerCard, SuitType ledSuit, SuitType trump) =>
        CalculateOpponentBeatProbabilityCore(partnerCard, ledSuit, trump, GetRemainingOpponents());

    /// <summary>
    /// The leader's own card sets the suit, and both opponents are still to play.
    /// </summary>
    public float CalculateOpponentBeatProbabilityAsFirstPlayer(Card card, SuitType trump) =>
        CalculateOpponentBeatProbabilityCore(card, card.Suit, trump, GetOpponentIds());

    float CalculateOpponentBeatProbabilityCore(Card myCard, SuitType ledSuit, SuitType trump, List<int> opponents)
    {
        var noneBeats = 1f;
        foreach (var opponent in opponents)
        {
            // An opponent who may still hold the led suit is taken to follow it.
            var info = _playerInfo[opponent];
            // An opponent void in the led suit may trump in. If trump itself was led, such an
            // opponent has nothing that can win.
            var beat = !info.VoidedSuits[(int)ledSuit] ? BeatingMass(info, ledSuit, myCard, ledSuit, trump)
                : ledSuit != trump ? BeatingMass(info, trump, myCard, ledSuit, trump)
                : 0f;
            // The sum can pass 1, as with three stronger cards at 0.5, so it is capped to keep the
            // factor from going negative. Two opponents at 0.5 leave 0.5 × 0.5 = 0.25, a beat
            // chance of 0.75.
            noneBeats *= 1f - MathF.Min(beat, 1f);
        }

        return MathF.Min(1f - noneBeats, 1f);
    }

    /// <summary>
    /// Adds up the probabilities of the stronger cards of one suit, which is the expected number of
    /// them in that hand rather than a true probability.
    /// </summary>
    float BeatingMass(InferencePlayerInfo info, SuitType suit, Card myCard, SuitType ledSuit, SuitType trump)
    {
        var sum = 0f;
        foreach (var card in _gameState.allCards)
        {
            if (card.Suit == suit && info.CardProbabilities[card.Id] > 0 &&
                IsCardStrongerInTrick(card, myCard, ledSuit, trump))
                sum += info.CardProbabilities[card.Id];
        }

        return sum;
    }

    /// <summary>
    /// The fallback reads the first card, so the table must not be empty.
    /// </summary>
    SuitType LedSuitOf(List<Card> table) => _gameState.CurrentSuit ?? table[0].Suit;

    void PreparePlayerInfo()
    {
        for (var seat = 0; seat < 4; seat++)
        {
            var info = new InferencePlayerInfo();
            Array.Fill(info.CardProbabilities, Unknown);
            _playerInfo.Add(info);
        }
    }

    /// <summary>
    /// The order matters. The first three steps set the known cards to 0, void detection looks for
    /// suits that are 0 throughout, and the shares come last because they depend on which seats are
    /// still possible.
    /// </summary>
    void Precalculate()
    {
        UpdateCurrentPlayerHand();
        UpdateCardsOnTable();
        UpdateFromPreviousTricks();
        UpdateVoidDetection();
        UpdateProbabilities();
    }

    void UpdateCurrentPlayerHand()
    {
        var own = _playerInfo[_currentPlayerId].CardProbabilities;
        Array.Clear(own);
        foreach (var cardId in _gameState.players[_currentPlayerId].Hand.cardList)
        {
            // Excluding also clears the player's own entry, so the 1 has to be written afterwards.
            ExcludeEverywhere(cardId);
            own[cardId] = 1f;
        }
    }

    void UpdateCardsOnTable()
    {
        for (var seat = 0; seat < 4; seat++)
        {
            if (_gameState.TableCardOf(seat) is { } card)
                NoteAsPlayed(seat, card);
        }
    }

    void UpdateFromPreviousTricks()
    {
        foreach (var trick in _gameState.gameTricks)
        {
            foreach (var discard in trick.Discards)
                NoteAsPlayed(discard.PlayerID, discard.card!);
        }
    }

    void NoteAsPlayed(int seat, Card card)
    {
        // UsedCards is read again by GetCardsToBePlayed to leave out the cards already played.
        _playerInfo[seat].UsedCards.Add(card);
        ExcludeEverywhere(card.Id);
    }

    void ExcludeEverywhere(int cardId)
    {
        foreach (var info in _playerInfo)
            info.CardProbabilities[cardId] = 0f;
    }

    void UpdateVoidDetection()
    {
        foreach (var trick in _gameState.gameTricks.Where(trick => trick.Discards.Count >= 4))
        {
            // The first discard sets the suit; a seat that answered with another suit is taken to
            // hold none of it from then on.
            var ledSuit = trick.Discards[0].card!.Suit;
            foreach (var discard in trick.Discards.Skip(1).Where(discard => discard.card!.Suit != ledSuit))
                SetSuitProbabilityForPlayer(discard.PlayerID, ledSuit, 0f);
        }

        foreach (var info in _playerInfo)
        {
            for (var suit = 0; suit < 4; suit++)
            {
                // Card ids lie in blocks of eight by suit, so suit 2 covers ids 16 to 23. A block
                // without a positive value means void, also when the cards are all accounted for
                // elsewhere.
                if (!info.CardProbabilities.AsSpan(suit * 8, 8).ContainsAnyExcept(0f))
                    info.VoidedSuits[suit] = true;
            }
        }
    }

    void SetSuitProbabilityForPlayer(int playerId, SuitType suit, float probability) =>
        _playerInfo[playerId].CardProbabilities.AsSpan((int)suit * 8, 8).Fill(probability);

    void UpdateProbabilities()
    {
        Span<int> candidates = stackalloc int[4];
        foreach (var card in GetCardsToBePlayed())
        {
            var count = 0;
            for (var seat = 0; seat < 4; seat++)
            {
                if (seat != _currentPlayerId && _playerInfo[seat].CardProbabilities[card.Id] > 0)
                    candidates[count++] = seat;
            }

            // Three possible seats get 1/3 apiece, two get 1/2 and a single one gets 1. With no
            // candidate the loop doesn't run, so nothing is divided by zero.
            foreach (var seat in candidates[..count])
                _playerInfo[seat].CardProbabilities[card.Id] = 1f / count;
        }
    }

    /// <summary>The cards that are neither played nor in the deciding player's hand.</summary>
    IEnumerable<Card> GetCardsToBePlayed()
    {
        // One bit stands for one card id, which works for ids 0 to 31; a card met twice sets the
        // same bit.
        var seen = 0u;
        foreach (var info in _playerInfo)
        {
            foreach (var card in info.UsedCards)
                seen |= 1u << card.Id;
        }

        foreach (var cardId in _gameState.players[_currentPlayerId].Hand.cardList)
            seen |= 1u << cardId;
        return _gameState.allCards.Where(card => (seen & (1u << card.Id)) == 0);
    }
}
