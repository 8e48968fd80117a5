using Harbinet.Zivazo.Core.DataModel;
using ZivazoV2;

namespace Harbinet.Tools;

/// <summary>What the computer player would do in the place of the person whose turn it is.</summary>
static class TableCounsel
{
    /// <summary>The card to play.</summary>
    public static int? Card() => Move() is PlayCard { SelectedCard: var card } ? card : null;

    /// <summary>The buttons of the bidding panel, one after the other.</summary>
    public static string[] Bid() => Move() switch
    {
        ContractProposalZivazo { isPassed: false } bid =>
            GameLoop.Instance!.Game!.GameState.gamePhase == GamePhase.FirstTurnForContractProposal
                ? ["take"]
                : [$"suit_{CardPictures.SuitKey(bid.Trump)}"],
        JePrendsContractCoinche bid => [$"value-{(int)bid.Value}", $"suit_{bid.Trump.ToString().ToLowerInvariant()}", "bid"],
        JeCoincheContractCoinche => ["coinche"],
        _ => ["pass"],
    };

    static GameAction? Move()
    {
        if (GameLoop.Instance is not { bot: { } bot, Game: { } game })
            return null;
        var (state, player) = (game.GameState, game.GameState.currentPlayerId);
        return state.gamePhase == GamePhase.Play
            ? bot.CalculateMove(player, state, game.actionValidator)
            : bot.CalculateContractProposal(player, state, game.actionValidator, state.TrumpShown.cardList.FirstOrDefault(-1));
    }
}
