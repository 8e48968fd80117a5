using Harbinet.Rules;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;

namespace ZivazoV2;

/// <summary>The cards on the table: dealt, sorted, offered, played and collected.</summary>
public partial class GameLoop
{
    const int CardsInDeal = 32;
    const int CardsInHand = 8;

    /// <summary>The local hand is sorted from the second round of the deal on.</summary>
    const int CardsWorthSorting = 5;

    static readonly List<int> _emptyCardList = [];

    int _cardCounter;
    int _lastCardId = -1;
    int _bottomMovesCounter;
    PlayerID _lastTrickWinnerPlayerId = PlayerID.None;

    /// <summary>The card turned up for the bidding; -1 once it is taken.</summary>
    int ShownCard => game.GameState.TrumpShown.cardList.FirstOrDefault(-1);

    SuitType SuitOfShownCard => ShownCard >= 0 ? Card.SuitOf(ShownCard) : SuitType.Undefined;

    void ShowCards(CardStateChange change)
    {
        switch (game.GameState.gamePhase)
        {
            case GamePhase.Shuffle when IsHand(change.toZone):
                ShowDealtCards(change, CardsWorthSorting);
                break;
            case GamePhase.Shuffle:
                if (change.toZone == (int)ZoneId.TurnedUpCardOnTable)
                    marshall?.ShowCardSelection(change.affectedCards[0]);
                break;
            case GamePhase.FirstTurnForContractProposal or GamePhase.SecondTurnForContractProposal:
                if (IsHand(change.toZone))
                    ShowDealtCards(change, 0);
                break;
            case GamePhase.Play:
                if (IsHand(change.fromZone) && change.toZone is >= (int)ZoneId.Player1Game and <= (int)ZoneId.Player4Game)
                    ShowPlayedCard(change.fromZone, change.affectedCards[0]);
                break;
            default:
                throw new NotImplementedException($"Cards don't move in the phase {game.GameState.gamePhase}.");
        }
    }

    static bool IsHand(int zone) => zone is >= (int)ZoneId.Player1Hand and <= (int)ZoneId.Player4Hand;

    void ShowDealtCards(CardStateChange change, int cardsWorthSorting)
    {
        if (GetMarshallID(change.toZone) is { } player)
            marshall?.DealCardsFromDeck(player, change.affectedCards);
        if (change.toZone == room.MyIndex && MyHand.Count >= cardsWorthSorting)
            Marshall_SortCards();
    }

    void ShowPlayedCard(int playerId, int card)
    {
        if (++_cardCounter == CardsInDeal)
            _lastCardId = card;
        if (GetMarshallID(playerId) is { } player)
            marshall?.PlayCard(player, card, true);
    }

    void CollectTrick(Trick trick)
    {
        if (GetMarshallID(trick.winnerPlayerId) is not { } winner)
            return;
        _lastTrickWinnerPlayerId = winner;
        marshall?.CollectFromTable(winner, trick.Discards.ToDictionary(
            discard => GetMarshallID(discard.PlayerID) ?? PlayerID.None, discard => discard.card!.Id));
        Marshall_UpdateScore();
    }

    /// <summary>The table has shown a card played.</summary>
    void Card_Played(PlayerID player, int cardId)
    {
        if (player == PlayerID.Bottom)
            _autoPlayDataModel.CardPlayed(++_bottomMovesCounter == CardsInHand);
        DebugLog($"[Marshall] Card_Played playerID '{player}', cardId: '{cardId}', bottomMovesCounter '{_bottomMovesCounter}'");
        if (cardId != _lastCardId || _lastTrickWinnerPlayerId is not (PlayerID.Bottom or PlayerID.Top))
            return;
        DebugLog("Dixeder!");
        marshall?.Dixeder(_lastTrickWinnerPlayerId);
    }

    /// <summary>Sorts the local hand by the contract; before there is one, without trumps.</summary>
    void Marshall_SortCards() => SortCards(game.GameState.contract ?? ProvisionalContract(SuitType.Hearts, noTrump: true), instant: false);

    void SortCards(Contract contract, bool instant) =>
        marshall?.PlayerSortedCards(CardSorter.Sort(MyHand, game.GameState.gameMode, contract), instant);

    static Contract ProvisionalContract(SuitType trump, bool allTrump = false, bool noTrump = false) =>
        new(taken: true, subscriber: 0, targetScore: 100, trump, cardId: -1, coinche: false, surcoinche: false, allTrump, noTrump);

    /// <summary>Offers the local player the cards that may be played.</summary>
    void Marshall_UnlockPlayerCards()
    {
        if (marshall is null || MyHand.Count == 0)
            return;
        if (MyHand.Count == 1)
        {
            if (game.GameState.currentPlayerId == room.MyIndex)
                PlayLastCard();
            return;
        }

        var me = room.MyIndex;
        marshall.PlayerCardsStatus(GetPlayableTrumpCards(me), GetUnplayableCards(me), GetPlayableCards(me), PlayChosenCard);
    }

    /// <summary>Shows the whole local hand as unplayable.</summary>
    public void Marshall_LockPlayerCards() =>
        marshall?.PlayerCardsStatus(
            _emptyCardList, GetUnplayableCards(room.MyIndex), _emptyCardList, _ => DebugLog("Card sent but cards are locked"));

    public List<int> GetPlayableCards(int playerId) => CardsWhere(playerId, isPlayable: true);

    public List<int> GetPlayableTrumpCards(int playerId) =>
        GetPlayableCards(playerId).FindAll(card => Card.SuitOf(card) == game.GameState.contract?.Trump);

    public List<int> GetUnplayableCards(int playerId) => CardsWhere(playerId, isPlayable: false);

    List<int> CardsWhere(int playerId, bool isPlayable) => game.GameState.players[playerId].Hand.cardList.FindAll(card =>
        (game.Validate(new PlayCard { PlayerId = playerId, SelectedCard = card }) == ActionValidity.Ok) == isPlayable);
}
