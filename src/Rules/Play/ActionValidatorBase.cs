using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Zivazo.Core.Rules;

/// <summary>
/// What both game modes judge alike: the deal and the cards. In short: follow the suit that was led; whoever can't
/// must trump, unless the partner is winning; and a trump must beat the trumps on the table when the hand can.
/// </summary>
public abstract class ActionValidatorBase(IScoreCalculator scoreCalculator)
{
    protected IScoreCalculator ScoreCalculator { get; } = scoreCalculator;

    public ActionValidity Visit(GameState gameState, StartGame action)
    {
        if (gameState.gamePhase != GamePhase.Shuffle)
            return ActionValidity.WrongGamePhase;
        return gameState.deck is { cardList.Count: > 0 } ? ActionValidity.Ok : ActionValidity.EmptyDeck;
    }

    public ActionValidity Visit(GameState gameState, PlayCard action)
    {
        if (action.PlayerId != gameState.currentPlayerId)
            return ActionValidity.NotYourTurn;
        if (gameState.gamePhase != GamePhase.Play)
            return ActionValidity.WrongGamePhase;
        var hand = gameState.players[action.PlayerId].Hand.cardList;
        if (hand.Count == 0)
            return ActionValidity.EmptyHand;
        if (!hand.Contains(action.SelectedCard))
            return ActionValidity.NotValidCard;
        if (gameState.CurrentSuit is not { } led)
            return ActionValidity.Ok;

        var card = GameUtils.GetCardById(action.SelectedCard);
        var leaderCard = CardOnTable(gameState, gameState.startingPlayerId);
        var trump = CalcTrump(gameState.contract!, leaderCard);
        var isAllowed = led == trump
            ? ValidatePlayedCardForFirstIsTrump(gameState, hand, card, trump)
            : ValidatePlayedCard(gameState, hand, card, trump, leaderCard);
        return isAllowed ? ActionValidity.Ok : ActionValidity.NotValidCard;
    }

    bool ValidatePlayedCardForFirstIsTrump(GameState game, List<int> hand, Card card, SuitType trump) =>
        card.Suit == trump ? OverTrumpsIfAble(game, hand, card, trump) : !HoldsSuit(hand, trump);

    bool ValidatePlayedCard(GameState game, List<int> hand, Card card, SuitType trump, Card? leaderCard)
    {
        if (leaderCard is null)
            throw new InvalidOperationException(
                $"Starting player should be: {game.startingPlayerId} I'm not the first so he must have a a played card!");
        if (card.Suit == leaderCard.Suit)
            return true;
        if (HoldsSuit(hand, leaderCard.Suit))
            return false;
        if (card.Suit != trump)
            return !HoldsSuit(hand, trump) || PartnerIsWinning(game);
        return OverTrumpsIfAble(game, hand, card, trump) || (PartnerFreesFromOverTrumping && PartnerIsWinning(game));
    }

    bool OverTrumpsIfAble(GameState game, List<int> hand, Card card, SuitType trump)
    {
        var toBeat = 0;
        foreach (var player in game.players)
            toBeat = Math.Max(toBeat, StrongestTrump(player.Game.cardList, trump));
        return ScoreCalculator.GetCardRank(card, trump) > toBeat || StrongestTrump(hand, trump) <= toBeat;
    }

    /// <summary>The suit that beats the others in this trick.</summary>
    protected virtual SuitType CalcTrump(Contract contract, Card? leaderCard) => contract.Trump;

    /// <summary>Whether a player who trumps under a winning partner may play any trump.</summary>
    protected abstract bool PartnerFreesFromOverTrumping { get; }

    static Card? CardOnTable(GameState game, int seat)
    {
        var table = game.players[seat].Game.cardList;
        return table.Count == 0 ? null : GameUtils.GetCardById(table[0]);
    }

    static bool HoldsSuit(List<int> hand, SuitType suit)
    {
        foreach (var id in hand)
            if (Card.SuitOf(id) == suit)
                return true;
        return false;
    }

    // No trump has strength 0, so 0 stands for "there is none".
    int StrongestTrump(List<int> cards, SuitType trump)
    {
        var best = 0;
        foreach (var id in cards)
            if (Card.SuitOf(id) == trump)
                best = Math.Max(best, ScoreCalculator.GetCardRank(GameUtils.GetCardById(id), trump));
        return best;
    }

    bool PartnerIsWinning(GameState game)
    {
        var contract = game.contract!;
        Card? master = null;
        var winner = -1;
        for (var i = 0; i < game.numberOfPlayers; i++)
        {
            var seat = (game.startingPlayerId + i) % game.numberOfPlayers;
            if (CardOnTable(game, seat) is not { } card)
                continue;
            // The first card is master until it is beaten, also a Seven, whose strength is 0.
            var beats = master is null ||
                ((card.Suit == master.Suit || card.Suit == contract.Trump) &&
                    ScoreCalculator.GetCardRank(card, contract) > ScoreCalculator.GetCardRank(master, contract));
            if (!beats)
                continue;
            master = card;
            winner = seat;
        }
        return master is not null && game.players[winner].TeamId == game.players[game.currentPlayerId].TeamId;
    }
}
