/*
 * Offers the simplest opponent, which decides from the arguments alone and keeps nothing between
 * calls. A move is drawn from the cards that the validator accepts, and only when there are none
 * does the bot log the state of the table and return null. TrickPlayer borrows the same draw for
 * its own random move.
 */
namespace Harbinet.Zivazo.Core;

/// <summary>Passes every bid and plays a random legal card.</summary>
public sealed class DummyBot : IBot
{
    static readonly ILogger Log = LogManager.GetLogger<DummyBot>();

    public GameAction? CalculateContractProposal(int player, GameState gameState, IActionValidator actionValidator, int choosenCardID) =>
        gameState.gameMode switch
        {
            GameMode.Coinche => new JePasseContractCoinche { PlayerId = player },
            GameMode.Zivazo => new ContractProposalZivazo
            {
                Subscriber = player,
                TargetScore = 0,
                Trump = SuitType.Spades,
                isPassed = true,
                CardId = choosenCardID,
            },
            _ => null,
        };

    public GameAction? GetDeclarations(int playerId, GameState gameState, IActionValidator actionValidator) => null;

    public GameAction? CalculateMove(int player, GameState gameState, IActionValidator actionValidator)
    {
        // The draw is null only when the validator refused every card in the hand, or the hand is
        // empty.
        if (GetRandomValidMove(gameState, player, actionValidator) is { } move)
            return move;

        PrintSomeDebugInfo(gameState, player, "");
        // The exception is built for the log and not thrown, so the caller gets null and has to
        // handle it.
        Log.LogException(new InvalidOperationException(
            $"Il bot ha sparato una action nulla. ValidationError: {ActionValidity.Ok}. Player: {player}. SelectedCard: -1"));
        return null;
    }

    /// <summary>
    /// One of the legal cards, never the last of several: the draw leaves out the end of the hand on purpose.
    /// </summary>
    public PlayCard? GetRandomValidMove(GameState gameState, int PlayerID, IActionValidator actionValidator)
    {
        var moves = new List<PlayCard>();
        foreach (var cardId in gameState.players[PlayerID].Hand.cardList)
        {
            if (Seats.LegalPlay(gameState, PlayerID, cardId, actionValidator) is { } move)
                moves.Add(move);
        }

        // The upper bound of Next is exclusive: five moves draw an index from 0 to 3, two give 0.
        // Math.Max keeps the bound at 1 for a single move, so that move is still found.
        return moves.Count == 0 ? null : moves[Random.Shared.Next(Math.Max(1, moves.Count - 1))];
    }

    public void PrintSomeDebugInfo(GameState gameState, int playerID, string errorsString)
    {
        // Whatever fails while the report is put together ends in the catch below, so that logging
        // can't stop CalculateMove from returning.
        try
        {
            Log.Warning("Il bot ha ciclato tutte le carte del player {0} senza trovarne una valida. Carte in mano al player: {1}",
                playerID, gameState.players[playerID].Hand);
            var table = gameState.players.Where(player => player.Id != playerID).Select(player => $"{player.Game} ");
            Log.Warning("Carte giocate: {0}", string.Concat(table));
            Log.Warning("Debug validazione carte: {0}", errorsString);
        }
        catch (Exception error)
        {
            Log.Warning("[DummyBot] - Error during logging: {0}", error.Message);
        }
    }
}
