/*
 * Forwards each kind of decision to the bot given for it and hands back that bot's answer
 * unchanged, null included.
 */
namespace AIDecisionTree.Core;

/// <summary>Joins three bots: one plays the cards, one bids, one declares.</summary>
public sealed class CompositeBot(IBot moveBot, IBot contractBot, IBot declarationBot) : IBot
{
    public readonly IBot MoveBot = moveBot;
    public readonly IBot ContractBot = contractBot;
    public readonly IBot DeclarationBot = declarationBot;

    public GameAction? CalculateMove(int player, GameState gameState, IActionValidator actionValidator) =>
        MoveBot.CalculateMove(player, gameState, actionValidator);

    /// <summary>
    /// The arguments go through untouched, so the bidding bot sees the same state, validator and
    /// card id as the caller passed.
    /// </summary>
    public GameAction? CalculateContractProposal(int player, GameState gameState, IActionValidator actionValidator, int choosenCardID) =>
        ContractBot.CalculateContractProposal(player, gameState, actionValidator, choosenCardID);

    public GameAction? GetDeclarations(int playerId, GameState gameState, IActionValidator actionValidator) =>
        DeclarationBot.GetDeclarations(playerId, gameState, actionValidator);
}
