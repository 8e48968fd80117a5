using Harbinet.Rules;
using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Zivazo.Core.Rules;

/// <summary>
/// What both game modes do alike: dealing from the top of the deck, finding who holds the King and Queen of
/// trump, and playing a card. The order of the changes is what the table shows and what every client repeats.
/// </summary>
public abstract class ActionExecutorBase(IScoreCalculator scoreCalculator)
{
    protected IScoreCalculator ScoreCalculator { get; } = scoreCalculator;

    protected static CardStateChange DealFromDeck(GameState game, int count, Zone to)
    {
        var cards = new int[count];
        game.deck!.cardList.CopyTo(0, cards, 0, count);
        return new() { affectedCards = cards, fromZone = (int)ZoneId.Deck, toZone = to.Id };
    }

    /// <summary>Names the player who was dealt both King and Queen of trump, if anybody was.</summary>
    protected static RezivazoStateChange? FindRezivazoHolder(GameState game)
    {
        foreach (var player in game.players)
            if (game.ContainsRezivazo(game.GetCards(player.Hand.cardList)))
                return new() { playerID = player.Id };
        return null;
    }

    /// <summary>The declarations of team 0 and of team 1, with the new ones, which all come from one seat.</summary>
    protected static (List<Declaration> Team0, List<Declaration> Team1) DeclarationsWith(GameState game, List<Declaration> added)
    {
        var team0 = game.setOfDeclarations?.GetDeclarationsByTeamId(0) ?? [];
        var team1 = game.setOfDeclarations?.GetDeclarationsByTeamId(1) ?? [];
        (added[0].Declarator % 2 == 0 ? team0 : team1).AddRange(added);
        return (team0, team1);
    }

    protected IEnumerable<IGameStateChange> Play(GameState game, PlayCard action)
    {
        var card = GameUtils.GetCardById(action.SelectedCard);
        var seat = game.currentPlayerId;
        var player = game.players[seat];

        if (action.PlayerId == game.startingPlayerId)
            yield return new SuitChange { currentSuit = card.Suit };
        if (AnnounceRezivazo(game, player, card) is { } announcement)
            yield return announcement;
        yield return new CardStateChange { affectedCards = [card.Id], fromZone = player.Hand.Id, toZone = player.Game.Id };

        var next = game.NextSeat(seat);
        if (game.ClosesRound(seat))
        {
            var trick = game.GetPlayedCardSorted(partialIsValid: false);
            trick.Score = ScoreCalculator.GetTrickScore(trick, game.contract!);
            next = trick.winnerPlayerId = game.winnerId = ScoreCalculator.CalculateWinnerID(trick, game.contract!);
            yield return new TricksStateChange(trick);

            var cards = new int[trick.Discards.Count];
            for (var i = 0; i < cards.Length; i++)
                cards[i] = trick.Discards[i].card!.Id;
            yield return new CardStateChange
            {
                affectedCards = cards,
                fromZone = CardStateChange.AllPlayersTable,
                toZone = (int)ZoneId.Trick
            };
            yield return new CardStateChange
            {
                affectedCards = cards,
                fromZone = (int)ZoneId.Trick,
                toZone = game.players[next].collectedCards.Id
            };
        }

        if (!AllHandsAreEmpty(game))
        {
            yield return PassTurn(game, seat, next);
            yield break;
        }
        foreach (var change in EndOfGame(game))
            yield return change;
    }

    /// <summary>The announcement of the card that is about to be played: the first or the second of King and Queen of trump.</summary>
    protected virtual RezivazoStateChange? AnnounceRezivazo(GameState game, Player player, Card card)
    {
        if (game.ZivazoCard is not { } queen || game.RezivazoCard is not { } king || !game.teams[player.TeamId].gotRezivazo)
            return null;
        if (card != queen && card != king)
            return null;
        var isFirst = player.Hand.cardList.Contains(card == queen ? king.Id : queen.Id);
        return new() { playerID = player.Id, isZivazoCard = isFirst, isRezivazoCard = !isFirst };
    }

    protected abstract IGameStateChange PassTurn(GameState game, int from, int to);

    protected abstract IGameStateChange[] EndOfGame(GameState game);

    static bool AllHandsAreEmpty(GameState game)
    {
        foreach (var player in game.players)
            if (player.Hand.cardList.Count > 0)
                return false;
        return true;
    }
}
